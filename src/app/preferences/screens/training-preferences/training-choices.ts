import { computed, inject, Service, signal } from '@angular/core';
import { rxResource, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { EditedRecord } from '#core/http/edited-record';
import { serverMessageOf } from '#core/http/failures';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { AdvancedSchedulePreferencesService } from '../../advanced-schedule-preferences.service';
import { MemberTrainingPreferencesService } from '../../member-training-preferences.service';
import { withSlotEdits } from '../../schedule-slots';
import { longDaysDiffer, shapeOf, type WeekShape } from '../../training-days';
import { TrainingPreferenceService } from '../../training-preference.service';
import type { MemberTrainingPreferences } from '../../training-preferences.records';
import { levelNamed } from '../../weekly-volume';
import type { VolumeDiscipline, VolumeName } from '../../weekly-volume.records';
import { WeeklyVolumeService } from '../../weekly-volume.service';
import { Notices } from '../pop-up/notices';

/** What the next save includes: the volume, if it has changed, and the changed slots of the weekly schedule. */
interface Pending {
  volume?: boolean;
  slots: string[];
  /** Whether the volume or schedule dialog has returned choices. The athlete then gets a message after the save. */
  showAlertWeeklyScheduleMessage?: boolean;
}

/** The stored records that the training preferences card shows, with the athlete's unsaved edits. */
@Service({ autoProvided: false })
export class TrainingChoices {
  private readonly session = inject(LocalstorageService);
  private readonly profiles = inject(UserProfileService);
  private readonly records = inject(MemberTrainingPreferencesService);
  private readonly volumes = inject(WeeklyVolumeService);
  private readonly schedules = inject(AdvancedSchedulePreferencesService);
  private readonly notices = inject(Notices);

  readonly profileRead = rxResource({ stream: () => this.profiles.profile() });
  readonly volume = new EditedRecord({
    read: () => this.volumes.getWeeklyVolume(),
    save: (volume) => this.volumes.updateWeeklyVolume(volume),
  });
  readonly record = new EditedRecord({
    read: () => this.records.getMemberTrainingPreferences(this.session.getMemberId()),
    save: (record) => this.records.saveMemberTrainingPreference(this.session.getMemberId(), record),
    failed: () => this.notices.failure('preferences.schedule.errorOccurredWhileFetchingOtherActivity'),
  });
  readonly schedule = new EditedRecord({
    read: () => this.schedules.getMemberSchedulePreferences(),
    save: (week) => this.schedules.updateSchedulePreferences(week),
    merge: withSlotEdits,
    failed: () => this.notices.failure('preferences.schedule.fetchPreferencesFailed'),
  });

  private readonly profileEdits = signal<WeekShape>({});
  private readonly pending = signal<Pending>({ slots: [] });
  /** The slots of the weekly schedule that have unsaved changes, as entries such as "TUESDAY Priority 2 Swim". */
  readonly changedSlots = computed(() => this.pending().slots);

  readonly shape = computed(() => shapeOf({ ...this.session.athlete(), ...this.profileEdits() }));
  readonly hasUnsavedLongDays = computed(() => longDaysDiffer(this.shape(), this.session.athlete()));

  constructor() {
    const relay = inject(TrainingPreferenceService);
    relay.confirmWeeklySessionVolumeSubject.pipe(takeUntilDestroyed()).subscribe((volume) => {
      this.volume.takeBack(volume);
      this.pending.update((pending) => ({ ...pending, volume: true, showAlertWeeklyScheduleMessage: true }));
    });
    relay.confirmWeeklyAdvancedScheduleSettingsSubject
      .pipe(takeUntilDestroyed())
      .subscribe(({ daySessions, updatedSessions: slots }) => {
        if (slots.length) this.schedule.takeBack(daySessions);
        else this.schedule.cancel();
        this.pending.update((pending) => ({ ...pending, slots, showAlertWeeklyScheduleMessage: true }));
      });
  }

  change(edits: WeekShape): void {
    this.profileEdits.update((profile) => ({ ...profile, ...edits }));
  }

  changeRecord(edits: MemberTrainingPreferences): void {
    this.record.draft.update((record) => record && { ...record, ...edits });
  }

  chooseVolume(discipline: VolumeDiscipline, name: VolumeName): void {
    this.volume.draft.update((volume) => volume && { ...volume, [discipline]: levelNamed(discipline, name) });
    this.pending.update((pending) => ({ ...pending, volume: true }));
  }

  cancel(): void {
    for (const record of [this.volume, this.record, this.schedule]) record.cancel();
    this.profileEdits.set({});
    this.pending.set({ slots: [] });
  }

  /**
   * Saves the choices. If a request fails, reports this, keeps the edits and returns false. If something was changed
   * during the save, the edits are kept too, and `isStillEdited` is true. The days are saved first, then the volume,
   * and last the schedule, whose slots depend on both.
   */
  async save(): Promise<false | { isToBeAnnounced: boolean; isStillEdited: boolean }> {
    const [shape, pending] = [this.profileEdits(), this.pending()];
    const outcomes = await Promise.all([this.saveRecord(), this.savePlan()]);
    if (outcomes.includes(false)) return false;
    const isStillEdited = this.profileEdits() !== shape || this.pending() !== pending || this.record.isEdited();
    if (!isStillEdited) this.cancel();
    return { isToBeAnnounced: !!pending.showAlertWeeklyScheduleMessage, isStillEdited };
  }

  private async saveRecord(): Promise<boolean> {
    const fallback = 'preferences.schedule.errorOccurredWhileSavingOtherActivity';
    return !this.record.stored() || this.send(this.record.save(), fallback);
  }

  private async savePlan(): Promise<boolean> {
    const { volume, slots } = this.pending();
    return (
      (await this.send(this.profiles.saveProfile(this.profileEdits()))) &&
      (!volume || (await this.send(this.volume.save()))) &&
      (!slots.length || this.send(this.schedule.save(), 'preferences.schedule.updatePreferencesFailed'))
    );
  }

  private send(write: Observable<unknown>, fallback?: string): Promise<boolean> {
    return this.notices.reporting(write, (failure) => serverMessageOf(failure) ?? fallback);
  }
}
