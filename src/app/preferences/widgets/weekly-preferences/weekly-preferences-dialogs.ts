import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import { TrainingPreferenceService } from '../../training-preference.service';

/** Opens the dialogs for the weekly preferences. Their code is loaded when it is first needed. */
@Service()
export class WeeklyPreferencesDialogs {
  private readonly loader = inject(DialogLoader);

  /** Emits when one of the dialogs has saved. A page that shows weeks must then read them again. */
  readonly saved: Observable<void> = inject(TrainingPreferenceService).saved;

  /** Opens the menu that leads to the dialogs for schedule and volume. */
  async openMenu(): Promise<void> {
    const code = import('../../screens/weekly-schedule/schedule-preferences.component');
    await this.loader.open(
      code.then((m) => m.SchedulePreferencesComponent),
      { panelClass: 'schedule-preferences-modal' },
    );
  }

  async openSchedule(): Promise<void> {
    const code = import('../../screens/weekly-schedule/weekly-schedule-preferences.component');
    await this.loader.open(
      code.then((m) => m.WeeklySchedulePreferencesComponent),
      { backdrop: 'static' },
    );
  }

  async openVolume(): Promise<void> {
    const code = import('../../screens/sessions-volume/sessions-volume.component');
    await this.loader.open(
      code.then((m) => m.SessionsVolumeComponent),
      { panelClass: 'session-volume-modal' },
    );
  }
}
