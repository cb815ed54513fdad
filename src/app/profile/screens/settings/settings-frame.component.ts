import { Component, computed, inject, input } from '@angular/core';
import { Router, RouterOutlet } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { pathOf } from '#core/path-of';
import { FooterComponent } from '#library/footer/footer.component';
import { MenusComponent } from './menus.component';
import { SETTINGS_ENTRIES, SettingsEntriesService } from './settings-entries.service';

/** Menu and footer around a settings page. The style sheet shows the menu in wide windows only. */
@Component({
  selector: 'app-settings-frame',
  imports: [FooterComponent, MenusComponent, RouterOutlet, TranslatePipe],
  template: `
    <div [class.with-menu]="!isBelowList()">
      @if (!isBelowList()) {
        <h1 class="visually-hidden">{{ current()?.label ?? 'sidebar.settings' | translate }}</h1>
        <app-menus
          [attr.aria-label]="'sidebar.settings' | translate"
          [entries]="entries.onDesktop()"
          [current]="current()?.menuId"
        />
      }
      <div><router-outlet /></div>
    </div>
    <app-footer />
  `,
  styles: ':host { display: block; }',
})
export class SettingsFrameComponent {
  /** On the phone's settings page, which has the menu already. */
  readonly isBelowList = input(false);

  private readonly router = inject(Router);
  protected readonly entries = inject(SettingsEntriesService);

  protected readonly current = computed(() => {
    const path = pathOf(this.router.lastSuccessfulNavigation()?.finalUrl?.toString() ?? '');
    return SETTINGS_ENTRIES.find(({ url }) => url === path);
  });
}
