import { MILE_TO_KM } from '#core/constants/units';
import type { MeasurementSystem } from '#core/profile/profile.records';
import type { VolumeName } from '#preferences/weekly-volume.records';
import { ANSWER_BOUNDS, type AnswerBounds } from '#scores/answer-bounds';
import { athleteOf, athletes } from '../account/members.ts';
import { entriesOf } from '../assessments/entries.ts';
import { plainCircumstances, recordAssessment } from '../assessments/record.ts';
import type { BikeResult, RunResult, SwimResult } from '../assessments/thresholds.ts';
import { durationIn } from '../kit/clock.ts';
import type { Context } from '../kit/context.ts';
import { choiceIn, type Fields, isAbsent, rangeIn } from '../kit/fields.ts';
import { stackById } from '../prescriptions/stacks.ts';
import type { Sport } from '../prescriptions/zones.ts';
import { LONG_STACKS } from '../schedule/season/growth.ts';

const { swimPace, bikeTime, bikePower, runTime, runPace, longestSession } = ANSWER_BOUNDS;

/** The score assistant offers this as the slowest time for a ride. The forms only accept shorter times. */
const SLOWEST_RIDE = '1:40:00';

const secondsIn = (answers: Fields, name: string, { min, max }: Pick<AnswerBounds, 'min' | 'max'>) =>
  durationIn(answers, name, min, max);

/** Reads a swim threshold. `thresholdValue` is a pace per 100 metres or yards, even if `swimDistance` is 400. */
function swimIn(answers: Fields): SwimResult {
  const distance = choiceIn(answers, 'swimDistance', ['100 meters', '400 meters', '100 yards', '400 yards']);
  const inYards = distance.endsWith('yards');
  const secondsPer100 = secondsIn(answers, 'thresholdValue', inYards ? swimPace.yards : swimPace.meters);
  return { sport: 'swim', test: 'MANUAL', course: inYards ? 'scy' : 'scm', secondsPer100 };
}

function bikeIn(answers: Fields): BikeResult {
  const time = ({ min }: AnswerBounds) => secondsIn(answers, 'bikeDistanceTime', { min, max: SLOWEST_RIDE });
  switch (choiceIn(answers, 'bikeDistance', ['manual', '15 miles', '25 kilometers'])) {
    case 'manual': {
      const watts = rangeIn(answers, 'thresholdValue', Number(bikePower.min), Number(bikePower.max));
      return { sport: 'bike', test: 'MANUAL', watts: Math.round(watts) };
    }
    case '15 miles':
      return { sport: 'bike', test: 'tt_15m', seconds: time(bikeTime.miles) };
    case '25 kilometers':
      return { sport: 'bike', test: 'tt_25k', seconds: time(bikeTime.kilometers) };
  }
}

function runIn(answers: Fields): RunResult {
  // The answers don't say whether a pace is for 5 or 10 kilometres, so it only has to be within the limits of either.
  const pace = (system: MeasurementSystem) =>
    secondsIn(answers, 'thresholdValue', { min: runPace['5k'][system].min, max: runPace['10k'][system].max });
  switch (choiceIn(answers, 'runDistance', ['1 kilometer', '1 mile', '5 kilometers', '10 kilometers'])) {
    case '1 kilometer':
      return { sport: 'run', test: 'MANUAL', secondsPerKm: pace('metric') };
    case '1 mile':
      return { sport: 'run', test: 'MANUAL', secondsPerKm: pace('standard') / MILE_TO_KM };
    case '5 kilometers':
      return { sport: 'run', test: 'tt_5k', seconds: secondsIn(answers, 'runDistanceTime', runTime['5k']) };
    case '10 kilometers':
      return { sport: 'run', test: 'tt_10k', seconds: secondsIn(answers, 'runDistanceTime', runTime['10k']) };
  }
}

const READERS = { swim: swimIn, bike: bikeIn, run: runIn };

/** Returns the volume that suits a member, by comparing the longest recent session with the long sessions of a plan. */
function volumeFor(sport: Sport, longestSeconds: number): VolumeName {
  const [shortest, longest] = stackById(LONG_STACKS[sport])!.minutes;
  if (longestSeconds < shortest * 60) return 'low';
  return longestSeconds > longest * 60 ? 'high' : 'standard';
}

/** Saves a member's answers about one discipline as an assessment. Answers given earlier that day are replaced. */
export function savePerformance(context: Context, athleteId: number, sport: Sport, answers: Fields): void {
  const { store, today, minuteOfDay } = context;
  const athlete = athleteOf(store, athleteId);
  const result = READERS[sport](answers);

  const longestField = `${sport}DurationLongestSession`;
  if (!isAbsent(answers[longestField])) {
    const seconds = secondsIn(answers, longestField, longestSession[sport]);
    store.put(athletes, {
      ...athlete,
      longestSeconds: { ...athlete.longestSeconds, [sport]: seconds },
      usualVolume: { ...athlete.usualVolume, [sport]: { preference: volumeFor(sport, seconds) } },
    });
  }

  const earlier = entriesOf(store, athleteId, sport).find(
    (entry) => entry.isFromOnboarding && entry.day === today(athleteId),
  );
  const circumstances = plainCircumstances(athlete, today(athleteId), minuteOfDay(athleteId));
  recordAssessment(context, { ...circumstances, id: earlier?.id, result, isFromOnboarding: true });
}
