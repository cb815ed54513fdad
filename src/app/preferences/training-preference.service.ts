import { Service } from '@angular/core';
import { MemberSubject } from '#core/session/member-subject';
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
  readonly confirmWeeklySessionVolumeSubject = new MemberSubject<WeeklyVolume>();
  readonly confirmWeeklyAdvancedScheduleSettingsSubject = new MemberSubject<ScheduleConfirmation>();
  /** A dialog has saved something from which the weeks are planned. */
  readonly saved = new MemberSubject<void>();

  onConfirmWeeklySessionVolume(volume: WeeklyVolume): void {
    this.confirmWeeklySessionVolumeSubject.next(volume);
  }

  onConfirmWeeklyAdvancedScheduleSettings(daySessions: DaySchedule[], updatedSessions: string[]): void {
    this.confirmWeeklyAdvancedScheduleSettingsSubject.next({ daySessions, updatedSessions });
  }
}
