import { addDays, type Day } from '#core/time/days';
import type { Athlete } from '../../account/members.ts';
import type { Store } from '../../kit/store.ts';
import { stackById } from '../../prescriptions/stacks.ts';
import { type Sport, SPORTS } from '../../prescriptions/zones.ts';
import { type Session, sessions } from '../sessions.ts';
import { addWeeks } from './phases.ts';
import type { Season } from './seasons.ts';

export const LONG_STACKS: Record<Sport, string> = { swim: 'S.Endurance', bike: 'B.Long', run: 'R.Long' };

const WEEKS_BACK = 4;
const GROWTH = 1.15;

/**
 * The seconds that a session of the week may take: some more than the longest of the last weeks. What lies before the
 * present day counts by what was done, the rest as it is planned. The first weeks go by what a new member has named.
 */
export function longestIn(store: Store, athlete: Athlete, season: Season, monday: Day, present: Day) {
  const firstDay = addWeeks(monday, -WEEKS_BACK);
  const recent = store.between(sessions, athlete.id, firstDay, addDays(monday, -1));
  const lengthOf = ({ day, completion, plannedSeconds }: Session) =>
    completion?.seconds ?? (day < present ? 0 : plannedSeconds);
  return new Map<string, number>(
    SPORTS.map((sport) => {
      const shortest = 60 * stackById(LONG_STACKS[sport])!.minutes[0];
      const named = athlete.longestSeconds?.[sport] ?? shortest;
      const known = recent.filter(({ type }) => type === sport).map(lengthOf);
      const longest = Math.max(firstDay < season.start ? named : Math.min(named, shortest), ...known);
      return [sport, 300 * Math.round((GROWTH * longest) / 300)];
    }),
  );
}
