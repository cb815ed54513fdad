import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';

/** A round button with the member's picture. The icon on its edge says whether a press adds or changes the picture. */
@Component({
  selector: 'button[appPicture]',
  imports: [IconComponent, TranslatePipe],
  template: `
    @if (appPicture(); as address) {
      <img [src]="address" [alt]="'basicInfo.userImageAlt' | translate" />
    } @else {
      <svg class="outline" appIcon="user" />
    }
    <span class="mark"><svg class="icon-sm" [appIcon]="appPicture() ? 'pencil' : 'plus'" /></span>
  `,
  styles: `
    :host,
    .mark {
      display: grid;
      place-items: center;
      border-radius: var(--round);
    }
    :host {
      position: relative;
      width: var(--size, 80px);
      height: var(--size, 80px);
      margin-inline: auto;
      padding: 0;
      border: 0;
      background: var(--sunken);
      color: var(--text-soft);
    }
    @media (hover: hover) {
      :host(:hover) {
        background: var(--pressed);
      }
    }
    img {
      position: absolute;
      width: 100%;
      height: 100%;
      border-radius: inherit;
      object-fit: cover;
    }
    .outline {
      width: 45%;
      height: 45%;
    }
    .mark {
      position: absolute;
      inset: calc(85% - 14px) auto auto calc(85% - 14px);
      width: 28px;
      height: 28px;
      background: var(--ink);
      color: var(--on-ink);
      box-shadow: 0 0 0 2px var(--surface);
    }
  `,
  host: { type: 'button' },
})
export class PictureButtonComponent {
  readonly appPicture = input.required<string | undefined>();
}
