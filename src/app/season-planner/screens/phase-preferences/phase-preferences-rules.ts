import type { PhasePreferences } from '#schedule/season.records';

export type Focus = PhasePreferences['phaseTrainingPreferences'];

const VOLUMES_OF = {
  sbr: ['swimVolumePreference', 'bikeVolumnPreferece', 'runVolumePreference'],
  br: ['bikeVolumnPreferece', 'runVolumePreference'],
  r: ['runVolumePreference'],
} as const;

export type VolumeField = (typeof VOLUMES_OF.sbr)[number];

/** The Olympic, the half and the full triathlon. */
export const isOnlySwimBikeRunAllowed = (raceDistanceId: number): boolean => [2, 3, 4].includes(raceDistanceId);

/** A focus that is not known leaves nothing out. */
export const isTrained = (volume: VolumeField, focus: Focus): boolean =>
  (VOLUMES_OF[focus] ?? VOLUMES_OF.sbr).some((name) => name === volume);

/** The form's start: the stored record, with a value for every field. */
export function draftOf(stored: Partial<PhasePreferences> | undefined, raceDistanceId: number): PhasePreferences {
  const texts = [
    'dayOff',
    'bikeLongSessionDay',
    'runLongSessionDay',
    'phaseTrainingPreferences',
    ...VOLUMES_OF.sbr,
  ] as const;
  return {
    ...stored,
    ...Object.fromEntries(texts.map((name) => [name, stored?.[name] ?? ''])),
    k2vFactor: String(stored?.k2vFactor ?? ''),
    trainingDaysPerWeek: Number(stored?.trainingDaysPerWeek ?? 2),
    ...(isOnlySwimBikeRunAllowed(raceDistanceId) && { phaseTrainingPreferences: 'sbr' }),
  } as PhasePreferences;
}

/** A discipline that comes in without a volume gets the standard one. */
export function changePref(data: PhasePreferences, focus: Focus): PhasePreferences {
  const volumes = Object.fromEntries(VOLUMES_OF[focus].map((name) => [name, data[name] || 'standard']));
  return { ...data, ...volumes, phaseTrainingPreferences: focus };
}

export function validate({
  dayOff,
  bikeLongSessionDay: bike,
  runLongSessionDay: run,
}: PhasePreferences): string | undefined {
  if (bike === dayOff) return 'Bike Long Session & Off Day cannot be on the same day';
  if (bike === run) return 'Bike Long Session & Run Long Session cannot be on the same day';
  return dayOff === run ? 'Run Long Session & Off Day cannot be on the same day' : undefined;
}

/** The volume of a discipline that is left out stays on screen, but travels empty. */
export function withoutUntrainedVolumes(data: PhasePreferences): PhasePreferences {
  const untrained = VOLUMES_OF.sbr.filter((name) => !isTrained(name, data.phaseTrainingPreferences));
  return { ...data, ...Object.fromEntries(untrained.map((name) => [name, ''])) };
}
