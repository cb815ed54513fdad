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

/** The value of a threshold that sessions of this type had, and the value that replaces it. */
interface Change {
  type: Session['type'];
  name: (typeof THRESHOLDS)[number];
  was?: number;
  is?: number;
}

/** A change for the sessions that were completed under an entry. */
interface Correction extends Change {
  /** The times between which sessions have the value from this entry, and not from another one with the same value. */
  from: string;
  until: string;
}

/** Limited because reading the file of a long ride again takes some 20 ms. Older sessions stay as they are. */
const MOST_SCORED_ANEW = 200;

/** Whether two thresholds are the same. Allow for what forms round when an entry is saved without a real change. */
const isSame = (one?: number, other?: number): boolean =>
  one === other || (!!one && !!other && Math.abs(one - other) < one / 1000);

const fitnessBy = (athlete: Athlete, entries: Entry[], type: Session['type']): Fitness =>
  fitnessOf(assessedBy(athlete, entries), type);

function changesBetween(athlete: Athlete, before: Entry[], after: Entry[]): Change[] {
  return [...DISCIPLINES, 'race' as const].flatMap((type) => {
    const [was, is] = [fitnessBy(athlete, before, type), fitnessBy(athlete, after, type)];
    const changed = THRESHOLDS.filter((name) => !isSame(was[name], is[name]));
    return changed.map((name) => ({ type, name, was: was[name], is: is[name] }));
  });
}

/** Returns what has changed for the sessions that were completed under `former`, which was corrected or deleted. */
function correctionsOf(store: Store, athlete: Athlete, former: Entry): Correction[] {
  const timeOf = assessments.order!;
  const time = timeOf(former);
  const entries = confirmedEntriesOf(store, athlete.id, former.result.sport);
  const others = entries.filter(({ id }) => id !== former.id);
  const othersUntil = (last: string) => others.filter((entry) => timeOf(entry) <= last);
  // Leave out later tests, but not an entry that was added for the same day in place of a deleted one.
  const remaining = entries.filter(({ id, day }) => id === former.id || day <= former.day);

  const changes = changesBetween(athlete, [former, ...othersUntil(time)], remaining).filter(({ was }) => was);
  return changes.map((change) => {
    const { type, name, was } = change;
    // The first is for the time without any entry.
    const alike = ['', ...others.map(timeOf)]
      .filter((each) => isSame(fitnessBy(athlete, othersUntil(each), type)[name], was))
      .sort();
    const from = alike.some((each) => each < time) ? time : '';
    return { ...change, from, until: alike.find((each) => each > time) ?? '9999' };
  });
}

/** Returns what `added` changes for the sessions whose entry was deleted, if it takes that entry's place. */
function replacementsBy(store: Store, athlete: Athlete, added: Entry): Correction[] {
  const known = confirmedEntriesOf(store, athlete.id, added.result.sport).filter(({ day }) => day <= added.day);
  const former = known.filter(({ id }) => id !== added.id);
  return changesBetween(athlete, former, known).map((each) => ({ ...each, from: added.day, until: '9999' }));
}

/** Returns the session's thresholds with those corrections that concern it, or undefined if none does. */
function correctedFitness({ type, day, startMinute, completion }: Session, all: Correction[]): Fitness | undefined {
  const { fitness } = completion ?? {};
  if (!fitness) return undefined;
  const time = wallTime(day, startMinute);
  const own = all
    .filter(
      (each) => each.type === type && isSame(each.was, fitness[each.name]) && each.from <= time && time < each.until,
    )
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

/** Scores those of the sessions anew that the corrections concern, and stores `mark` with their thresholds. */
function correct(store: Store, some: Session[], corrections: Correction[], mark: Partial<Fitness>): void {
  const affected = some.flatMap((session) => {
    const fitness = correctedFitness(session, corrections);
    return fitness ? [{ session, fitness: { ...fitness, ...mark } }] : [];
  });
  for (const { session, fitness } of affected.slice(-MOST_SCORED_ANEW)) scoreAnew(store, session, fitness);
}

/**
 * Scores those sessions anew that were completed under an entry which has since been corrected or deleted. They get the
 * thresholds that the athlete would have had without the mistake. All other sessions keep theirs, and the athlete keeps
 * the points.
 */
export function followCorrection(store: Store, former: Entry): void {
  const athlete = athleteOf(store, former.athleteId);
  if (!athlete.thresholds) return;
  const mark: Partial<Fitness> = store.get(assessments, former.id) ? {} : { isOrphaned: true };
  correct(store, store.ownedBy(sessions, athlete.id), correctionsOf(store, athlete, former), mark);
}

/**
 * Scores sessions anew whose entry was deleted, if `added` takes its place. So an entry can also be corrected by
 * deleting it and adding it again. All other sessions keep the thresholds of their time.
 */
export function followAddition(store: Store, added: Entry): void {
  const athlete = athleteOf(store, added.athleteId);
  const orphaned = store.ownedBy(sessions, athlete.id).filter(({ completion }) => completion?.fitness.isOrphaned);
  if (orphaned.length > 0) correct(store, orphaned, replacementsBy(store, athlete, added), { isOrphaned: undefined });
}
