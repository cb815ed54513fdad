import type { QorScoreRecord } from '#assessments/assessment.records';
import { levelOf, SCORE_RANGES, TOP_BEGINNER_SCORE } from '#assessments/score-levels';
import type { AthleteProfile } from '#core/profile/profile.records';
import { ageOn, type Day, readDay } from '#core/time/days';
import { secondsOfClock } from '../kit/clock.ts';
import type { Sport } from '../prescriptions/zones.ts';
import { raceSeconds, roadWatts, TEST_KILOMETERS } from './formulas.ts';
import { scaled, type Threshold } from './thresholds.ts';

/** A point on the scale from abilities to scores. A better athlete has a higher ability, so times are negated. */
type Mark = [ability: number, score: number];

const negated = (time: string) => -secondsOfClock(time);
const wattsPerKg = (time: string) => roadWatts(TEST_KILOMETERS.tt_15m, secondsOfClock(time), 70) / 70;

/** Returns a mark for each level, from "Novice" to "Elite": the level's best time gets the level's highest score. */
const levelMarks = (abilityOf: (time: string) => number, times: string[]): Mark[] =>
  SCORE_RANGES.map(({ end }, index) => [abilityOf(times[index]!), end]);

/** The times are for 100 metres (swim), 15 miles with a rider of 70 kilograms (bike) and 5 kilometres (run). */
const MARKS: Record<Sport, Mark[]> = {
  swim: [[negated('4:21'), 1], ...levelMarks(negated, ['2:51', '2:16', '1:41', '1:35', '1:21', '0:52'])],
  bike: [
    [0, 1],
    [wattsPerKg('1:34:01'), TOP_BEGINNER_SCORE],
    ...levelMarks(wattsPerKg, ['1:01:01', '49:01', '41:01', '40:01', '36:01', '29:00']),
  ],
  run: [[negated('1:05:00'), 1], ...levelMarks(negated, ['30:31', '24:31', '20:01', '19:01', '17:21', '12:40'])],
};

function abilityOf(threshold: Threshold, kilograms: number): number {
  switch (threshold.sport) {
    case 'swim':
      return -Math.round(threshold.secondsPer100m);
    case 'bike':
      return threshold.watts / kilograms;
    case 'run':
      return -Math.round(raceSeconds(TEST_KILOMETERS.tt_5k, threshold.secondsPerKm));
  }
}

/** Returns a score from 1 to 100. It is rounded up, so that a time better than a level's best is in the next level. */
export function scoreOf(threshold: Threshold, kilograms: number): number {
  const marks = MARKS[threshold.sport];
  const ability = abilityOf(threshold, kilograms);
  const next = marks.findIndex(([asked]) => ability <= asked);
  if (next < 0) return 100;
  if (next === 0) return 1;
  const [[from, low], [to, high]] = [marks[next - 1]!, marks[next]!];
  return Math.ceil(low + (high - low) * ((ability - from) / (to - from)));
}

type Person = Pick<AthleteProfile, 'gender' | 'dob'>;

/** Returns the share of a young man's speed and power that counts as an equal performance for this person. */
function ageGrade({ gender, dob }: Person, day: Day): number {
  const birth = readDay(dob);
  const yearsPast35 = birth ? Math.max(0, ageOn(day, birth) - 35) : 0;
  // The minimum is for a mistyped year of birth, which must not make the grade negative.
  return (gender === 'f' ? 0.9 : 1) * Math.max(0.5, 1 - 0.007 * yearsPast35);
}

export function scoresOf(threshold: Threshold, kilograms: number, person: Person, day: Day): Required<QorScoreRecord> {
  const qor = scoreOf(threshold, kilograms);
  const equalizedQor = scoreOf(scaled(threshold, 1 / ageGrade(person, day)), kilograms);
  return { qor, equalizedQor, performanceLevel: levelOf(qor), equalizedPerformanceLevel: levelOf(equalizedQor) };
}
