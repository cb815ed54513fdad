import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { WeeklyPreferencesDialogs } from '#preferences/widgets/weekly-preferences/weekly-preferences-dialogs';

@Component({
  selector: 'app-weekly-preferences-sheet',
  imports: [IconComponent, TranslatePipe],
  template: `
    <div class="head">
      <h2>{{ 'preferences.weeklyPreferences' | translate }}</h2>
    </div>
    <div class="split">
      @for (tile of tiles; track tile.label) {
        <button type="button" class="choice is-tall" (click)="tile.open()">
          <span class="disc"><svg [appIcon]="tile.icon" /></span>
          <span class="main"
            ><b>{{ tile.label | translate }}</b></span
          >
        </button>
      }
    </div>
  `,
  styles: '.choice { min-height: 132px; }',
})
export class WeeklyPreferencesSheetComponent {
  private readonly dialogs = inject(WeeklyPreferencesDialogs);

  readonly displayModal = input.required<DisplayModal>();

  protected readonly tiles = [
    { label: 'preferences.sessions.title', icon: 'chart-bar', open: () => void this.dialogs.openVolume() },
    { label: 'preferences.schedule.title', icon: 'calendar', open: () => this.openSchedule() },
  ] as const;

  private openSchedule(): void {
    this.displayModal().hide();
    void this.dialogs.openSchedule();
  }
}
