import { type Day, daysBetween, readDay } from '#core/time/days';
import { type Athlete, athletes } from '../account/members.ts';
import type { Store } from '../kit/store.ts';

const [HALF_A_YEAR, A_YEAR] = [183, 366];

/**
 * A filter for leaderboards. Two members of the same gender share a leaderboard if `areAlike` accepts the days that
 * `dayOf` returns for them, such as their dates of birth.
 */
export interface Likeness {
  dayOf: (athlete: Athlete) => Day | null | undefined;
  areAlike: (one: Day, other: Day) => boolean;
}

const birthOf = ({ profile }: Athlete) => readDay(profile.dob);
const within = (days: number) => (one: Day, other: Day) => Math.abs(daysBetween(one, other)) <= days;

function firstStartOf({ profile }: Athlete): Day | undefined {
  const starts = [profile.swimStartDate, profile.bikeStartDate, profile.runStartDate];
  return starts.flatMap((start) => readDay(start) ?? []).sort()[0];
}

export const BORN_TOGETHER: Likeness = { dayOf: birthOf, areAlike: within(HALF_A_YEAR) };
export const STARTED_TOGETHER: Likeness = { dayOf: firstStartOf, areAlike: within(A_YEAR) };

/**
 * Compares members by age group, each of which spans five years. As in races, the age at the end of the year counts.
 */
export function sameAgeGroup(today: Day): Likeness {
  const groupOf = (birth: Day) => Math.floor((parseInt(today) - parseInt(birth)) / 5);
  return { dayOf: birthOf, areAlike: (one, other) => groupOf(one) === groupOf(other) };
}

/**
 * Returns the athletes for a member's leaderboard: all who have thresholds or, if `likeness` is given, only those who
 * are like the member.
 */
export function peersOf(store: Store, member: Athlete, likeness?: Likeness): Athlete[] {
  function isPeer(other: Athlete): boolean {
    if (!likeness || other.id === member.id) return true;
    const [own, theirs] = [likeness.dayOf(member), likeness.dayOf(other)];
    return member.profile.gender === other.profile.gender && !!own && !!theirs && likeness.areAlike(own, theirs);
  }
  return store.all(athletes).filter((other) => other.thresholds && isPeer(other));
}
