import type { Athlete } from '../account/members.ts';
import type { Store } from '../kit/store.ts';
import { sum } from '../kit/sum.ts';
import { secondsOf, unrolled, zoneSecondsOf } from '../prescriptions/workout.ts';
import {
  assessedSportOf,
  type Fitness,
  fitnessOf,
  isSport,
  rangeOf,
  type Sport,
  SPORTS,
  ZONES,
  type ZoneSeconds,
} from '../prescriptions/zones.ts';
import { analyse, timeInZones } from '../recordings/analysis.ts';
import { type DataFile, dataFileOf, dataFiles } from '../recordings/data-files.ts';
import type { Recording } from '../recordings/recording.ts';
import { summarise, summaryOfAll } from '../recordings/summaries.ts';
import { gaugeOf, judge, type RecordedMeasure, testStepsOf } from './judge.ts';
import { rememberOriginal } from './originals.ts';
import { evenEffort, executionScore, raceEffort, type SportSeconds, stressOf } from './scores.ts';
import {
  asBeforeHand,
  type Completion,
  fitnessIn,
  isScored,
  plannedZonesOf,
  type Session,
  sessions,
  weatherOf,
  workoutOf,
} from './sessions.ts';

export type HandCodes = NonNullable<Completion['byHand']>;

export const WARM_UP_SKIPPED = 3;
export const DIFFERENT_SESSION = 14;
/** The code that the completion dialog sends for a main set at 0 % of the planned intensity. */
const LOWEST_INTENSITY = 13;
/** The code for a main set at 80 % of the planned intensity. A test done with less doesn't count as a hard effort. */
const EASIEST_TEST = 5;

const ALL_EASY = [0, 1, 0, 0, 0, 0];

function stretched(zoneSeconds: ZoneSeconds, seconds: number): ZoneSeconds {
  return zoneSeconds.map((each) => Math.round((each * seconds) / sum(zoneSeconds)));
}

const assumedZones = (session: Session): ZoneSeconds => (session.plannedSeconds ? plannedZonesOf(session) : ALL_EASY);

function completed(
  athlete: Athlete,
  session: Session,
  { score, ...facts }: Omit<Completion, 'stress' | 'fitness'>,
): Session {
  const completion: Completion = {
    ...facts,
    stress: stressOf(session.type, facts.zoneSeconds, facts.recorded?.sportSeconds ?? session.sportSeconds),
    score: isScored(session) ? (score ?? executionScore(session.plannedZoneSeconds, facts.zoneSeconds)) : undefined,
    fitness: session.completion?.fitness ?? {
      ...fitnessOf(athlete, session.type),
      assessedAt: athlete.assessedAt?.[assessedSportOf(session.type)],
    },
  };
  // Processing the same files again must not change the points.
  const { completion: former } = session;
  if (former?.score === completion.score) completion.creditedScore = former?.creditedScore;
  return { ...session, weather: weatherOf(athlete, session), completion };
}

/**
 * Returns the time in zones that follows from the athlete's answers. For the main set, the code 3 stands for 100 % of
 * the planned intensity, and each further code for 10 % less.
 */
function reportedZones(session: Session, { warmUp, mainSet }: HandCodes): ZoneSeconds {
  const workout = workoutOf(session);
  if (mainSet === DIFFERENT_SESSION) return ALL_EASY;
  const intensity = 1 + (3 - mainSet) / 10;
  if (session.type === 'race' && session.plannedSeconds) return raceEffort(session.plannedSeconds, intensity);
  if (!workout) return assumedZones(session);
  const rest = [...(warmUp === WARM_UP_SKIPPED ? [] : unrolled(workout.warmUp)), ...unrolled(workout.coolDown)];
  return addedUp([
    zoneSecondsOf(rest),
    ...unrolled(workout.mainSet).map(({ zone, seconds }) =>
      evenEffort('bike', rangeOf('bike', zone).target * intensity, seconds),
    ),
  ]);
}

const addedUp = (all: ZoneSeconds[]): ZoneSeconds => ZONES.map((_, zone) => sum(all.map((each) => each[zone]!)));

/**
 * Returns the score of a test without measurements: 100 if the session lasted at least as long as the steps that the
 * test measures, and undefined otherwise.
 */
function testScoreOf(session: Session, seconds: number): number | undefined {
  const testSeconds = secondsOf(testStepsOf(session));
  return testSeconds > 0 && seconds >= testSeconds ? 100 : undefined;
}

/**
 * Returns the score of a completion by hand, or undefined if it is to be calculated from the zones. If the athlete did
 * a different session, the score is at most that of the planned session at 0 % intensity.
 */
function reportedScore(session: Session, seconds: number, byHand: HandCodes): number | undefined {
  if (byHand.mainSet !== DIFFERENT_SESSION)
    return byHand.mainSet <= EASIEST_TEST ? testScoreOf(session, seconds) : undefined;
  const scoreAt = (mainSet: number) =>
    executionScore(session.plannedZoneSeconds, stretched(reportedZones(session, { ...byHand, mainSet }), seconds));
  return Math.min(scoreAt(DIFFERENT_SESSION), scoreAt(LOWEST_INTENSITY));
}

export function completeByHand(
  athlete: Athlete,
  session: Session,
  seconds: number,
  byHand: HandCodes,
  beforeHand = asBeforeHand(session),
): Session {
  const zoneSeconds = stretched(reportedZones(session, byHand), seconds);
  const score = reportedScore(session, seconds, byHand);
  const facts = { seconds, zoneSeconds, byHand, beforeHand, score };
  return completed(athlete, session, { measure: 'PERCEIVED_EXERTION', ...facts });
}

const prefersPower = ({ preferences }: Athlete): boolean => preferences.runIntensityMetric === 'Power';

/** Returns the measures by which a session can be judged, the best one first. */
export function measuresFor(
  athlete: Athlete,
  type: Session['type'],
  byPower = prefersPower(athlete),
): RecordedMeasure[] {
  if (type === 'bike') return ['POWER', 'HR'];
  if (type === 'run' && byPower) return ['POWER', 'PACE', 'HR'];
  return isSport(type) ? ['PACE', 'HR'] : ['HR'];
}

/** The power zone of a moment is the median over this many seconds before and after it, as pedalling is uneven. */
const EVENING_SECONDS = 15;

type ZonesByMeasure = Partial<Record<RecordedMeasure, ZoneSeconds>>;

function judged(recording: Recording, type: Session['type'], fitness: Fitness) {
  const analysis = analyse(recording);
  const summary = summarise(analysis, fitness.kilograms).total;
  const zones: ZonesByMeasure = {};
  for (const measure of ['HR', 'POWER', 'PACE'] as const) {
    const { channel, scale, threshold } = gaugeOf(measure, analysis, type, fitness);
    const reach = measure === 'POWER' ? EVENING_SECONDS : 0;
    zones[measure] = timeInZones(analysis, summary.seconds, channel, scale, threshold, reach);
  }
  return { analysis, summary, zones };
}

/** Returns the time of each sport in a race, or undefined if a watch recorded it as one activity without a sport. */
function sportSecondsOf(parts: ReturnType<typeof judged>[]): SportSeconds | undefined {
  const secondsOf = (sport: Sport) =>
    sum(parts.filter(({ analysis }) => analysis.discipline === sport).map(({ summary }) => summary.seconds));
  const recorded = SPORTS.filter(secondsOf);
  return recorded.length > 0 ? Object.fromEntries(recorded.map((sport) => [sport, secondsOf(sport)])) : undefined;
}

export function completeByFiles(
  athlete: Athlete,
  session: Session,
  fileIds: number[],
  recordings: Recording[],
): Session {
  const fitness = fitnessIn(athlete, session);
  const { completion: former } = session;
  // A recorded run keeps the preference of its time, whatever the athlete has chosen since.
  const byPower = former?.recorded
    ? (former.recorded.prefersPower ?? former.measure === 'POWER')
    : prefersPower(athlete);
  const parts = recordings.map((recording) => judged(recording, session.type, fitness));
  const summary = summaryOfAll(parts.map((part) => part.summary));
  const byMeasure: ZonesByMeasure = {};
  for (const each of ['HR', 'POWER', 'PACE'] as const) {
    const zones = parts.map((part) => part.zones[each]).filter((zones) => !!zones);
    if (zones.length > 0) byMeasure[each] = addedUp(zones);
  }
  const measured = measuresFor(athlete, session.type, byPower)
    // A threshold heart rate that was added later only gives zones, as the session was judged without it.
    .filter((measure) => measure !== 'HR' || !fitness.isLaterHeartRate)
    .map((measure) => ({ measure, zoneSeconds: byMeasure[measure] ?? [] }))
    // Ignore a sensor that was silent for most of the time, as it would make the session look easy.
    .filter(({ zoneSeconds }) => sum(zoneSeconds) > summary.seconds / 2);
  return completed(athlete, session, {
    seconds: summary.seconds,
    recorded: {
      fileIds,
      summary,
      zoneSeconds: byMeasure,
      ...(session.type === 'race' && { sportSeconds: sportSecondsOf(parts) }),
      ...(session.type === 'run' && { prefersPower: byPower }),
    },
    ...(judge(session, measured, { summary, analyses: parts.map(({ analysis }) => analysis), fitness }) ?? {
      measure: 'PERCEIVED_EXERTION',
      zoneSeconds: stretched(assumedZones(session), summary.seconds),
      score: testScoreOf(session, summary.seconds),
    }),
  });
}

export function filesOf(store: Store, { athleteId, completion }: Session): DataFile[] {
  return (completion?.recorded?.fileIds ?? []).map((id) => dataFileOf(store, athleteId, id));
}

/** Unlinks the session's files. The schedule then shows them on the day of their recording. */
export function releaseFiles(store: Store, session: Session): void {
  for (const file of filesOf(store, session)) store.put(dataFiles, { ...file, sessionId: undefined });
}

export function removeSession(store: Store, session: Session): void {
  releaseFiles(store, session);
  rememberOriginal(store, session);
  store.remove(sessions, session.id);
}
