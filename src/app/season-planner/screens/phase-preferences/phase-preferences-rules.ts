import type { PhasePreferences } from '#schedule/season.records';

export type Focus = PhasePreferences['phaseTrainingPreferences'];

const VOLUMES_OF = {
  sbr: ['swimVolumePreference', 'bikeVolumnPreferece', 'runVolumePreference'],
  br: ['bikeVolumnPreferece', 'runVolumePreference'],
  r: ['runVolumePreference'],
} as const;

export type VolumeField = (typeof VOLUMES_OF.sbr)[number];

/** Whether the race is an Olympic, half or full triathlon, for which all three disciplines must be trained. */
export const isOnlySwimBikeRunAllowed = (raceDistanceId: number): boolean => [2, 3, 4].includes(raceDistanceId);

/**
 * Whether the discipline of this volume field is trained with this focus. An unknown focus includes all disciplines.
 */
export const isTrained = (volume: VolumeField, focus: Focus): boolean =>
  (VOLUMES_OF[focus] ?? VOLUMES_OF.sbr).some((name) => name === volume);

/** Returns the form's initial value: the stored record, with a value for every field. */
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

/** Changes the focus, which says what the phase trains. A discipline that is added without a volume gets "standard". */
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

/** Empties the volumes of disciplines that the phase doesn't train. Only for the save: the form keeps showing them. */
export function withoutUntrainedVolumes(data: PhasePreferences): PhasePreferences {
  const untrained = VOLUMES_OF.sbr.filter((name) => !isTrained(name, data.phaseTrainingPreferences));
  return { ...data, ...Object.fromEntries(untrained.map((name) => [name, ''])) };
}
