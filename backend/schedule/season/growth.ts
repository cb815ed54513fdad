import { addDays, type Day } from '#core/time/days';
import type { Athlete } from '../../account/members.ts';
import type { Store } from '../../kit/store.ts';
import { stackById } from '../../prescriptions/stacks.ts';
import { type Sport, SPORTS } from '../../prescriptions/zones.ts';
import { sessions } from '../sessions.ts';
import { addWeeks } from './phases.ts';

export const LONG_STACKS: Record<Sport, string> = { swim: 'S.Endurance', bike: 'B.Long', run: 'R.Long' };

const WEEKS_BACK = 4;
const GROWTH = 1.15;

/**
 * The seconds that a session of the week may take: some more than the longest of the last weeks, or than the one that a
 * new member has named.
 */
export function longestIn(store: Store, athlete: Athlete, monday: Day): Map<string, number> {
  const recent = store.between(sessions, athlete.id, addWeeks(monday, -WEEKS_BACK), addDays(monday, -1));
  return new Map(
    SPORTS.map((sport) => {
      const usual = athlete.longestSeconds?.[sport] ?? 60 * stackById(LONG_STACKS[sport])!.minutes[0];
      const known = recent.map(({ type, plannedSeconds }) => (type === sport ? plannedSeconds : 0));
      return [sport, 300 * Math.round((GROWTH * Math.max(usual, ...known)) / 300)];
    }),
  );
}
