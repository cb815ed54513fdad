import { addDays, type Day, daysBetween, mondayOf, weekOf } from '#core/time/days';
import type { XpDayScore, XpScore, XpWeekScore } from '#gamification/xp.records';
import type { Context } from '../kit/context.ts';
import { sum } from '../kit/sum.ts';
import { sessionsBetween } from '../schedule/sessions.ts';
import { ledgerOf } from './ledgers.ts';
import { levelOf, rankOf } from './levels.ts';
import { type Bonus, bonusesOf, earnsXp, pointsOf, type SessionPoints } from './points.ts';

export const [EVER_SINCE, FOR_EVER] = ['0000-01-01', '9999-12-31'];

export interface Earnings {
  sessions: SessionPoints[];
  bonuses: Bonus[];
}

export interface Standing extends Earnings {
  attained: number;
  /** Of the sessions up to today, without bonuses. */
  max: number;
  level: number;
}

/** Worked out at every read, so that it follows whatever happens to a session. */
export function standingOf({ store, today }: Context, athleteId: number): Standing {
  const { carried } = ledgerOf(store, athleteId);
  const sessions = sessionsBetween(store, athleteId, EVER_SINCE, FOR_EVER).filter(earnsXp).map(pointsOf);
  const bonuses = bonusesOf(sessions);
  const attained = carried.attained + attainedIn({ sessions, bonuses });
  const lastDay = today(athleteId);
  const due = sessions.filter(({ date, score }) => date <= lastDay || score !== undefined);
  return { sessions, bonuses, attained, max: carried.max + potentialOf(due), level: levelOf(attained) };
}

/** Both days are included. */
export function earningsBetween({ sessions, bonuses }: Earnings, from: Day, to: Day): Earnings {
  const inside = (day: Day) => day >= from && day <= to;
  return { sessions: sessions.filter(({ date }) => inside(date)), bonuses: bonuses.filter(({ day }) => inside(day)) };
}

export function attainedIn({ sessions, bonuses }: Earnings): number {
  return sum(sessions.map(({ attainedXp }) => attainedXp)) + sum(bonuses.map(({ points }) => points));
}

const potentialOf = (sessions: SessionPoints[]) => sum(sessions.map(({ maxXp }) => maxXp));

function dayScoreOf({ sessions }: Earnings, day: Day): XpDayScore {
  return { sessionXp: sessions.filter(({ date }) => date === day).map(({ score, ...sent }) => sent) };
}

function weekScoreOf(standing: Standing, monday: Day): XpWeekScore {
  const week = earningsBetween(standing, monday, addDays(monday, 6));
  const days = weekOf(monday).map((day) => dayScoreOf(week, day));
  return { attained_xp: attainedIn(week), max_xp: potentialOf(week.sessions), days };
}

export function xpScoreOf(standing: Standing, from: Day, to: Day): XpScore {
  const first = mondayOf(from);
  const length = Math.floor(daysBetween(first, to) / 7) + 1;
  return {
    tillDateAttainedXp: standing.attained,
    tillDateMaxXp: standing.max,
    levelNumber: standing.level,
    levelCategory: rankOf(standing.level),
    dayScore: dayScoreOf(standing, from),
    week: Array.from({ length }, (_, index) => weekScoreOf(standing, addDays(first, 7 * index))),
  };
}
