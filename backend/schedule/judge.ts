import { sum } from '../kit/sum.ts';
import { assessmentById } from '../prescriptions/assessments.ts';
import { isEasy, prescribe } from '../prescriptions/prescribe.ts';
import { type Step, stepsOf } from '../prescriptions/workout.ts';
import { type Fitness, isSport, rangeOf, type Scale, ZONES, type ZoneSeconds } from '../prescriptions/zones.ts';
import type { Analysis } from '../recordings/analysis.ts';
import type { Channel, Summary } from '../recordings/recording.ts';
import { hardestStretch, SLACK_METERS, wayOf } from '../recordings/stretches.ts';
import { evenEffort, executionScore } from './scores.ts';
import type { Completion, Measure, Session } from './sessions.ts';

export type RecordedMeasure = Exclude<Measure, 'PERCEIVED_EXERTION'>;

interface Measured {
  measure: RecordedMeasure;
  zoneSeconds: ZoneSeconds;
}

/** What a session is judged by: its files' summary and analyses, and the thresholds adjusted to its weather. */
interface Evidence {
  summary: Summary;
  analyses: Analysis[];
  fitness: Fitness;
}

interface Gauge {
  channel?: Channel;
  scale: Scale;
  threshold?: number;
}

type Judgement = Pick<Completion, 'measure' | 'zoneSeconds' | 'score'>;

const CLEARLY_BETTER = 20;
const EASIEST_HARD_ZONE = 3;

/**
 * Returns the channel, scale and threshold from which a measure's zones are calculated. Pace and power only count if
 * the recording is of the session's own sport.
 */
export function gaugeOf(measure: RecordedMeasure, analysis: Analysis, type: Session['type'], fitness: Fitness): Gauge {
  if (measure === 'HR') return { channel: analysis.heartRate, scale: 'heartRate', threshold: fitness.heartRate };
  if (!isSport(type) || type !== analysis.discipline) return { scale: 'heartRate' };
  return measure === 'POWER'
    ? { channel: analysis.watts, scale: type, threshold: fitness.watts }
    : { channel: analysis.levelSpeed ?? analysis.speed, scale: type, threshold: fitness.speed };
}

/** Returns the steps that a test measures. Any other session has none. */
export function testStepsOf({ recipe }: Session): Step[] {
  if (!recipe || !assessmentById(recipe.stackId)) return [];
  return stepsOf(prescribe(recipe).workout).filter(({ isTest }) => isTest);
}

/**
 * Whether a recording contains each step of the test, at an average effort in zone 3 or above. The exact effort doesn't
 * matter, since the test may change the threshold.
 */
function isTestDone({ type }: Session, steps: Step[], measure: RecordedMeasure, { analyses, fitness }: Evidence) {
  return analyses.some((analysis) => {
    const { channel, scale, threshold } = gaugeOf(measure, analysis, type, fitness);
    if (!channel || !threshold) return false;
    const least = rangeOf(scale, EASIEST_HARD_ZONE, threshold).low;
    return steps.every(({ meters, seconds }) => {
      const stretch = meters
        ? hardestStretch(analysis, channel, wayOf(analysis), meters - SLACK_METERS)
        : hardestStretch(analysis, channel, analysis.seconds, seconds);
      return !!stretch && stretch.average >= least;
    });
  });
}

/** Returns how close the session's average effort was to the planned one, from 0 to 100. */
function averageScore(session: Session, measure: RecordedMeasure, { summary, fitness }: Evidence): number {
  const { type, plannedSeconds, plannedZoneSeconds } = session;
  const { seconds, heartRate = 0, watts = 0, meters = 0, levelMeters = meters } = summary;
  const scale = measure === 'HR' ? 'heartRate' : (type as Scale);
  const asked = ZONES.map((zone, index) => rangeOf(scale, zone).target * plannedZoneSeconds[index]!);
  const done = {
    HR: heartRate / fitness.heartRate!,
    POWER: watts / fitness.watts!,
    PACE: levelMeters / seconds / fitness.speed!,
  };
  return executionScore(
    evenEffort(scale, sum(asked) / plannedSeconds, plannedSeconds),
    evenEffort(scale, done[measure], seconds),
  );
}

/**
 * Judges how well a session was done, by the first measure in `all`. In a test, or an easy ride or run, it skips
 * measures that score at least 20 points less than the best one. Returns undefined if `all` is empty.
 */
export function judge(session: Session, all: Measured[], evidence: Evidence): Judgement | undefined {
  const { recipe, type, plannedZoneSeconds } = session;
  const isEasyOnRoad = !!recipe && isEasy(recipe) && (type === 'bike' || type === 'run');
  const testSteps = testStepsOf(session);

  function scoreBy({ measure, zoneSeconds }: Measured): number {
    if (testSteps.length > 0 && isTestDone(session, testSteps, measure, evidence)) return 100;
    const score = executionScore(plannedZoneSeconds, zoneSeconds);
    // Hills and traffic lights spread an easy effort over all zones, so the average effort makes up half of the score.
    return isEasyOnRoad ? Math.round((score + averageScore(session, measure, evidence)) / 2) : score;
  }

  const judgements = all.map((measured) => ({ ...measured, score: scoreBy(measured) }));
  // Only easy sessions and tests may be judged by another measure than the first: the threshold for pace or power can
  // be a guess, or about to be changed by the test.
  if (!isEasyOnRoad && testSteps.length === 0) return judgements[0];
  const best = Math.max(...judgements.map(({ score }) => score));
  return judgements.find(({ score }) => score > best - CLEARLY_BETTER);
}
