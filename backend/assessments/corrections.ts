import { isDeepStrictEqual } from 'node:util';
import { type Athlete, athleteOf } from '../account/members.ts';
import type { Store } from '../kit/store.ts';
import { assessedSportOf, type Fitness, fitnessOf, SPORTS } from '../prescriptions/zones.ts';
import { filesOf } from '../schedule/completion.ts';
import { linkFiles } from '../schedule/linking.ts';
import { type Session, sessions } from '../schedule/sessions.ts';
import { assessedBy } from './assessed.ts';
import { confirmedEntriesOf, type Entry, timeOf } from './entries.ts';

const THRESHOLDS = ['speed', 'watts', 'heartRate'] as const;

/** Limited because reading the file of a long ride again takes some 20 ms. Older sessions keep their thresholds. */
const MOST_SCORED_ANEW = 200;

/** Whether two thresholds are the same. Allow for what forms round when an entry is saved without a real change. */
const isSame = (one: number, other = 0): boolean => Math.abs(one - other) < one / 1000;

/** Returns a session's thresholds with those of an entry, or the same object if none of them differs. */
function fitnessBy(athlete: Athlete, entry: Entry, { type, completion }: Session): Fitness {
  const { fitness } = completion!;
  const own = fitnessOf(assessedBy(athlete, [entry]), type);
  // If the heart rate was unknown at the time, `followHeartRate` adds it.
  if (!entry.heartRate || !fitness.heartRate || fitness.isLaterHeartRate) delete own.heartRate;
  const changed = THRESHOLDS.filter((name) => own[name] && !isSame(own[name], fitness[name]));
  return changed.length > 0 ? { ...fitness, ...Object.fromEntries(changed.map((name) => [name, own[name]])) } : fitness;
}

/**
 * Finds the entries by which older sessions were judged, as these don't remember them. An entry is recognized by its
 * thresholds, so call this before any of them changes.
 */
export function rememberEntries(store: Store, athleteId: number): void {
  const athlete = athleteOf(store, athleteId);
  const entries = SPORTS.flatMap((sport) => confirmedEntriesOf(store, athleteId, sport));
  for (const session of store.ownedBy(sessions, athleteId)) {
    const { type, day, completion } = session;
    if (!completion || completion.fitness.assessedAt !== undefined || completion.fitness.isOrphaned) continue;
    const entry = entries
      .filter(({ result }) => result.sport === assessedSportOf(type))
      .find((each) => each.day <= day && fitnessBy(athlete, each, session) === completion.fitness);
    const fitness = { ...completion.fitness, assessedAt: entry ? timeOf(entry) : '' };
    store.put(sessions, { ...session, completion: { ...completion, fitness } });
  }
}

/** Stores a session with the scores that follow from its thresholds. The athlete keeps the points. */
function scoreAnew(store: Store, session: Session): void {
  const { recorded, score, creditedScore = score } = session.completion!;
  if (!recorded) return void store.put(sessions, session);
  const scored = linkFiles(store, session, filesOf(store, session));
  const isCredited = scored.completion!.score === creditedScore;
  const completion = { ...scored.completion!, creditedScore: isCredited ? undefined : creditedScore };
  store.put(sessions, { ...scored, completion });
}

const completedUnder = (store: Store, { athleteId, result }: Entry): Session[] =>
  store
    .ownedBy(sessions, athleteId)
    .filter(({ type, completion }) => completion && assessedSportOf(type) === result.sport);

/** Gives sessions the thresholds of an entry. From then on, they remember `assessedAt`. */
function judgeBy(store: Store, entry: Entry, some: Session[], assessedAt = timeOf(entry)): void {
  const athlete = athleteOf(store, entry.athleteId);
  for (const [index, session] of some.entries()) {
    const completion = session.completion!;
    const isOld = index < some.length - MOST_SCORED_ANEW;
    const fitness = isOld ? completion.fitness : fitnessBy(athlete, entry, session);
    const judged = { ...session, completion: { ...completion, fitness: { ...fitness, assessedAt } } };
    if (fitness === completion.fitness) store.put(sessions, judged);
    else scoreAnew(store, judged);
  }
}

/**
 * Follows a new or corrected entry, for the sessions that were judged by it or by a deleted one of that day. An entry
 * that moves to a later day may be a new test, so sessions before that day stay as they are.
 */
export function followSaved(store: Store, entry: Entry, former?: Entry): void {
  // A correction of the athlete's weight changes entries, but no session. Saving such an entry unchanged doesn't either.
  const basisOf = ({ normalised, heartRate, day, startMinute }: Entry) => [normalised, heartRate, day, startMinute];
  if (former && isDeepStrictEqual(basisOf(former), basisOf(entry))) return;

  const others = confirmedEntriesOf(store, entry.athleteId, entry.result.sport).filter(({ id }) => id !== entry.id);
  const isConcerned = ({ day, completion }: Session) => {
    const { assessedAt } = completion!.fitness;
    if (former && assessedAt === timeOf(former)) return entry.day <= former.day || entry.day <= day;
    if (former?.day === entry.day) return false;
    if (assessedAt !== undefined)
      return assessedAt.startsWith(entry.day) && !others.some((each) => timeOf(each) === assessedAt);
    // Older records don't remember the day of a deleted entry.
    return entry.day <= day && !others.some((each) => entry.day < each.day && each.day <= day);
  };
  judgeBy(store, entry, completedUnder(store, entry).filter(isConcerned));
}

/**
 * Follows the deletion of an entry: if it was the newest, its sessions get the thresholds of the one before it. They
 * still remember the deleted one, so that adding it again corrects them.
 */
export function followRemoved(store: Store, entry: Entry): void {
  const [newest] = confirmedEntriesOf(store, entry.athleteId, entry.result.sport);
  if (!newest || timeOf(newest) > timeOf(entry)) return;
  const own = completedUnder(store, entry).filter(({ completion }) => completion!.fitness.assessedAt === timeOf(entry));
  judgeBy(store, newest, own, timeOf(entry));
}
