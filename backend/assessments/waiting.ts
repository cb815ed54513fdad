import { between, BOUNDS } from '#assessments/bounds';
import { athleteOf } from '../account/members.ts';
import type { Store, Table } from '../kit/store.ts';
import { nearestCity } from '../places/cities.ts';
import { SWIM_ASSESSMENT_ID } from '../prescriptions/assessments.ts';
import { legsOf } from '../recordings/file-contents.ts';
import { filesOf } from '../schedule/completion.ts';
import { type Session, sessions, weatherOf } from '../schedule/sessions.ts';
import { testIn, type TestKind } from './best-efforts.ts';
import { assessments, type Entry, type Facts } from './entries.ts';
import { plainCircumstances, recordWithoutPlanning } from './record.ts';
import { isPlausible } from './sent-result.ts';

const TESTS: Record<string, TestKind | undefined> = {
  [SWIM_ASSESSMENT_ID]: '400/200',
  BIKE_20_MIN_POWER_TEST: '20mp',
  BIKE_15_MIN_TIME_TRIAL: 'tt_15m',
  BIKE_25K_TIME_TRIAL: 'tt_25k',
  RUN_5K_TIME_TRIAL: 'tt_5k',
  RUN_10K_TIME_TRIAL: 'tt_10k',
};

/**
 * Test results that the athlete has deleted, so that they aren't offered again. Stores each result itself, as JSON, so
 * that a different result from another file of the same session is still offered.
 */
const discarded: Table<{ sessionId: number; athleteId: number; result: string }> = {
  name: 'discarded-tests',
  id: (row) => row.sessionId,
  owner: (row) => row.athleteId,
};

export const entryOfSession = (store: Store, athleteId: number, id: number): Entry | undefined =>
  store.ownedBy(assessments, athleteId).find(({ sessionId }) => sessionId === id);

function findTest(store: Store, session: Session | undefined) {
  const test = TESTS[session?.recipe?.stackId ?? ''];
  if (!session || !test) return undefined;
  return filesOf(store, session)
    .flatMap((file) => legsOf(store, file))
    .filter(({ discipline }) => discipline === session.type)
    .map((leg) => testIn(leg, test))
    .find((found) => found && isPlausible(found.result));
}

function circumstancesOf(store: Store, session: Session): Omit<Facts, 'result'> {
  const { id: sessionId, athleteId, day, startMinute, indoor, position, type, bikeId } = session;
  const athlete = athleteOf(store, athleteId);
  const city = position && nearestCity({ lat: position.latitude, lng: position.longitude });
  return {
    ...plainCircumstances(athlete, day, startMinute),
    ...(city && { place: { city: city.name, region: city.region, countryCode: city.countryCode, ...position } }),
    indoor,
    weather: weatherOf(athlete, session),
    bikeId: type === 'bike' ? bikeId : undefined,
    sessionId,
  };
}

/**
 * Looks for a test result in a session's files, and adds, updates or removes the session's unconfirmed entry
 * accordingly. Leaves a confirmed entry alone.
 */
export function followSession(store: Store, { id, athleteId }: Pick<Session, 'id' | 'athleteId'>): void {
  const former = entryOfSession(store, athleteId, id);
  if (former && !former.isWaiting) return;

  const session = store.get(sessions, id);
  const found = findTest(store, session);
  if (!session || !found || JSON.stringify(found.result) === store.get(discarded, id)?.result) {
    if (former) store.remove(assessments, former.id);
    return;
  }
  recordWithoutPlanning(store, {
    ...circumstancesOf(store, session),
    id: former?.id,
    result: found.result,
    heartRate: between(found.heartRate ?? 0, BOUNDS.heartRate) ? found.heartRate : undefined,
    isWaiting: true,
  });
}

/** Remembers the result of a deleted entry, so that it isn't offered to the athlete again. */
export function rememberDiscarded(store: Store, { sessionId, athleteId }: Entry): void {
  if (sessionId === undefined) return;
  const found = findTest(store, store.get(sessions, sessionId));
  if (found) store.put(discarded, { sessionId, athleteId, result: JSON.stringify(found.result) });
}
