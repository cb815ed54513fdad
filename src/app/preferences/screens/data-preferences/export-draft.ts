import { computed, inject, type Signal } from '@angular/core';
import { map, type Observable, of } from 'rxjs';
import type { FailureReport } from '#core/dialogs/dialog.service';
import { EditedRecord } from '#core/http/edited-record';
import { failureText } from '#core/http/failures';
import { sameId } from '#core/ids';
import type { MemberPreferences } from '#core/profile/profile.records';
import { MemberPreferencesService } from '#core/profile/member-preferences.service';
import { UserProfileService } from '#core/profile/user-profile.service';
import type { DataSource } from '#devices/vendors';
import { readMinutes, withDefaults } from '../../workout-export-preferences';
import type { WorkoutExportPreferences } from '../../workout-export-preferences.records';
import { WorkoutExportPreferencesService } from '../../workout-export-preferences.service';
import { Notices } from '../pop-up/notices';
import type { ExportCard } from './export-cards';

const READ_FAILED = 'Error while fetching workout export preferences';
const SAVE_FAILED = 'Unable to save workout export preferences. Please try again later.';

/** One discipline's stored export preferences, with the member's edits. */
export class ExportDraft {
  private readonly exports = inject(WorkoutExportPreferencesService);
  private readonly members = inject(MemberPreferencesService);
  private readonly profiles = inject(UserProfileService);
  private readonly notices = inject(Notices);

  /**
   * The discipline's preferences for workout files. If the typed minutes aren't a whole number, their field contains
   * the typed string.
   */
  readonly preferences = new EditedRecord({
    read: () => {
      const { discipline } = this.card;
      const answer = this.exports.getWorkoutExportPreferences(discipline);
      return answer.pipe(map((record) => withDefaults(discipline, record)));
    },
    save: (record) => this.exports.saveWorkoutExportPreferences(record, this.card.discipline),
    failed: (failure) => this.reportRead(READ_FAILED, failure),
  });
  readonly record = this.preferences.draft;

  private readonly primaryDevice = new EditedRecord({
    of: () => this.sources().length > 0 || undefined,
    isSteady: true,
    read: () => {
      const { segment } = this.card;
      return this.profiles.getPrimaryDeviceId(segment).pipe(map((answer) => ({ deviceId: answer?.[segment] ?? null })));
    },
    save: ({ deviceId }) => (deviceId ? this.profiles.setPrimaryDevice(this.card.segment, deviceId) : of(null)),
    failed: (failure) => this.reportRead('Error while fetching primary device', failure),
  });
  readonly source = computed(() =>
    this.sources().find(({ deviceId }) => sameId(deviceId, this.primaryDevice.draft()?.deviceId)),
  );

  /**
   * The member's general preferences. They are read for runs, whose intensity metric can be edited here, and for swims
   * while no pool is chosen, to know the member's units.
   */
  readonly member = new EditedRecord({
    of: () => this.card.sport === 'run' || this.lacksPool() || undefined,
    isSteady: true,
    read: () => this.members.getMemberPreferences(),
    save: ({ runIntensityMetric }) => this.members.saveMemberPreferences({ runIntensityMetric }),
  });

  readonly pool = computed(() => {
    const { poolLength, poolUnits } = this.record() ?? {};
    const isMetricMember = !Number(poolLength) && this.member.stored()?.measurementSystem?.toLowerCase() === 'metric';
    return { length: Number(poolLength) || 25, isMetric: poolUnits ? poolUnits === 'METRIC' : isMetricMember };
  });

  readonly hasWrongMinutes = computed(() =>
    this.card.minuteFields.some((field) => readMinutes(this.record()?.[field]) === null),
  );
  readonly hasRaisedMinutes = computed(() =>
    this.card.minuteFields.some((field) => Number(this.record()?.[field]) > Number(this.preferences.stored()?.[field])),
  );

  constructor(
    readonly card: ExportCard,
    readonly sources: Signal<DataSource[]>,
  ) {}

  change(changes: Partial<WorkoutExportPreferences>): void {
    this.record.update((record) => record && { ...record, ...changes });
  }

  chooseSource(deviceId: number): void {
    this.primaryDevice.draft.set({ deviceId });
  }

  chooseRunMetric(runIntensityMetric: MemberPreferences['runIntensityMetric']): void {
    this.member.draft.update((member) => member && { ...member, runIntensityMetric });
  }

  isEdited(): boolean {
    return [this.preferences, this.primaryDevice, this.member].some((record) => record.isEdited());
  }

  cancel(): void {
    for (const record of [this.preferences, this.primaryDevice, this.member]) record.cancel();
  }

  /**
   * Saves the discipline's preferences and its primary data source, even if they are unchanged. Reports a failure
   * itself, and then returns false.
   */
  async saveWorkoutExportPreferences(): Promise<boolean> {
    if (!this.record()) return true;
    const saveRecord = () => this.send(this.preferences.save(), SAVE_FAILED);
    if (this.card.sport === 'swim') return (await Promise.all([saveRecord(), this.saveSource()])).every(Boolean);
    return (await saveRecord()) && (await this.saveRunMetric()) && this.saveSource();
  }

  private async saveRunMetric(): Promise<boolean> {
    const { stored, draft } = this.member;
    const isChanged = draft()?.runIntensityMetric !== stored()?.runIntensityMetric;
    return !isChanged || this.send(this.member.save(), SAVE_FAILED);
  }

  private async saveSource(): Promise<boolean> {
    return !this.source() || this.send(this.primaryDevice.save(), 'Unable to save PrimaryDevice');
  }

  private send(write: Observable<unknown>, message: string): Promise<boolean> {
    return this.notices.reporting(write, (failure) => failureText(failure, message));
  }

  private lacksPool(): boolean {
    const record = this.preferences.stored();
    return this.card.sport === 'swim' && !!record && !Number(record.poolLength) && !record.poolUnits;
  }

  /**
   * Reports that something couldn't be read. Shows a message only for swims, since all three disciplines usually fail
   * together.
   */
  private reportRead(message: string, failure: unknown): FailureReport | undefined {
    if (this.card.sport === 'swim') return this.notices.failure(message);
    console.error(message, failure);
    return undefined;
  }
}
