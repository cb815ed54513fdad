import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogService, type DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { SessionsVolumeComponent } from '../sessions-volume/sessions-volume.component';
import { WeeklySchedulePreferencesComponent } from './weekly-schedule-preferences.component';

/** The menu that opens the dialogs for the weekly schedule and volume. */
@Component({
  selector: 'app-schedule-preferences',
  imports: [DialogHeadComponent, IconComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="displayModal().hide()">
      <h2>{{ 'preferences.weeklyPreferences' | translate }}</h2>
    </lib-dialog-head>
    <button type="button" class="menu-item" (click)="openAdvancedScheduleModal()">
      {{ 'preferences.schedule.title' | translate }}
      <span class="disc"><svg appIcon="calendar" /></span>
    </button>
    <button type="button" class="menu-item" (click)="openVolume()">
      {{ 'preferences.sessions.title' | translate }}
      <span class="disc"><svg appIcon="calendar-event" /></span>
    </button>
  `,
  styles: '.menu-item { min-height: 56px; font: var(--type-body); }',
})
export class SchedulePreferencesComponent {
  private readonly dialogs = inject(DialogService);

  readonly displayModal = input.required<DisplayModal>();

  protected openAdvancedScheduleModal(): void {
    this.displayModal().hide();
    this.dialogs.open(WeeklySchedulePreferencesComponent, { panelClass: 'weekly-schedule-preference-modal-class' });
  }

  protected openVolume(): void {
    this.displayModal().hide();
    this.dialogs.open(SessionsVolumeComponent, { panelClass: 'session-volume-modal' });
  }
}
