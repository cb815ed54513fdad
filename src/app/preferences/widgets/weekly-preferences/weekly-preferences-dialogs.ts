import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import { TrainingPreferenceService } from '../../training-preference.service';

/** Opens the dialogs in which an athlete shapes the week. Their code is fetched when it is first needed. */
@Service()
export class WeeklyPreferencesDialogs {
  private readonly loader = inject(DialogLoader);

  /** One of them has saved: a page that shows weeks reads them again. */
  readonly saved: Observable<void> = inject(TrainingPreferenceService).saved;

  /** The menu that leads to the other two. */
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
