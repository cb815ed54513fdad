import { Component, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { UserSettingsMenuId } from '#core/constants/menus';
import { IconComponent } from '#core/icons/icon.component';
import type { SettingsEntry } from './settings-entries.service';

/** The list of the settings pages: beside the page in a wide window, above it on the phone's settings page. */
@Component({
  selector: 'app-menus',
  imports: [IconComponent, RouterLink, TranslatePipe],
  template: `
    @for (entry of entries(); track entry.menuId) {
      @let isCurrent = entry.menuId === current();
      <a
        class="menu-item"
        [class.is-active]="isCurrent"
        [attr.aria-current]="isCurrent || null"
        [routerLink]="entry.url"
        (click)="chosen.emit(entry.menuId)"
      >
        {{ entry.label | translate }}
        @if (isCurrent) {
          <svg class="icon-sm" appIcon="chevron-right" />
        }
      </a>
    }
  `,
  host: { class: 'card page-menu', role: 'navigation' },
})
export class MenusComponent {
  readonly entries = input.required<SettingsEntry[]>();
  readonly current = input<UserSettingsMenuId>();
  readonly chosen = output<UserSettingsMenuId>();
}
