import { Service } from '@angular/core';
import { MemberSubject } from '#core/session/member-subject';
import type { DaySchedule } from './weekly-schedule.records';
import type { WeeklyVolume } from './weekly-volume';

export interface ScheduleConfirmation {
  daySessions: DaySchedule[];
  /** One entry for each changed slot, such as "TUESDAY Priority 2 Swim". */
  updatedSessions: string[];
}

/** Passes the results of the preference dialogs to the screens beneath them. */
@Service()
export class TrainingPreferenceService {
  /** These two emit choices that a dialog returns to the training preferences card instead of saving them. */
  readonly confirmWeeklySessionVolumeSubject = new MemberSubject<WeeklyVolume>();
  readonly confirmWeeklyAdvancedScheduleSettingsSubject = new MemberSubject<ScheduleConfirmation>();
  /** Emits when a dialog has saved something from which the weeks are planned. */
  readonly saved = new MemberSubject<void>();

  onConfirmWeeklySessionVolume(volume: WeeklyVolume): void {
    this.confirmWeeklySessionVolumeSubject.next(volume);
  }

  onConfirmWeeklyAdvancedScheduleSettings(daySessions: DaySchedule[], updatedSessions: string[]): void {
    this.confirmWeeklyAdvancedScheduleSettingsSubject.next({ daySessions, updatedSessions });
  }
}
