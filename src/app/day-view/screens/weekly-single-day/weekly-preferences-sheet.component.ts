import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';

@Component({
  selector: 'app-weekly-preferences-sheet',
  imports: [IconComponent, RouterLink, TranslatePipe],
  template: `
    <div class="head">
      <h2>{{ 'preferences.weeklyPreferences' | translate }}</h2>
    </div>
    <div class="split">
      @for (tile of tiles; track tile.label) {
        <a class="choice is-tall" routerLink="/user/user-profile/preferences">
          <span class="disc"><svg [appIcon]="tile.icon" /></span>
          <span class="main"
            ><b>{{ tile.label | translate }}</b></span
          >
        </a>
      }
    </div>
  `,
  styles: '.choice { min-height: 132px; text-decoration: none; }',
})
export class WeeklyPreferencesSheetComponent {
  protected readonly tiles = [
    { label: 'preferences.sessions.title', icon: 'chart-bar' },
    { label: 'preferences.schedule.title', icon: 'calendar' },
  ] as const;
}
