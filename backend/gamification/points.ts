import { type Day, mondayOf, sundayOf } from '#core/time/days';
import type { XpBonusType, XpSessionScore } from '#gamification/xp.records';
import { isScored, plannedStressOf, type Session } from '../schedule/sessions.ts';

const DISCIPLINES = ['swim', 'bike', 'run'];
const TOP_PRIORITY_SESSIONS = 2;

type Rung = [XpBonusType, number];
const ON_LAND: Rung[] = [
  ['BONUS_UNICORN', 5],
  ['BONUS_PEGASUS', 10],
  ['BONUS_PEGACORN', 20],
];
const IN_WATER: Rung[] = [
  ['BONUS_NARWHAL', 5],
  ['BONUS_NARWHAL', 10],
];

export interface SessionPoints extends XpSessionScore {
  /** The execution score. Missing until the session is completed. */
  score?: number;
  /** The score that counts for points and bonuses, if it isn't `score`. */
  creditedScore?: number;
  stackId?: string;
}

export interface Bonus {
  /**
   * Identifies a bonus by its week and its kind, so that the key stays the same if another session earns this bonus
   * instead. The key of a "Ponicorn" is the session's id.
   */
  key: string;
  type: XpBonusType;
  points: number;
  day: Day;
}

export const earnsXp = (session: Session): boolean => isScored(session) && DISCIPLINES.includes(session.type);

/** Returns a session's points: its planned stress is the maximum, and its execution score the percentage earned. */
export function pointsOf(session: Session): SessionPoints {
  const maxXp = plannedStressOf(session);
  const { score, creditedScore } = session.completion ?? {};
  return {
    sessionId: session.id,
    sessionType: session.type,
    date: session.day,
    sessionZoneLabel: session.title,
    attainedXp: Math.round((maxXp * (creditedScore ?? score ?? 0)) / 100),
    maxXp,
    score,
    creditedScore,
    stackId: session.recipe?.stackId,
  };
}

/** Returns the bonuses for the given sessions, which must be sorted by day. */
export function bonusesOf(sessions: SessionPoints[]): Bonus[] {
  const weeks = new Set(sessions.filter(isPerfect).map(({ date }) => mondayOf(date)));
  return [...weeks].flatMap((monday) => {
    const sunday = sundayOf(monday);
    return bonusesOfWeek(
      monday,
      sessions.filter(({ date }) => date >= monday && date <= sunday),
    );
  });
}

const isPerfect = ({ score, creditedScore = score }: SessionPoints) => creditedScore === 100;

function hasTopPriority(session: SessionPoints, week: SessionPoints[]): boolean {
  const byWorth = week
    .filter(({ sessionType }) => sessionType === session.sessionType)
    .sort((a, b) => b.maxXp - a.maxXp);
  return byWorth.indexOf(session) < TOP_PRIORITY_SESSIONS;
}

function bonusesOfWeek(monday: Day, week: SessionPoints[]): Bonus[] {
  const [onLand, inWater] = [[...ON_LAND], [...IN_WATER]];
  return week.filter(isPerfect).flatMap((session): Bonus[] => {
    const { sessionId, sessionType, date: day } = session;
    if (!hasTopPriority(session, week)) return [{ key: String(sessionId), type: 'PONICORN', points: 0, day }];
    const rung = (sessionType === 'swim' ? inWater : onLand).shift();
    return rung ? [{ key: [monday, ...rung].join(), type: rung[0], points: rung[1], day }] : [];
  });
}
