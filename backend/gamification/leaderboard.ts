import { type Day, daysBetween, readDay } from '#core/time/days';
import type { XpLeaderboardFilter, XpLeaderboardSet } from '#gamification/xp.records';
import { type Athlete, athleteOf, athletes } from '../account/members.ts';
import type { Context } from '../kit/context.ts';
import { attainedIn, earningsBetween, standingOf } from './standing.ts';

const HALF_A_YEAR = 183;

function isPeer(member: Athlete, other: Athlete, filter: XpLeaderboardFilter, today: Day): boolean {
  if (!filter) return true;
  const [born, otherBorn] = [readDay(member.profile.dob), readDay(other.profile.dob)];
  if (!born || !otherBorn || member.profile.gender !== other.profile.gender) return false;
  if (filter === 'likeMe') return Math.abs(daysBetween(born, otherBorn)) <= HALF_A_YEAR;
  // As at a race: five-year groups, by the age at the end of the year.
  const groupOf = (day: Day) => Math.floor((parseInt(today) - parseInt(day)) / 5);
  return groupOf(born) === groupOf(otherBorn);
}

/** A season is the calendar year. Equal points share a rank. */
export function leaderboardOf(
  context: Context,
  memberId: number,
  filter: XpLeaderboardFilter,
  season: boolean,
): XpLeaderboardSet {
  const today = context.today();
  const year = today.slice(0, 4);
  const member = athleteOf(context.store, memberId);

  function entryOf({ id, profile }: Athlete) {
    const standing = standingOf(context, id);
    const points = season ? attainedIn(earningsBetween(standing, `${year}-01-01`, `${year}-12-31`)) : standing.attained;
    return { memberId: id, name: `${profile.firstName} ${profile.lastName}`, points };
  }

  const entries = context.store
    .all(athletes)
    .filter((other) => other.id === memberId || (other.thresholds && isPeer(member, other, filter, today)))
    .map(entryOf)
    .sort((a, b) => b.points - a.points);
  const leaderboard = entries.map((entry) => {
    const ahead = entries.findIndex(({ points }) => points === entry.points);
    return { ...entry, rank: ahead + 1, percentile: Math.round(100 * (1 - ahead / entries.length)) };
  });
  return { member: leaderboard.find((line) => line.memberId === memberId)!, leaderboard };
}
