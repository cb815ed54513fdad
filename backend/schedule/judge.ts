import { sum } from '../kit/sum.ts';
import { isEasy } from '../prescriptions/prescribe.ts';
import { type Fitness, rangeOf, type Scale, ZONES, type ZoneSeconds } from '../prescriptions/zones.ts';
import type { Summary } from '../recordings/recording.ts';
import { evenEffort, executionScore } from './scores.ts';
import type { Completion, Measure, Session } from './sessions.ts';

export type RecordedMeasure = Exclude<Measure, 'PERCEIVED_EXERTION'>;

interface Measured {
  measure: RecordedMeasure;
  zoneSeconds: ZoneSeconds;
}

type Judgement = Pick<Completion, 'measure' | 'zoneSeconds' | 'score'>;

const CLEARLY_BETTER = 20;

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

/** By the first of these measures. Nothing when there is none. */
export function judge(session: Session, all: Measured[], summary: Summary, fitness: Fitness): Judgement | undefined {
  const judgements = all.map((measured) => ({
    ...measured,
    score: executionScore(session.plannedZoneSeconds, measured.zoneSeconds),
  }));
  if (!session.recipe || !isEasy(session.recipe) || session.type === 'swim') return judgements[0];

  // Hills and traffic lights spread an easy effort over all zones, so its average counts as much.
  const easy = judgements.map((each) => ({
    ...each,
    score: Math.round((each.score + averageScore(session, each, summary, fitness)) / 2),
  }));
  // A beginner's pace and power are guesses. Whether an easy session was easy, the heart knows too.
  const best = Math.max(...easy.map(({ score }) => score));
  return easy.find(({ score }) => score > best - CLEARLY_BETTER);
}
