import { addDays, type Day, daysBetween, mondayOf, weekOf } from '#core/time/days';
import type { XpDayScore, XpScore, XpWeekScore } from '#gamification/xp.records';
import type { Context } from '../kit/context.ts';
import { sum } from '../kit/sum.ts';
import type { Store, View } from '../kit/store.ts';
import { inOrder, type Session, sessions } from '../schedule/sessions.ts';
import { ledgerOf } from './ledgers.ts';
import { levelOf, rankOf } from './levels.ts';
import { type Bonus, bonusesOf, earnsXp, pointsOf, type SessionPoints } from './points.ts';

export interface Earnings {
  sessions: SessionPoints[];
  bonuses: Bonus[];
}

export interface Standing extends Earnings {
  attained: number;
  /** The most points that could have been earned up to today, without bonuses. */
  max: number;
  level: number;
}

/**
 * What each athlete has earned. Kept in memory, as the leaderboards compare everybody. Calculated again only for
 * athletes whose sessions have changed.
 */
const earnings: View<Session, Earnings & { attained: number }> = {
  table: sessions,
  make(rows) {
    const earning = inOrder(rows).filter(earnsXp).map(pointsOf);
    const earned = { sessions: earning, bonuses: bonusesOf(earning) };
    return { ...earned, attained: attainedIn(earned) };
  },
};

export const earningsOf = (store: Store, athleteId: number): Earnings => store.view(earnings, athleteId);

export const attainedBy = (store: Store, athleteId: number): number =>
  ledgerOf(store, athleteId).carried.attained + store.view(earnings, athleteId).attained;

export function standingOf({ store, today }: Context, athleteId: number): Standing {
  const { carried } = ledgerOf(store, athleteId);
  const { sessions, bonuses } = earningsOf(store, athleteId);
  const attained = attainedBy(store, athleteId);
  const lastDay = today(athleteId);
  const due = sessions.filter(({ date, score }) => date <= lastDay || score !== undefined);
  return { sessions, bonuses, attained, max: carried.max + potentialOf(due), level: levelOf(attained) };
}

/** Returns what was earned from `from` to `to`, both included. */
export function earningsBetween({ sessions, bonuses }: Earnings, from: Day, to: Day): Earnings {
  const inside = (day: Day) => day >= from && day <= to;
  return { sessions: sessions.filter(({ date }) => inside(date)), bonuses: bonuses.filter(({ day }) => inside(day)) };
}

export function attainedIn({ sessions, bonuses }: Earnings): number {
  return sum(sessions.map(({ attainedXp }) => attainedXp)) + sum(bonuses.map(({ points }) => points));
}

const potentialOf = (sessions: SessionPoints[]) => sum(sessions.map(({ maxXp }) => maxXp));

function dayScoreOf({ sessions }: Earnings, day: Day): XpDayScore {
  return {
    sessionXp: sessions.filter(({ date }) => date === day).map(({ score, creditedScore, stackId, ...sent }) => sent),
  };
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
