import { Component, input } from '@angular/core';
import { IconComponent } from '#core/icons/icon.component';
import type { IconName } from '#core/icons/icon-names';
import { LogoComponent } from '#core/icons/logo.component';

/** A page outside the application's navigation that shows a single message. Its text and buttons are projected. */
@Component({
  selector: 'app-notice-page',
  imports: [IconComponent, LogoComponent],
  template: `
    <div class="logo"><svg appLogo />Korvid</div>
    <section class="card empty">
      <svg [appIcon]="icon()" [class]="icon()" />
      <h1>{{ heading() }}</h1>
      <ng-content />
    </section>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--s5);
      width: 100%;
      max-width: 560px;
      margin: 0 auto;
      padding: 14vh var(--gutter) var(--s5);
    }
    .logo {
      justify-self: center;
    }
    h1 {
      color: var(--text);
    }
    .icon {
      width: 40px;
      height: 40px;
    }
    .alert-triangle {
      color: var(--danger-strong);
    }
    .circle-check {
      color: var(--success-strong);
    }
  `,
})
export class NoticePageComponent {
  readonly icon = input.required<IconName>();
  readonly heading = input.required<string>();
}
