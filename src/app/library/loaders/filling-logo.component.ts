import { Component } from '@angular/core';
import { LogoComponent } from '#core/icons/logo.component';

/** The grey logo, which an animation fills with colour: first the symbol, then the lettering. */
@Component({
  selector: 'lib-filling-logo',
  imports: [LogoComponent],
  template: `
    <span class="logo blank"><svg appLogo /><span></span></span>
    <span class="logo filled"><svg appLogo /><span></span></span>
  `,
  styles: `
    :host {
      display: grid;
    }
    .logo {
      grid-area: 1 / 1;
      font-size: var(--logo-size, 2.25rem);
    }
    .logo > svg {
      width: 1.45em;
      height: 1.45em;
    }
    .logo > span::before {
      content: 'Korvid';
    }
    .blank {
      color: var(--line-strong);
    }
    .blank > svg {
      fill: currentColor;
    }
    .filled > svg {
      animation: fill-in 1s both;
    }
    .filled > span {
      animation: fill-in 2s 1s both;
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class FillingLogoComponent {}
