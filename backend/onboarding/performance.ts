import { MILE_TO_KM } from '#core/constants/units';
import { athleteOf, athletes } from '../account/members.ts';
import { entriesOf } from '../assessments/entries.ts';
import { plainCircumstances, recordAssessment } from '../assessments/record.ts';
import type { BikeResult, RunResult, SwimResult } from '../assessments/thresholds.ts';
import { durationIn, minuteOf } from '../kit/clock.ts';
import type { Context } from '../kit/context.ts';
import { choiceIn, type Fields, isAbsent, rangeIn } from '../kit/fields.ts';
import type { Sport } from '../prescriptions/zones.ts';

// Each bound is the widest that a form or a button of the score assistant sends.

/** The value is a pace per 100, whatever the distance. */
function swimIn(answers: Fields): SwimResult {
  const distance = choiceIn(answers, 'swimDistance', ['100 meters', '400 meters', '100 yards', '400 yards']);
  const pool = distance.endsWith('yards')
    ? { course: 'scy' as const, secondsPer100: durationIn(answers, 'thresholdValue', '0:45', '3:59') }
    : { course: 'scm' as const, secondsPer100: durationIn(answers, 'thresholdValue', '0:52', '4:21') };
  return { sport: 'swim', test: 'MANUAL', ...pool };
}

function bikeIn(answers: Fields): BikeResult {
  const timeFrom = (fastest: string) => durationIn(answers, 'bikeDistanceTime', fastest, '1:40:00');
  switch (choiceIn(answers, 'bikeDistance', ['manual', '15 miles', '25 kilometers'])) {
    case 'manual':
      return { sport: 'bike', test: 'MANUAL', watts: Math.round(rangeIn(answers, 'thresholdValue', 30, 700)) };
    case '15 miles':
      return { sport: 'bike', test: 'tt_15m', seconds: timeFrom('28:56') };
    case '25 kilometers':
      return { sport: 'bike', test: 'tt_25k', seconds: timeFrom('29:58') };
  }
}

function runIn(answers: Fields): RunResult {
  const pace = (fastest: string, slowest: string) => durationIn(answers, 'thresholdValue', fastest, slowest);
  const time = (fastest: string, slowest: string) => durationIn(answers, 'runDistanceTime', fastest, slowest);
  switch (choiceIn(answers, 'runDistance', ['1 kilometer', '1 mile', '5 kilometers', '10 kilometers'])) {
    case '1 kilometer':
      return { sport: 'run', test: 'MANUAL', secondsPerKm: pace('2:30', '13:30') };
    case '1 mile':
      return { sport: 'run', test: 'MANUAL', secondsPerKm: pace('4:01', '21:44') / MILE_TO_KM };
    case '5 kilometers':
      return { sport: 'run', test: 'tt_5k', seconds: time('12:30', '1:05:00') };
    case '10 kilometers':
      return { sport: 'run', test: 'tt_10k', seconds: time('26:00', '2:15:00') };
  }
}

const READERS = { swim: swimIn, bike: bikeIn, run: runIn };
const LONGEST_SESSIONS = { swim: '4:00:00', bike: '10:00:00', run: '7:00:00' };

/** Makes an assessment of a member's answers about one discipline. Answers given earlier that day are replaced. */
export function savePerformance(context: Context, athleteId: number, sport: Sport, answers: Fields): void {
  const { store, today, now } = context;
  const athlete = athleteOf(store, athleteId);
  const result = READERS[sport](answers);

  const longestField = `${sport}DurationLongestSession`;
  if (!isAbsent(answers[longestField])) {
    const seconds = durationIn(answers, longestField, '15:00', LONGEST_SESSIONS[sport]);
    store.put(athletes, { ...athlete, longestSeconds: { ...athlete.longestSeconds, [sport]: seconds } });
  }

  const earlier = entriesOf(store, athleteId, sport).find((entry) => entry.isFromOnboarding && entry.day === today());
  const circumstances = plainCircumstances(athlete, today(), minuteOf(now()));
  recordAssessment(context, { ...circumstances, id: earlier?.id, result, isFromOnboarding: true });
}
