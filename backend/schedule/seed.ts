import { addDays, type Day, daysBetween, mondayOf } from '#core/time/days';
import { startAt } from '../account/clock.ts';
import { type Athlete, athleteOf } from '../account/members.ts';
import { MARTA } from '../account/people.ts';
import type { Context } from '../kit/context.ts';
import { randomFor } from '../kit/random.ts';
import type { Store } from '../kit/store.ts';
import { recipeFor, sourceOf } from '../prescriptions/prescribe.ts';
import { isSport } from '../prescriptions/zones.ts';
import { type DataFile, dataFiles } from '../recordings/data-files.ts';
import { type Simulation, simulateSensors } from '../recordings/simulate.ts';
import { seasons } from './season/seasons.ts';
import { completeByFiles, completeByHand } from './completion.ts';
import { linkFiles, sessionFromFile } from './linking.ts';
import { fitnessIn, fromRecipe, newSession, type Session, sessions, sessionsBetween, weatherOf } from './sessions.ts';

/**
 * In minutes after midnight. On the day on which the store is seeded, only sessions before this time are completed, so
 * that the day's main session is still to come.
 */
const EARLY_MORNING = 8 * 60;
const SHARE_MISSED = 0.07;
const SHARE_BY_HAND = 0.06;
const SHARE_BY_HAND_WITHOUT_DEVICE = 0.7;
const SHARE_CUT_SHORT = 0.12;

/** Seeds what the athletes have done in their season until now. */
export function seedTraining(context: Context): void {
  const { store } = context;
  fillDay(store, athleteOf(store, MARTA.id), context.today(MARTA.id));
  for (const { athleteId, start } of store.all(seasons)) {
    const athlete = athleteOf(store, athleteId);
    const today = context.today(athleteId);
    const doneToday = sessionsBetween(store, athleteId, today, today)
      .slice(0, -1)
      .filter((session) => session.startMinute < EARLY_MORNING && isOver(context, session));
    for (const session of [...sessionsBetween(store, athleteId, start, addDays(today, -1)), ...doneToday]) {
      if (session.type !== 'race') store.put(sessions, lived(store, athlete, session, daysBetween(session.day, today)));
    }
    if (athlete.connections.length > 0) addStrayFiles(context, athlete);
  }
}

/** Whether the session has ended, with 5 minutes to spare for a stop on the way and the upload of its file. */
function isOver({ today, minuteOfDay }: Context, session: Session): boolean {
  const { athleteId, day, startMinute, plannedSeconds } = session;
  if (day !== today(athleteId)) return day < today(athleteId);
  return startMinute + plannedSeconds / 60 + 5 < minuteOfDay(athleteId);
}

function extraSession(store: Store, athlete: Athlete, day: Day, hour: number, stackId: string, minutes: number) {
  const prescribed = fromRecipe(recipeFor(athlete, stackId, 3, { seconds: minutes * 60 }));
  const type = sourceOf(stackId).discipline;
  return newSession(store, {
    athleteId: athlete.id,
    day,
    startMinute: hour * 60,
    type,
    origin: 'coach',
    ...prescribed,
  });
}

/**
 * Adds a ride unless a swim, ride or run is still to come, so that the first day that anybody sees has a session ahead.
 */
function fillDay(store: Store, athlete: Athlete, day: Day): void {
  const isToCome = ({ type, startMinute }: Session) => isSport(type) && startMinute >= EARLY_MORNING;
  if (sessionsBetween(store, athlete.id, day, day).some(isToCome)) return;
  store.put(sessions, extraSession(store, athlete, day, 17, 'B.Easy', 50));
}

function lived(store: Store, athlete: Athlete, session: Session, daysAgo: number): Session {
  const random = randomFor(`${athlete.id} ${daysAgo} ${session.title}`);
  const luck = daysAgo <= 7 ? 0.5 + random() / 2 : random();
  const isSecondLastWeek = session.slot?.week === mondayOf(addDays(session.day, daysAgo - 14));
  const heartRateOnly = isSecondLastWeek && session.slot?.name === 'bike easy';
  const isThirdLastWeek = session.slot?.week === mondayOf(addDays(session.day, daysAgo - 21));
  if (athlete.id === MARTA.id && isThirdLastWeek && session.slot?.name === 'run easy') {
    return recordedInTwo(store, athlete, session);
  }
  if (luck < SHARE_MISSED && !heartRateOnly) return session;

  const shareByHand = athlete.connections.length > 0 ? SHARE_BY_HAND : SHARE_BY_HAND_WITHOUT_DEVICE;
  if (!isSport(session.type) || (luck < SHARE_MISSED + shareByHand && !heartRateOnly)) {
    const seconds = session.plannedSeconds - 300 * Math.floor(random() * 2);
    return completeByHand(athlete, session, seconds, { warmUp: 1, mainSet: random() < 0.8 ? 3 : 4 });
  }

  const started = { ...session, startMinute: session.startMinute + (daysAgo ? Math.floor(random() * 15) : 0) };
  const { file, recording } = record(store, athlete, started, {
    effort: 0.96 + random() * 0.065,
    share: daysAgo > 7 && random() < SHARE_CUT_SHORT ? 0.6 + random() * 0.25 : 1,
    heartRateOnly,
  });
  store.put(dataFiles, { ...file, sessionId: session.id });
  const { day, startMinute, indoor } = session;
  return { ...completeByFiles(athlete, started, [file.id], [recording]), beforeFiles: { day, startMinute, indoor } };
}

/** Completes a session with two files, as if the watch had been stopped on the way and started again after a break. */
function recordedInTwo(store: Store, athlete: Athlete, session: Session): Session {
  const first = record(store, athlete, session, { effort: 1, share: 0.6 });
  const startMinute = session.startMinute + Math.ceil(first.file.seconds / 60) + 10;
  // Another title gives the simulation another route.
  const second = record(store, athlete, { ...session, startMinute, title: 'Way back' }, { effort: 1.02, share: 0.4 });
  const ids = [first, second].map(({ file }) => store.put(dataFiles, { ...file, sessionId: session.id }).id);
  return completeByFiles(athlete, session, ids, [first.recording, second.recording]);
}

type Manner = Pick<Simulation, 'effort' | 'share' | 'heartRateOnly'>;

function record(store: Store, athlete: Athlete, session: Session, manner: Manner) {
  const { day, startMinute, title, indoor } = session;
  const { latitude = 0, longitude = 0 } = athlete.home ?? {};
  const { celsius, elevationMeters } = weatherOf(athlete, session);
  const simulation: Simulation = {
    ...manner,
    seed: `${athlete.id} ${day} ${title}`,
    ...startAt(store, athlete.id, day, startMinute),
    recipe: session.recipe!,
    fitness: fitnessIn(athlete, session),
    outdoors: indoor ? undefined : { latitude, longitude, elevationMeters, celsius },
  };
  const recording = simulateSensors(simulation);
  const file: DataFile = {
    id: store.nextId('data-files'),
    athleteId: athlete.id,
    day,
    startMinute,
    discipline: recording.discipline,
    seconds: recording.seconds.length - 1,
    kind: 'fit',
    simulation,
  };
  return { file, recording };
}

/** Adds files without a planned session: rides to work and a jog. The oldest has become a session automatically. */
function addStrayFiles(context: Context, athlete: Athlete): void {
  const { store, today } = context;
  function stray(day: Day, hour: number, stackId: string, minutes: number): DataFile {
    const session = extraSession(store, athlete, day, hour, stackId, minutes);
    if (!isOver(context, session)) return stray(addDays(day, -7), hour, stackId, minutes);
    return store.put(dataFiles, record(store, athlete, session, { effort: 1, share: 1 }).file);
  }

  const monday = mondayOf(today(athlete.id));
  stray(monday, 7.75, 'B.Recovery', 35);
  stray(addDays(monday, 1), 8.5, 'R.Recovery', 15);
  const oldest = stray(addDays(monday, -21), 7.75, 'B.Recovery', 35);
  linkFiles(store, { ...sessionFromFile(store, oldest), awaitsReview: true }, [oldest]);
}
