import { computed, inject, Service, signal } from '@angular/core';
import { rxResource, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type Observable, tap } from 'rxjs';
import { answerOf, readAgain } from '#core/http/answer-of';
import { serverMessageOf } from '#core/http/failures';
import { Freshness } from '#core/http/freshness';
import { saveEdits } from '#core/http/save-edits';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { AdvancedSchedulePreferencesService } from '../../advanced-schedule-preferences.service';
import { MemberTrainingPreferencesService } from '../../member-training-preferences.service';
import { longDaysDiffer, shapeOf, type WeekShape } from '../../training-days';
import { type ScheduleConfirmation, TrainingPreferenceService } from '../../training-preference.service';
import type { MemberTrainingPreferences } from '../../training-preferences.records';
import type { WeeklyVolume } from '../../weekly-volume';
import { WeeklyVolumeService } from '../../weekly-volume.service';
import { Notices } from '../pop-up/notices';

/** What has been chosen since Edit, and is not saved yet. */
interface Edits {
  profile?: WeekShape;
  record?: MemberTrainingPreferences;
  volume?: WeeklyVolume;
  schedule?: ScheduleConfirmation;
  /** One of the two dialogs has answered. */
  showAlertWeeklyScheduleMessage?: boolean;
}

/** The four records behind the training preferences card: as they were read, with the card's edits laid over them. */
@Service({ autoProvided: false })
export class TrainingChoices {
  private readonly session = inject(LocalstorageService);
  private readonly freshness = inject(Freshness);
  private readonly profiles = inject(UserProfileService);
  private readonly records = inject(MemberTrainingPreferencesService);
  private readonly volumes = inject(WeeklyVolumeService);
  private readonly schedules = inject(AdvancedSchedulePreferencesService);
  private readonly notices = inject(Notices);

  readonly profileRead = rxResource({ stream: () => this.profiles.profile() });
  readonly volumeRead = rxResource({ stream: () => this.freshness.follow(() => this.volumes.getWeeklyVolume()) });
  readonly recordRead = rxResource({
    stream: () =>
      this.freshness
        .follow(() => this.records.getMemberTrainingPreferences(this.session.getMemberId()))
        .pipe(
          tap({ error: () => this.notices.failure('preferences.schedule.errorOccurredWhileFetchingOtherActivity') }),
        ),
  });
  readonly scheduleRead = rxResource({
    stream: () =>
      this.freshness
        .follow(() => this.schedules.getMemberSchedulePreferences())
        .pipe(tap({ error: () => this.notices.failure('preferences.schedule.fetchPreferencesFailed') })),
  });

  private readonly edits = signal<Edits>({});
  private readonly storedVolume = answerOf(this.volumeRead);
  private readonly storedRecord = answerOf(this.recordRead);
  readonly daySessionsOriginal = answerOf(this.scheduleRead);

  readonly shape = computed(() => shapeOf({ ...this.session.athlete(), ...this.edits().profile }));
  readonly hasUnsavedLongDays = computed(() => longDaysDiffer(this.shape(), this.session.athlete()));
  /** Like the next, missing until it has been read. */
  readonly volume = computed(() => this.edits().volume ?? this.storedVolume());
  readonly record = computed(() => this.storedRecord() && { ...this.storedRecord(), ...this.edits().record });
  readonly confirmedSchedule = computed(() => this.edits().schedule);

  constructor() {
    const relay = inject(TrainingPreferenceService);
    relay.confirmWeeklySessionVolumeSubject
      .pipe(takeUntilDestroyed())
      .subscribe((volume) => this.edit({ volume, showAlertWeeklyScheduleMessage: true }));
    relay.confirmWeeklyAdvancedScheduleSettingsSubject.pipe(takeUntilDestroyed()).subscribe((confirmation) => {
      const schedule = confirmation.updatedSessions.length ? confirmation : undefined;
      this.edit({ schedule, showAlertWeeklyScheduleMessage: true });
    });
  }

  edit(more: Edits): void {
    this.edits.update((edits) => ({
      ...edits,
      ...more,
      profile: { ...edits.profile, ...more.profile },
      record: { ...edits.record, ...more.record },
    }));
  }

  cancel(): void {
    this.edits.set({});
  }

  /**
   * Reports its own failures, and keeps the edits after one. The days go before the volume and both before the
   * schedule, since each lays the pattern for the next.
   */
  /** False when it has reported a failure. */
  async save(): Promise<false | { isToBeAnnounced: boolean }> {
    const { profile = {}, volume, schedule, showAlertWeeklyScheduleMessage = false } = this.edits();
    const outcomes = await Promise.all([this.saveRecord(), this.savePlan(profile, volume, schedule)]);
    const isSaved = outcomes.every(Boolean);
    if (isSaved) this.edits.set({});
    // Whether drills are offered depends on the disciplines.
    if (isSaved && this.record()) readAgain(this.recordRead);
    return isSaved && { isToBeAnnounced: showAlertWeeklyScheduleMessage };
  }

  private async saveRecord(): Promise<boolean> {
    const [record, memberId] = [this.record(), this.session.getMemberId()];
    if (!record) return true;
    const write = saveEdits(
      this.records.getMemberTrainingPreferences(memberId),
      this.storedRecord()!,
      record,
      (edited) => this.records.saveMemberTrainingPreference(memberId, edited),
    ).pipe(tap((edited) => this.recordRead.set(edited)));
    return this.send(write, 'preferences.schedule.errorOccurredWhileSavingOtherActivity');
  }

  private async savePlan(profile: WeekShape, volume?: WeeklyVolume, schedule?: ScheduleConfirmation): Promise<boolean> {
    if (!(await this.send(this.profiles.saveProfile(profile)))) return false;
    try {
      if (volume && !(await this.send(this.saveVolume(volume)))) return false;
      if (!schedule) return true;
      const write = this.schedules.updateSchedulePreferences(schedule.daySessions);
      return await this.send(write, 'preferences.schedule.updatePreferencesFailed');
    } finally {
      readAgain(this.scheduleRead);
    }
  }

  private saveVolume(volume: WeeklyVolume): Observable<unknown> {
    return saveEdits(this.volumes.getWeeklyVolume(), this.storedVolume() ?? {}, volume, (rows) =>
      this.volumes.updateWeeklyVolume(rows),
    ).pipe(tap((rows) => this.volumeRead.set(rows)));
  }

  private send(write: Observable<unknown>, fallback?: string): Promise<boolean> {
    return this.notices.reporting(write, (failure) => serverMessageOf(failure) ?? fallback);
  }
}
