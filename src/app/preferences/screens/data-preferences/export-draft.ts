import { computed, inject, linkedSignal, type Signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { map, type Observable, tap } from 'rxjs';
import { answerOf } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { draftOver, saveEdits } from '#core/http/save-edits';
import { sameId } from '#core/ids';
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

/** What one discipline's card has read, and what the member has made of it since Edit. */
export class ExportDraft {
  private readonly freshness = inject(Freshness);
  private readonly exports = inject(WorkoutExportPreferencesService);
  private readonly members = inject(MemberPreferencesService);
  private readonly profiles = inject(UserProfileService);
  private readonly notices = inject(Notices);

  readonly recordRead = rxResource({
    stream: () =>
      this.freshness
        .follow(() => this.readRecord())
        .pipe(tap({ error: (failure) => this.reportRead(READ_FAILED, failure) })),
  });
  private readonly saved = answerOf(this.recordRead);
  /** Missing until it has been read. A minute field holds what was typed, for as long as that is no whole number. */
  readonly record = draftOver(this.saved);

  private readonly primaryRead = rxResource({
    params: () => this.sources().length > 0 || undefined,
    stream: () =>
      this.readDeviceId().pipe(
        tap({ error: (failure) => this.reportRead('Error while fetching primary device', failure) }),
      ),
  });
  private readonly savedDeviceId = answerOf(this.primaryRead);
  readonly deviceId = linkedSignal(this.savedDeviceId);
  readonly source = computed(() => this.sources().find(({ deviceId }) => sameId(deviceId, this.deviceId())));

  /** Runs keep their intensity metric there, and a pool without units goes by the member's. */
  private readonly memberRead = rxResource({
    params: () => this.card.sport === 'run' || this.lacksPool() || undefined,
    stream: () => this.freshness.follow(() => this.members.getMemberPreferences()),
  });
  private readonly member = answerOf(this.memberRead);
  readonly runIntensityMetric = linkedSignal(() => this.member()?.runIntensityMetric);

  readonly pool = computed(() => {
    const { poolLength, poolUnits } = this.record() ?? {};
    const isMetricMember = !Number(poolLength) && this.member()?.measurementSystem?.toLowerCase() === 'metric';
    return { length: Number(poolLength) || 25, isMetric: poolUnits ? poolUnits === 'METRIC' : isMetricMember };
  });

  readonly hasWrongMinutes = computed(() =>
    this.card.minuteFields.some((field) => readMinutes(this.record()?.[field]) === null),
  );
  readonly hasRaisedMinutes = computed(() =>
    this.card.minuteFields.some((field) => Number(this.record()?.[field]) > Number(this.saved()?.[field])),
  );

  constructor(
    readonly card: ExportCard,
    readonly sources: Signal<DataSource[]>,
  ) {}

  change(changes: Partial<WorkoutExportPreferences>): void {
    this.record.update((record) => record && { ...record, ...changes });
  }

  cancel(): void {
    this.record.set(this.saved());
    this.deviceId.set(this.savedDeviceId());
    this.runIntensityMetric.set(this.member()?.runIntensityMetric);
  }

  /** Sends record and source also unchanged, and reports its own failures. True when there were none. */
  async saveWorkoutExportPreferences(): Promise<boolean> {
    const record = this.record();
    if (!record) return true;
    if (this.card.sport === 'swim')
      return (await Promise.all([this.saveRecord(record), this.saveSource()])).every(Boolean);
    return (await this.saveRecord(record)) && (await this.saveRunMetric()) && this.saveSource();
  }

  private readRecord(): Observable<WorkoutExportPreferences> {
    const { discipline } = this.card;
    return this.exports.getWorkoutExportPreferences(discipline).pipe(map((answer) => withDefaults(discipline, answer)));
  }

  private saveRecord(edited: WorkoutExportPreferences): Promise<boolean> {
    const write = saveEdits(this.readRecord(), this.saved()!, edited, (record) =>
      this.exports.saveWorkoutExportPreferences(record, this.card.discipline),
    );
    return this.send(write.pipe(tap((record) => this.recordRead.set(record))), SAVE_FAILED);
  }

  private async saveRunMetric(): Promise<boolean> {
    const runIntensityMetric = this.runIntensityMetric();
    if (!runIntensityMetric || runIntensityMetric === this.member()?.runIntensityMetric) return true;
    const write = this.members.saveMemberPreferences({ runIntensityMetric });
    return this.send(
      write.pipe(tap(() => this.memberRead.set({ ...this.member()!, runIntensityMetric }))),
      SAVE_FAILED,
    );
  }

  private readDeviceId(): Observable<number | null> {
    const { segment } = this.card;
    return this.profiles.getPrimaryDeviceId(segment).pipe(map((answer) => answer?.[segment] ?? null));
  }

  private async saveSource(): Promise<boolean> {
    const deviceId = this.source()?.deviceId;
    if (deviceId === undefined) return true;
    const stored = this.readDeviceId().pipe(map((now) => ({ deviceId: now ?? deviceId })));
    const before = { deviceId: this.savedDeviceId() ?? undefined };
    const write = saveEdits(stored, before, { deviceId }, (now) =>
      this.profiles.setPrimaryDevice(this.card.segment, now.deviceId),
    );
    return this.send(write.pipe(tap((now) => this.primaryRead.set(now.deviceId))), 'Unable to save PrimaryDevice');
  }

  private send(write: Observable<unknown>, message: string): Promise<boolean> {
    return this.notices.reporting(write, () => message);
  }

  private lacksPool(): boolean {
    const record = this.saved();
    return this.card.sport === 'swim' && !!record && !Number(record.poolLength) && !record.poolUnits;
  }

  /** The first card speaks for all three, which as a rule fail together. */
  private reportRead(message: string, failure: unknown): void {
    if (this.card.sport === 'swim') this.notices.failure(message);
    else console.error(message, failure);
  }
}
