import { addDays, type Day, mondayOf } from '#core/time/days';
import type { Athlete } from '../../account/members.ts';
import type { Store, View } from '../../kit/store.ts';
import { stackById } from '../../prescriptions/stacks.ts';
import type { Sport } from '../../prescriptions/zones.ts';
import { type Session, sessions } from '../sessions.ts';
import { isExhausting } from './distances.ts';
import { addWeeks, PREPARATION_WEEKS } from './phases.ts';
import { races } from './races.ts';
import type { Season } from './seasons.ts';

export const LONG_STACKS: Record<Sport, string> = { swim: 'S.Endurance', bike: 'B.Long', run: 'R.Long' };

const WEEKS_BACK = 4;
const GROWTH = 1.15;
/**
 * An athlete who completes sessions of a sport in 4 weeks out of 8 is expected to record all sessions of that sport
 * from then on.
 */
const [WEEKS_RECORDED, OF_WEEKS] = [4, 8];

/** What the athlete has trained in one discipline before a week. That week's plan builds on it. */
export interface Form {
  /** The longest session that can be planned, in seconds: somewhat longer than the longest of the last weeks. */
  most: number;
  /** The Mondays of earlier weeks without any training in the discipline. A single such week doesn't count. */
  missed: Day[];
}

export type Forms = Record<Sport | 'strength', Form>;

interface Done {
  week: Day;
  sports: string[];
}

/** An athlete's completed sessions by id. The plan needs them often, so a change updates this view in place. */
const doneSessions: View<Session, Map<number, Done>> = {
  table: sessions,
  make: (rows) => new Map(rows.filter(({ completion }) => completion).map((session) => [session.id, doneIn(session)])),
  follow(done, session) {
    if (session.completion) done.set(session.id, doneIn(session));
    else done.delete(session.id);
    return true;
  },
};

const doneIn = ({ day, type, sportSeconds }: Session): Done => ({
  week: mondayOf(day),
  sports: [type, ...Object.keys(sportSeconds ?? {})],
});

/** Returns the Mondays of the weeks with a completed session. */
const weeksOf = (done: Done[]): Day[] => [...new Set(done.map(({ week }) => week))].sort();

/**
 * Returns the Monday from which sessions that aren't completed count as missed. Before it, they count as done, since
 * many athletes never record anything.
 */
function recordedFrom(weeks: Day[]): Day {
  const fourth = weeks.find((week, index) => (weeks[index - WEEKS_RECORDED + 1] ?? '') > addWeeks(week, -OF_WEEKS));
  return fourth ? addWeeks(fourth, 1) : '9999-12-31';
}

/** Returns the Mondays of breaks of two weeks or more, as far back as the build-up to a race reaches. */
function breaksBefore(present: Day, weeks: Day[]): Day[] {
  const [from, thisWeek] = [recordedFrom(weeks), mondayOf(present)];
  const isMissed = (week: Day) => from <= week && week < thisWeek && !weeks.includes(week);
  return Array.from({ length: PREPARATION_WEEKS }, (_, index) => addWeeks(thisWeek, -index - 1)).filter(
    (week) => isMissed(week) && (isMissed(addWeeks(week, -1)) || isMissed(addWeeks(week, 1))),
  );
}

/** Returns the first of the last four weeks before `monday`, not counting those in `passedOver`. */
function countedFrom(monday: Day, passedOver: Day[]): Day {
  let [from, weeks] = [monday, 0];
  while (weeks < WEEKS_BACK) {
    from = addWeeks(from, -1);
    if (!passedOver.includes(from)) weeks++;
  }
  return from;
}

/**
 * Returns a function that returns the athlete's form before a given week. Completed sessions count with their actual
 * duration, missed ones as 0, and all others as planned. In a season's first weeks, the longest sessions that a new
 * member has named also count.
 */
export function formsOf(store: Store, athlete: Athlete, season: Season, present: Day): (monday: Day) => Forms {
  const done = [...store.view(doneSessions, athlete.id).values()];
  // The weeks of long B races and those after them, which have no long sessions. If they counted as recent weeks, two
  // such races would shorten all later long sessions.
  const weeksAroundRaces = store
    .ownedBy(races, athlete.id)
    .filter(({ priority, legs }) => priority === 'B' && isExhausting(legs))
    .flatMap(({ day }) => [mondayOf(day), addWeeks(mondayOf(day), 1)]);

  function formIn(sport: Sport): (monday: Day, recent: Session[]) => Form {
    const weeks = weeksOf(done.filter(({ sports }) => sports.includes(sport)));
    const [from, missed] = [recordedFrom(weeks), breaksBefore(present, weeks)];
    const lengthOf = ({ day, completion, plannedSeconds }: Session) =>
      completion?.seconds ?? (from <= day && day < present ? 0 : plannedSeconds);
    const shortest = 60 * stackById(LONG_STACKS[sport])!.minutes[0];
    const named = athlete.longestSeconds?.[sport] ?? shortest;
    const passedOver = weeksAroundRaces.filter((week) => !missed.includes(week));
    return (monday, recent) => {
      const start = countedFrom(monday, passedOver);
      const usual = start < season.start ? named : Math.min(named, shortest);
      const counted = recent.filter(({ type, day }) => type === sport && day >= start);
      const longest = Math.max(usual, ...counted.map(lengthOf));
      return { most: 300 * Math.round((GROWTH * longest) / 300), missed };
    };
  }

  const [swim, bike, run] = [formIn('swim'), formIn('bike'), formIn('run')];
  // For strength, only weeks without any training count as missed.
  const strength = { most: Infinity, missed: breaksBefore(present, weeksOf(done)) };
  return (monday) => {
    const earliest = countedFrom(monday, weeksAroundRaces);
    const recent = store.between(sessions, athlete.id, earliest, addDays(monday, -1));
    return { swim: swim(monday, recent), bike: bike(monday, recent), run: run(monday, recent), strength };
  };
}
