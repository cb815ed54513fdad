import { isTrue } from '#core/flag';
import { brokenDayRule } from '#preferences/day-rules';
import { levelNamed, perDiscipline, VOLUME_DISCIPLINES } from '#preferences/weekly-volume';
import type { VolumeDiscipline, WeeklyVolumeRecord } from '#preferences/weekly-volume.records';
import type { PhasePreferences } from '#schedule/season.records';
import type { Athlete, SlotWishes, TrainingDays } from '../../account/members.ts';
import { trainingDaysOf, volumeOf } from '../../account/training-choices.ts';
import { choiceIn, type Fields, numberIn, optional } from '../../kit/fields.ts';
import { WEEKDAYS } from '../../kit/weekdays.ts';
import { SPRINT } from './distances.ts';
import type { Phase } from './phases.ts';

/** An athlete's choices for training, such as disciplines, days and volume. The weekly pattern follows from them. */
export interface Choices extends TrainingDays {
  /** The initials of the disciplines: "sbr", "br" or "r". */
  sports: PhasePreferences['phaseTrainingPreferences'];
  hasStrength: boolean;
  /** Whether the bike-to-run factor shifts training time between rides and runs. */
  k2v: boolean;
  volume: WeeklyVolumeRecord;
  wishes: SlotWishes;
  /** The training days for which the weekdays in `wishes` were chosen, if they aren't the ones above. */
  wishedFor?: TrainingDays;
  /** Whether the week belongs to the build-up to an A race. */
  preparesRace: boolean;
}

/**
 * The choices for one phase that differ from the athlete's usual choices. If a choice is missing, the usual one
 * applies.
 */
export interface PhaseChoices extends Partial<Omit<Choices, 'volume' | 'wishes' | 'wishedFor' | 'preparesRace'>> {
  volume: Partial<WeeklyVolumeRecord>;
  /** The race for which the phase prepared when these choices were saved. */
  raceId?: number;
}

export function usualChoices(athlete: Athlete): Choices {
  const { profile } = athlete;
  return {
    sports: profile.phaseTrainingPreferences ?? 'sbr',
    hasStrength: !!profile.trainingDaysPerWeek,
    k2v: isTrue(profile.k2vFactor),
    ...trainingDaysOf(profile),
    volume: volumeOf(athlete),
    wishes: athlete.slotWishes ?? {},
    wishedFor: athlete.wishedFor,
    preparesRace: false,
  };
}

export const hasSameDays = (one: TrainingDays, other: TrainingDays): boolean =>
  (['dayOff', 'bikeLongSessionDay', 'runLongSessionDay'] as const).every((day) => one[day] === other[day]);

export function choicesIn(athlete: Athlete, { race }: Phase, own?: PhaseChoices): Choices {
  const usual = usualChoices(athlete);
  const choices = { ...usual, ...own, volume: { ...usual.volume, ...own?.volume }, preparesRace: !!race };
  // If the usual days have changed since, and clash with the phase's own days, use only the usual ones.
  if (brokenDayRule(choices)) Object.assign(choices, trainingDaysOf(athlete.profile));
  if (!hasSameDays(choices, usual)) choices.wishedFor ??= trainingDaysOf(athlete.profile);
  // The training for a race includes all its disciplines, unless the race is a sprint for which the athlete chose
  // fewer.
  if (!race || (race.distanceId === SPRINT && own?.sports && own.raceId === race.id)) return choices;
  const has = (sport: VolumeDiscipline) => race.legs.some((leg) => leg.sport === sport);
  if (has('swim')) return { ...choices, sports: 'sbr' };
  return has('bike') && choices.sports === 'r' ? { ...choices, sports: 'br' } : choices;
}

const VOLUME_FIELDS = {
  swim: 'swimVolumePreference',
  bike: 'bikeVolumnPreferece',
  run: 'runVolumePreference',
} as const;

export const trainingDaysIn = (fields: Fields): TrainingDays => ({
  dayOff: choiceIn(fields, 'dayOff', ['none', ...WEEKDAYS]),
  bikeLongSessionDay: choiceIn(fields, 'bikeLongSessionDay', WEEKDAYS),
  runLongSessionDay: choiceIn(fields, 'runLongSessionDay', WEEKDAYS),
});

export function phaseChoicesIn(body: Fields, athlete: Athlete, phase: Phase): PhaseChoices {
  const usual = choicesIn(athlete, phase);
  const shown = choicesToWire(usual);
  const sent: Omit<Choices, 'volume' | 'wishes' | 'wishedFor' | 'preparesRace'> = {
    sports: choiceIn(body, 'phaseTrainingPreferences', ['sbr', 'br', 'r']),
    hasStrength: numberIn(body, 'trainingDaysPerWeek') > 0,
    k2v: isTrue(body['k2vFactor']),
    ...trainingDaysIn(body),
  };
  const volumes = VOLUME_DISCIPLINES.flatMap((discipline) => {
    const name = VOLUME_FIELDS[discipline];
    const preference = optional((fields) => choiceIn(fields, name, ['standard', 'high', 'low']), body, name);
    return preference && preference !== shown[name] ? [[discipline, { preference }] as const] : [];
  });
  return {
    ...Object.fromEntries(Object.entries(sent).filter(([name, value]) => value !== usual[name as keyof Choices])),
    volume: Object.fromEntries(volumes),
    raceId: phase.race?.id,
  };
}

export function choicesToWire(choices: Choices): Omit<PhasePreferences, 'phaseId' | 'raceId' | 'seasonPlanId'> {
  const { sports, dayOff, bikeLongSessionDay, runLongSessionDay } = choices;
  // A phase has no fixed numbers of sessions, so a fixed number is sent as the nearest volume.
  const volume = perDiscipline((discipline) => {
    const { preference, fixedLevel } = choices.volume[discipline];
    if (!sports.includes(discipline[0]!)) return '';
    if (preference !== 'fixed') return preference;
    const { lower, upper } = levelNamed(discipline, 'standard').range;
    if (Number(fixedLevel) < lower) return 'low';
    return Number(fixedLevel) > upper ? 'high' : 'standard';
  });
  return {
    phaseTrainingPreferences: sports,
    trainingDaysPerWeek: choices.hasStrength ? 2 : 0,
    k2vFactor: choices.k2v ? 'true' : 'false',
    dayOff,
    bikeLongSessionDay,
    runLongSessionDay,
    swimVolumePreference: volume.swim,
    bikeVolumnPreferece: volume.bike,
    runVolumePreference: volume.run,
  };
}
