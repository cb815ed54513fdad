import { addDays, addMonths, type Day, mondayOf } from '#core/time/days';
import type { XpLeaderboardFilter, XpLeaderboardSet } from '#gamification/xp.records';
import { type Athlete, athleteOf } from '../account/members.ts';
import type { Context } from '../kit/context.ts';
import { peersOf, sameAgeGroup, STARTED_TOGETHER } from './peers.ts';
import { firstLines, ranked } from './ranking.ts';
import { attainedBy, attainedIn, earningsBetween, earningsOf } from './standing.ts';
import { nameOnBoards } from './user-names.ts';

/**
 * Returns the leaderboards' season that contains a day. It lasts from a quarter's first Monday to the day before the
 * next quarter's first Monday.
 */
export function seasonOf(day: Day): [first: Day, last: Day] {
  // A week belongs to the quarter of its Monday.
  const monday = mondayOf(day);
  const quarter = addMonths(`${monday.slice(0, 7)}-01`, -((Number(monday.slice(5, 7)) - 1) % 3));
  const firstMondayOf = (first: Day) => mondayOf(addDays(first, 6));
  return [firstMondayOf(quarter), addDays(firstMondayOf(addMonths(quarter, 3)), -1)];
}

/** Returns the rankings of the season and of all time together, so that everybody's points are read only once. */
export function rankingsOf(context: Context, member: Athlete, filter: XpLeaderboardFilter = '') {
  const { store } = context;
  const today = context.today(member.id);
  const likeness = { '': undefined, ageGroup: sameAgeGroup(today), likeMe: STARTED_TOGETHER }[filter];
  const season = seasonOf(today);
  const entrants = peersOf(store, member, likeness).map((athlete) => {
    const inSeason = earningsBetween(earningsOf(store, athlete.id), ...season);
    const earned = { season: attainedIn(inSeason), allTime: attainedBy(store, athlete.id) };
    return { memberId: athlete.id, name: nameOnBoards(store, athlete), earned };
  });

  function rankingOf(period: 'season' | 'allTime') {
    const entries = entrants.map(({ earned, ...entrant }) => ({ ...entrant, points: earned[period] }));
    const lines = ranked(entries, ({ points }) => points);
    return { lines, own: lines.find(({ memberId }) => memberId === member.id) };
  }
  return { season: rankingOf('season'), allTime: rankingOf('allTime') };
}

export function leaderboardOf(
  context: Context,
  memberId: number,
  filter: XpLeaderboardFilter,
  isSeason: boolean,
): XpLeaderboardSet {
  const member = athleteOf(context.store, memberId);
  const { lines, own } = rankingsOf(context, member, filter)[isSeason ? 'season' : 'allTime'];
  return { member: own ?? { memberId, name: nameOnBoards(context.store, member) }, leaderboard: firstLines(lines) };
}
