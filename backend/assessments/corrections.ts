import { type Athlete, athleteOf } from '../account/members.ts';
import { wallTime } from '../kit/clock.ts';
import type { Store } from '../kit/store.ts';
import { DISCIPLINES, type Fitness, fitnessOf } from '../prescriptions/zones.ts';
import { filesOf } from '../schedule/completion.ts';
import { linkFiles } from '../schedule/linking.ts';
import { type Session, sessions } from '../schedule/sessions.ts';
import { assessedBy } from './assessed.ts';
import { assessments, confirmedEntriesOf, type Entry } from './entries.ts';

const THRESHOLDS = ['speed', 'watts', 'heartRate'] as const;

/** The value of a threshold that an entry gave to sessions of this type, and the value that replaces it. */
interface Correction {
  type: Session['type'];
  name: (typeof THRESHOLDS)[number];
  was?: number;
  is?: number;
  /** The times between which sessions have the value from this entry, and not from another one with the same value. */
  from: string;
  until: string;
}

/** Limited because reading the file of a long ride again takes some 20 ms. Older sessions stay as they are. */
const MOST_SCORED_ANEW = 200;

/** Returns what has changed for the sessions that were completed under `former`, which was corrected or deleted. */
function correctionsOf(store: Store, athlete: Athlete, former: Entry): Correction[] {
  const timeOf = assessments.order!;
  const time = timeOf(former);
  const entries = confirmedEntriesOf(store, athlete.id, former.result.sport);
  const others = entries.filter(({ id }) => id !== former.id);
  const othersUntil = (last: string) => others.filter((entry) => timeOf(entry) <= last);
  // Leave out later tests, but not an entry that was added for the same day in place of a deleted one.
  const remaining = entries.filter(({ id, day }) => id === former.id || day <= former.day);

  return [...DISCIPLINES, 'race' as const].flatMap((type) => {
    const fitnessBy = (some: Entry[]) => fitnessOf(assessedBy(athlete, some), type);
    const [before, after] = [fitnessBy([former, ...othersUntil(time)]), fitnessBy(remaining)];
    return THRESHOLDS.filter((name) => before[name] && before[name] !== after[name]).map((name) => {
      const was = before[name];
      // The first is for the time without any entry.
      const alike = ['', ...others.map(timeOf)].filter((each) => fitnessBy(othersUntil(each))[name] === was).sort();
      const from = alike.some((each) => each < time) ? time : '';
      return { type, name, was, is: after[name], from, until: alike.find((each) => each > time) ?? '9999' };
    });
  });
}

/** Returns the session's thresholds with those corrections that concern it, or undefined if none does. */
function correctedFitness({ type, day, startMinute, completion }: Session, all: Correction[]): Fitness | undefined {
  const { fitness } = completion ?? {};
  if (!fitness) return undefined;
  const time = wallTime(day, startMinute);
  const own = all
    .filter((each) => each.type === type && each.was === fitness[each.name] && each.from <= time && time < each.until)
    // A threshold heart rate that was added later always follows the present one.
    .filter(({ name }) => name !== 'heartRate' || !fitness.isLaterHeartRate);
  return own.length > 0 ? { ...fitness, ...Object.fromEntries(own.map(({ name, is }) => [name, is])) } : undefined;
}

/** Stores the session with other thresholds and, if it was recorded, with the scores that follow from them. */
function scoreAnew(store: Store, session: Session, fitness: Fitness): void {
  const completion = { ...session.completion!, fitness };
  if (!completion.recorded) return void store.put(sessions, { ...session, completion });

  const { beforeFiles, ...scored } = linkFiles(store, { ...session, completion }, filesOf(store, session));
  const byHand = beforeFiles?.completion;
  const { creditedScore = completion.score } = completion;
  const isCredited = creditedScore === scored.completion!.score;
  store.put(sessions, {
    ...scored,
    beforeFiles: byHand ? { ...beforeFiles, completion: { ...byHand, fitness } } : beforeFiles,
    completion: { ...scored.completion!, creditedScore: isCredited ? undefined : creditedScore },
  });
}

/**
 * Scores those sessions anew that were completed under an entry which has since been corrected or deleted. They get the
 * thresholds that the athlete would have had without the mistake. All other sessions keep theirs, and the athlete keeps
 * the points.
 */
export function followCorrection(store: Store, former: Entry): void {
  const athlete = athleteOf(store, former.athleteId);
  if (former.isWaiting || !athlete.thresholds) return;
  const corrections = correctionsOf(store, athlete, former);
  if (corrections.length === 0) return;
  const affected = store.ownedBy(sessions, athlete.id).flatMap((session) => {
    const fitness = correctedFitness(session, corrections);
    return fitness ? [{ session, fitness }] : [];
  });
  for (const { session, fitness } of affected.slice(-MOST_SCORED_ANEW)) scoreAnew(store, session, fitness);
}
