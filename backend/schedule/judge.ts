import { sum } from '../kit/sum.ts';
import { assessmentById } from '../prescriptions/assessments.ts';
import { isEasy, prescribe } from '../prescriptions/prescribe.ts';
import { secondsOf, stepsOf } from '../prescriptions/workout.ts';
import { type Fitness, rangeOf, type Scale, ZONES, type ZoneSeconds } from '../prescriptions/zones.ts';
import type { Summary } from '../recordings/recording.ts';
import { evenEffort, executionScore, testScore } from './scores.ts';
import type { Completion, Measure, Session } from './sessions.ts';

export type RecordedMeasure = Exclude<Measure, 'PERCEIVED_EXERTION'>;

interface Measured {
  measure: RecordedMeasure;
  zoneSeconds: ZoneSeconds;
}

type Judgement = Pick<Completion, 'measure' | 'zoneSeconds' | 'score'>;

const CLEARLY_BETTER = 20;

/** How long the stretch of a test should take; 0 for any other session. */
function testSecondsOf({ recipe }: Session): number {
  if (!recipe || !assessmentById(recipe.stackId)) return 0;
  return secondsOf(stepsOf(prescribe(recipe).workout).filter(({ isTest }) => isTest));
}

/** How close the session's average was to the one that was asked for. */
function averageScore(session: Session, { measure }: Measured, summary: Summary, fitness: Fitness): number {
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

/** What the time in zones alone says. */
export function scoreOf(session: Session, zoneSeconds: ZoneSeconds): number {
  const stretch = testSecondsOf(session);
  return stretch ? testScore(stretch, zoneSeconds) : executionScore(session.plannedZoneSeconds, zoneSeconds);
}

/** By the first of these measures, unless the heart clearly knows better. Nothing when there is none. */
export function judge(session: Session, all: Measured[], summary: Summary, fitness: Fitness): Judgement | undefined {
  const { recipe, type } = session;
  const isEasyOnRoad = !!recipe && isEasy(recipe) && type !== 'swim';
  const judgements = all.map((measured) => {
    const score = scoreOf(session, measured.zoneSeconds);
    if (!isEasyOnRoad) return { ...measured, score };
    // Hills and traffic lights spread an easy effort over all zones, so its average counts as much.
    return { ...measured, score: Math.round((score + averageScore(session, measured, summary, fitness)) / 2) };
  });
  // Pace and power are measured by a threshold that can be a guess, or that a test is about to change.
  const isByThreshold = !isEasyOnRoad && !testSecondsOf(session);
  const best = Math.max(...judgements.map(({ score }) => score));
  return judgements.find(({ score }) => isByThreshold || score > best - CLEARLY_BETTER);
}
