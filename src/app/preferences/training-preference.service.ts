import { Service } from '@angular/core';
import { Subject } from 'rxjs';
import type { DaySchedule } from './weekly-schedule.records';
import type { WeeklyVolume } from './weekly-volume';

export interface ScheduleConfirmation {
  daySessions: DaySchedule[];
  /** One text for each changed slot. */
  updatedSessions: string[];
}

/** What the preference dialogs tell the screen beneath them. */
@Service()
export class TrainingPreferenceService {
  /** Choices that a dialog has not saved, but hands back to the training preferences card. */
  readonly confirmWeeklySessionVolumeSubject = new Subject<WeeklyVolume>();
  readonly confirmWeeklyAdvancedScheduleSettingsSubject = new Subject<ScheduleConfirmation>();
  /** A dialog has saved something from which the weeks are planned. */
  readonly saved = new Subject<void>();

  onConfirmWeeklySessionVolume(volume: WeeklyVolume): void {
    this.confirmWeeklySessionVolumeSubject.next(volume);
  }

  onConfirmWeeklyAdvancedScheduleSettings(daySessions: DaySchedule[], updatedSessions: string[]): void {
    this.confirmWeeklyAdvancedScheduleSettingsSubject.next({ daySessions, updatedSessions });
  }
}
