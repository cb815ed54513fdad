import type { VolumeChoice, VolumeDiscipline, VolumeName, WeeklyVolumeRecord } from './weekly-volume.records.ts';

/**
 * The volume of one discipline, as the screens show it. Read-only, since several choices can share one object of the
 * tables below.
 */
export interface VolumeLevel {
  /** The slider's position, 1 to 3. */
  readonly value: number;
  readonly volume: VolumeName;
  /** The level's name, which is also its message key. */
  readonly label: 'Low' | 'Standard' | 'High' | 'Fixed';
  /** The sessions per week. For "Fixed" in the tables below, the numbers that can be chosen. */
  readonly range: { readonly lower: number; readonly upper: number };
  readonly fixedLevel?: number;
}

export type WeeklyVolume = Readonly<Record<VolumeDiscipline, VolumeLevel>>;

/** The result of the fixed sessions dialog for one discipline. */
export interface VolumeCounter {
  volumeLabel: VolumeLevel['label'];
  volumeTrainingCount: number;
}

type Range = [lower: number, upper: number];

function table(low: Range, standard: Range, high: Range, fixed: Range): readonly VolumeLevel[] {
  const range = ([lower, upper]: Range) => ({ lower, upper });
  return [
    { value: 1, volume: 'low', label: 'Low', range: range(low) },
    { value: 2, volume: 'standard', label: 'Standard', range: range(standard) },
    { value: 3, volume: 'high', label: 'High', range: range(high) },
    { value: 3, volume: 'fixed', label: 'Fixed', range: range(fixed) },
  ];
}

export const SwimVolumeLevels = table([2, 2], [2, 3], [3, 5], [1, 5]);
export const BikeVolumeLevels = table([2, 2], [3, 3], [4, 5], [1, 5]);
export const RunVolumeLevels = table([3, 3], [3, 4], [4, 5], [2, 5]);

export const VOLUME_DISCIPLINES = ['swim', 'bike', 'run'] as const;
export const VOLUME_LEVELS = { swim: SwimVolumeLevels, bike: BikeVolumeLevels, run: RunVolumeLevels };

export function perDiscipline<Value>(
  valueOf: (discipline: VolumeDiscipline) => Value,
): Record<VolumeDiscipline, Value> {
  return { swim: valueOf('swim'), bike: valueOf('bike'), run: valueOf('run') };
}

export const levelNamed = (discipline: VolumeDiscipline, name: VolumeName): VolumeLevel =>
  VOLUME_LEVELS[discipline].find(({ volume }) => volume === name)!;

/** Returns the level at a slider's position. Position 3 is High, although Fixed has the same value. */
export const levelAt = (discipline: VolumeDiscipline, position: number): VolumeLevel =>
  VOLUME_LEVELS[discipline].find(({ value }) => value === position) ?? levelNamed(discipline, 'low');

export const LOW_VOLUME: WeeklyVolume = perDiscipline((discipline) => levelNamed(discipline, 'low'));

/** Returns the slider's position for a fixed number of sessions. */
export function findNearestValueForFixed(discipline: VolumeDiscipline, count: number): number {
  return VOLUME_LEVELS[discipline].filter(({ value }) => value <= count).at(-1)?.value ?? 1;
}

function withCount(discipline: VolumeDiscipline, row: VolumeLevel, count: number): VolumeLevel {
  const value = findNearestValueForFixed(discipline, count);
  return { ...row, value, range: { lower: count, upper: count }, fixedLevel: count };
}

/** Converts the stored volume for the screens. A missing level becomes Low. Returns undefined for an unknown one. */
export function loadWeeklyVolume(stored: WeeklyVolumeRecord | null | undefined): WeeklyVolume | undefined {
  const rows = perDiscipline((discipline) => {
    const { preference, fixedLevel }: Partial<VolumeChoice> = stored?.[discipline] ?? {};
    const row = VOLUME_LEVELS[discipline].find(({ volume }) => volume === (preference || 'low'));
    return row && Number(fixedLevel) ? withCount(discipline, row, Number(fixedLevel)) : row;
  });
  const { swim, bike, run } = rows;
  return swim && bike && run && { swim, bike, run };
}

/** Applies the result of the dialog for fixed sessions to the volume in `rows`. */
export function copyFixedVolumeData(
  counters: Record<VolumeDiscipline, VolumeCounter>,
  rows: WeeklyVolume,
): WeeklyVolume {
  return perDiscipline((discipline) => {
    const { volumeLabel: label, volumeTrainingCount } = counters[discipline];
    const { value, range } = rows[discipline];
    const row = { value, range, label, volume: label.toLowerCase() as VolumeName };
    return row.volume === 'fixed' ? withCount(discipline, row, volumeTrainingCount) : row;
  });
}

export function weeklyVolumeToWire(rows: WeeklyVolume): WeeklyVolumeRecord {
  return perDiscipline((discipline) => {
    const { volume: preference, fixedLevel } = rows[discipline];
    return fixedLevel ? { preference, fixedLevel } : { preference };
  });
}
