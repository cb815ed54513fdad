import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { FOOTER_OPTIONS, type FooterOption } from './footer-menus';

/** The four icons of the footer menu, in its bar and at the top of its sheet. */
@Component({
  selector: 'nav[appFooterIcons]',
  imports: [IconComponent, TranslatePipe],
  template: `
    @for (menu of options; track menu.option) {
      @let rings = menu.option === 'user' && unread() > 0;
      <button
        type="button"
        class="nav-item menu-icon"
        [class.is-active]="menu.option === active() && !rings"
        [attr.aria-current]="menu.option === active() || null"
        [attr.aria-disabled]="(locked() && menu.option !== 'user') || null"
        (click)="picked.emit(menu.option)"
      >
        <svg [appIcon]="rings ? 'bell' : menu.icon" />
        <span class="visually-hidden">{{ 'sidebar.' + menu.option | translate }}</span>
        @if (menu.option === 'user' && athleteName(); as name) {
          <span class="athlete one-line">{{ name }}</span>
        }
        @if (rings) {
          <i class="dot"></i>
          <span class="visually-hidden">{{ 'coachNotes.unreadCount' | translate: { count: unread() } }}</span>
        }
      </button>
    }
  `,
  styles: `
    .athlete {
      position: absolute;
      inset: auto 2px 1px;
      font: var(--type-label);
    }
  `,
})
export class FooterIconsComponent {
  readonly active = input<FooterOption>();
  readonly locked = input(false);
  readonly unread = input(0);
  /** The name of the athlete that a coach acts as. It is shown below the icon of the member's menu. */
  readonly athleteName = input<string>();
  readonly picked = output<FooterOption>();

  protected readonly options = FOOTER_OPTIONS;
}
