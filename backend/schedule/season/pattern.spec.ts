import { expect, it } from 'vitest';
import { weekdayOf } from '#core/time/days';
import { brokenDayRule } from '#preferences/day-rules';
import type { DaySchedule, ScheduleSlot } from '#preferences/weekly-schedule.records';
import { perDiscipline, VOLUME_DISCIPLINES, VOLUME_LEVELS } from '#preferences/weekly-volume';
import { bikeToRunFactors } from '../../account/bike-to-run.ts';
import { athleteOf, updateProfile } from '../../account/members.ts';
import { DANIEL, MARTA, PRIYA, SAM } from '../../account/people.ts';
import { inboxOf } from '../../coaching/coach-notifications.ts';
import { WEEKDAYS } from '../../kit/weekdays.ts';
import { dataFiles } from '../../recordings/data-files.ts';
import { newSession, type Session, sessions, sessionsBetween } from '../sessions.ts';
import { startSchedule, TODAY } from '../testing.ts';
import { plannedSecondsOf } from '../workload.ts';
import { layPattern } from './pattern.ts';
import { RUN_OFF_THE_BIKE, type SlotKind } from './slots.ts';

const SCHEDULE = '/athletesvcs/member-schedule-preference';
const VOLUME = '/athletesvcs/member-volume-preference';
const STANDARD = perDiscipline(() => ({ preference: 'standard' }));
const training = (id: number) => `/athletesvcs/athlete/member-training-preferences/${id}`;

async function start(memberId = MARTA.id, actingCoachId?: number) {
  const backend = await startSchedule();
  const member = backend.scheduleOf(memberId, actingCoachId);
  return {
    ...backend,
    ...member,
    saveProfile: (body: object) => member.send('POST', '/athletesvcs/athlete/user/saveprofile', { body }),
    saveVolume: (changes: object) => member.send('POST', VOLUME, { ...STANDARD, ...changes }),
    read: async () => (await member.send('GET', SCHEDULE)).json<DaySchedule[]>(),
    nextWeek: () => sessionsBetween(backend.context.store, memberId, '2026-05-18', '2026-05-24'),
  };
}

function edit(week: DaySchedule[], name: string, weekday: number, changes: Partial<ScheduleSlot> = {}): DaySchedule[] {
  const isIt = ({ discipline, priority }: ScheduleSlot) => `${discipline} ${priority}` === name;
  const slot = { ...week.flatMap((day) => day.sessions).find(isIt)!, ...changes };
  return week.map((day, index) => ({
    ...day,
    sessions: [...(index === weekday ? [slot] : []), ...day.sessions.filter((each) => !isIt(each))],
  }));
}

const weekdaysIn = (week: DaySchedule[]) =>
  Object.fromEntries(
    week.flatMap(({ day, sessions }) =>
      sessions.map(({ discipline, priority }) => [`${discipline} ${priority}`, day] as const),
    ),
  );

it('lays every choice of days and volume within the rules', () => {
  const allDays = (['none', ...WEEKDAYS] as const).flatMap((dayOff) =>
    WEEKDAYS.flatMap((bikeLongSessionDay) =>
      WEEKDAYS.map((runLongSessionDay) => ({ dayOff, bikeLongSessionDay, runLongSessionDay })),
    ),
  );
  const volumes = [[0], [1], [2], [3, 2], [3, 3], [3, 5]] as const;
  const choices = [true, false].flatMap((preparesRace) =>
    allDays
      .filter((days) => !brokenDayRule(days))
      .flatMap((days) => volumes.map((volume) => ({ preparesRace, days, volume }))),
  );
  const faults = [];
  for (const {
    preparesRace,
    days,
    volume: [row, fixedLevel],
  } of choices) {
    const volume = perDiscipline((discipline) => ({
      preference: VOLUME_LEVELS[discipline][row]!.volume,
      fixedLevel,
    }));
    const others = { sports: 'sbr', hasStrength: true, k2v: false, wishes: {} } as const;
    const pattern = layPattern({ ...days, volume, preparesRace, ...others });
    const dayOf = (discipline: string, priority: number) =>
      pattern.find((slot) => slot.discipline === discipline && slot.priority === priority)?.weekday;
    const has = (kind: SlotKind) => pattern.some((slot) => slot.kind === kind);
    const training = WEEKDAYS.filter((day) => day !== days.dayOff).map(
      (day) => pattern.filter(({ weekday, discipline }) => weekday === day && discipline !== 'strength').length,
    );
    const rules = {
      count: VOLUME_DISCIPLINES.every((discipline) => {
        const { length } = pattern.filter((slot) => slot.discipline === discipline);
        const { lower, upper } = VOLUME_LEVELS[discipline][row]!.range;
        return length >= (fixedLevel ?? lower) && length <= (fixedLevel ?? upper);
      }),
      dayOff: pattern.every(({ weekday }) => weekday && weekday !== days.dayOff),
      oneADay: new Set(pattern.map(({ discipline, weekday }) => discipline + weekday)).size === pattern.length,
      long: dayOf('bike', 1) === days.bikeLongSessionDay && dayOf('run', 1) === days.runLongSessionDay,
      hard: dayOf('bike', 2) !== days.runLongSessionDay && dayOf('run', 2) !== days.bikeLongSessionDay,
      hardApart: dayOf('bike', 2) !== dayOf('run', 2),
      offTheBike: pattern.every(({ kind, weekday }) => kind !== RUN_OFF_THE_BIKE || weekday === dayOf('bike', 1)),
      spread: Math.max(...training) < 3 || Math.min(...training) > 0,
      easyRun: row > 0 || has(RUN_OFF_THE_BIKE) === preparesRace,
    };
    if (Object.values(rules).includes(false)) faults.push({ days, volume, preparesRace, rules });
  }
  expect(faults.slice(0, 3)).toEqual([]);
});

it('follows a new long ride day and day off in editor and calendar, spares a moved session, and tells the coach', async () => {
  const marta = await start();
  const legs = await marta.session('2026-05-21', 'Leg Strength');
  await marta.act('move', {
    moveType: 'session',
    fromSessionId: legs.sessionId,
    fromDate: legs.date,
    toDate: '5/19/2026',
  });

  await marta.saveProfile({ bikeLongSessionDay: 'fri', dayOff: 'tue' });

  expect(await marta.titles('2026-05-19')).toEqual(['Leg Strength']);
  expect(await marta.titles('2026-05-22')).toEqual(['Long Ride', 'Run Off the Bike']);
  const inEditor = (await marta.read()).flatMap((day, index) =>
    day.sessions.map(({ discipline }) => `${index} ${discipline}`),
  );
  const inCalendar = marta.nextWeek().map(({ day, type }) => `${weekdayOf(day)} ${type}`);
  expect(inCalendar.map((each) => each.replace('1 strength', '3 strength')).sort()).toEqual(inEditor.sort());

  await marta.saveVolume({ swim: { preference: 'high' }, run: { preference: 'fixed', fixedLevel: 2 } });
  const news = inboxOf(marta.context.store, DANIEL.id).filter(
    ({ memberId, notificationType }) => memberId === MARTA.id && notificationType === 'ATHLETE_PREFERENCE_CHANGED',
  );
  expect(news.map((each) => `${each.notificationTitle}: ${each.notificationActivityDetails}`)).toEqual([
    'Changed the day off: From Monday to Tuesday',
    'Changed the long bike day: From Saturday to Friday',
    'Changed the swim volume: From Standard to High',
    'Changed the run volume: From Standard to 2 a week',
  ]);
});

it('begins with new days next week, while a new volume changes the running one too', async () => {
  const marta = await start();
  const thisWeek = () => sessionsBetween(marta.context.store, MARTA.id, '2026-05-11', '2026-05-17');
  const before = thisWeek();
  for (const [changes, longRun] of [
    [{ runLongSessionDay: 'wed', dayOff: 'sun' }, '2026-05-20'],
    [{ runLongSessionDay: 'fri', trainingDaysPerWeek: 0 }, '2026-05-22'],
    [{ runLongSessionDay: 'sat', bikeLongSessionDay: 'fri', dayOff: 'thu' }, '2026-05-23'],
  ] as const) {
    await marta.saveProfile(changes);
    expect(thisWeek(), JSON.stringify(changes)).toEqual(before);
    expect(marta.nextWeek().find(({ title }) => title === 'Long Run')?.day).toBe(longRun);
  }

  await marta.saveVolume({ run: { preference: 'high' } });
  const placesOf = (week: Session[]) => week.map(({ day, title }) => `${day} ${title}`);
  const added = placesOf(thisWeek()).filter((place) => !placesOf(before).includes(place));
  expect([added, thisWeek().length]).toEqual([['2026-05-15 Recovery Run'], before.length + 1]);
});

it('refuses a profile with clashing days, or with strength without the perk', async () => {
  const sam = await start(SAM.id);
  expect((await sam.saveProfile({ dayOff: 'sat' })).json().body.response.msg).toBe(
    'Day Off and Long Bike cannot be on the same day.',
  );
  expect((await sam.saveProfile({ trainingDaysPerWeek: 2 })).statusCode).toBe(403);
  expect((await sam.saveProfile({ trainingDaysPerWeek: 0, emailPrefId: 0 })).statusCode).toBe(200);
  expect(athleteOf(sam.context.store, SAM.id).profile).toMatchObject({ dayOff: 'none', emailPrefId: 0 });
});

it('plans as many sessions as the volume says, also when the acting coach sets it', async () => {
  const daniel = await start(MARTA.id, DANIEL.id);
  const counts = () =>
    perDiscipline((discipline) => daniel.nextWeek().filter(({ type }) => type === discipline).length);
  expect([(await daniel.send('GET', VOLUME)).json(), counts()]).toEqual([STANDARD, { swim: 2, bike: 3, run: 4 }]);

  const changes = { swim: { preference: 'high' }, run: { preference: 'fixed', fixedLevel: 2 } };
  await daniel.saveVolume(changes);
  const refused = await daniel.saveVolume({ run: { preference: 'fixed', fixedLevel: 1 } });

  expect(refused.json().body.response).toMatchObject([{ msg: 'Please choose 2 to 5 run sessions.' }]);
  expect((await daniel.marta.send('GET', VOLUME)).json()).toEqual({ ...STANDARD, ...changes });
  expect(counts()).toEqual({ swim: 4, bike: 3, run: 2 });
});

it('gives sessions the saved day, time and environment, and keeps them when volume and long ride change', async () => {
  const marta = await start();
  const swimMoved = edit(await marta.read(), 'swim 1', 1, { startTime: '18:45:00' });
  const week = edit(swimMoved, 'bike 1', 5, { startTime: '13:00', environment: 'INDOOR' });
  await marta.send('POST', SCHEDULE, week.toReversed());

  expect((await marta.read())[1]!.sessions).toMatchObject([
    { discipline: 'swim', startTime: '18:45' },
    { discipline: 'run' },
  ]);
  expect(await marta.session('2026-05-19', 'Tempo Swim')).toMatchObject({ sessionTime: '06:45PM', indoor: 'true' });
  expect((await marta.day('2026-05-23')).sessions).toMatchObject([
    { sessionName: 'Long Ride', sessionTime: '01:00PM', indoor: 'true' },
    { sessionName: 'Run Off the Bike', indoor: 'false' },
  ]);

  await marta.saveVolume({ run: { preference: 'low' } });
  expect(await marta.titles('2026-05-19')).toEqual(['Run Intervals', 'Tempo Swim']);
  await marta.saveProfile({ bikeLongSessionDay: 'fri' });
  expect(await marta.titles('2026-05-19')).toEqual(['Run Intervals', 'Tempo Swim']);
  expect(await marta.session('2026-05-22', 'Long Ride')).toMatchObject({ sessionTime: '01:00PM', indoor: 'true' });
});

it('has every session back on its own weekday once the former day off and long days are back', async () => {
  const marta = await start();
  const save = (week: DaySchedule[]) => marta.send('POST', SCHEDULE, week);
  const plan = () => sessionsBetween(marta.context.store, MARTA.id, TODAY, '2026-08-30');
  const weekdays = async () => weekdaysIn(await marta.read());
  const usual = await weekdays();
  await marta.saveProfile({ dayOff: 'tue' });
  const usualWithoutTuesday = await weekdays();
  await save(await marta.read());
  await marta.saveProfile({ dayOff: 'mon' });
  expect(await weekdays()).toEqual(usual);
  // A schedule that was saved without a move binds no session to its day.
  await save(await marta.read());
  await marta.saveProfile({ dayOff: 'tue' });
  expect(await weekdays()).toEqual(usualWithoutTuesday);
  await marta.saveProfile({ dayOff: 'mon' });

  await save(edit(edit(await marta.read(), 'swim 1', 1), 'bike 2', 3));
  const [before, given] = [plan(), await weekdays()];

  await marta.saveProfile({ dayOff: 'tue' });
  const { 'swim 1': swim, 'run 2': run, ...others } = await weekdays();
  expect([swim, run]).not.toContain('TUESDAY');
  expect({ ...others, 'swim 1': 'TUESDAY', 'run 2': 'TUESDAY' }).toEqual(given);

  await marta.saveProfile({ dayOff: 'thu', bikeLongSessionDay: 'fri', runLongSessionDay: 'wed' });
  await save(await marta.read());
  await marta.saveProfile({ dayOff: 'mon', bikeLongSessionDay: 'sat', runLongSessionDay: 'sun' });
  expect(await weekdays()).toEqual(given);
  expect(plan()).toEqual(before);

  await marta.saveProfile({ dayOff: 'tue' });
  await save(edit(await marta.read(), 'swim 1', 3));
  await marta.saveProfile({ dayOff: 'mon' });
  expect(await weekdays()).toMatchObject({ 'swim 1': 'THURSDAY' });
});

it('takes a week that was read before days and volume were saved, and has it back once these are back', async () => {
  const marta = await start();
  const week = edit(edit(await marta.read(), 'swim 1', 1, { startTime: '18:45' }), 'swim 2', 5);
  await marta.saveProfile({ dayOff: 'thu', bikeLongSessionDay: 'fri' });
  await marta.saveVolume({ swim: { preference: 'high' }, bike: { preference: 'low' } });
  expect((await marta.send('POST', SCHEDULE, week)).statusCode).toBe(200);
  expect(await marta.session('2026-05-19', 'Tempo Swim')).toMatchObject({ sessionTime: '06:45PM' });
  expect(await marta.titles('2026-05-21')).toEqual([]);

  await marta.saveProfile({ dayOff: 'mon', bikeLongSessionDay: 'sat' });
  await marta.saveVolume({});
  expect(weekdaysIn(await marta.read())).toEqual(weekdaysIn(week));
});

it('refuses a week that is not the pattern, with a list of reasons', async () => {
  const marta = await start();
  const week = await marta.read();
  for (const [sent, reason] of [
    [week.slice(1), 'seven days'],
    [[week[1]!, ...week.slice(1)], 'seven days'],
    [edit(week, 'swim 1', 2, { priority: 3 }), 'not the sessions'],
    [edit(week, 'swim 1', -1), 'not the sessions'],
    [edit(week, 'bike 1', 3), 'long sessions'],
    [edit(week, 'swim 1', 2, { startTime: '24:00' }), 'start time'],
    [edit(week, 'swim 1', 0), 'day off'],
    [edit(week, 'swim 1', 4), 'only one swim'],
  ] as const) {
    const answer = await marta.send('POST', SCHEDULE, sent);
    expect(answer.json().body.response).toMatchObject([{ msg: expect.stringContaining(reason) }]);
  }
  expect(await marta.read()).toEqual(week);
});

it('moves time from the bike to the run by the factor, unless a volume is low', async () => {
  const marta = await start();
  const { store } = marta.context;
  updateProfile(store, MARTA.id, { bikeLthr: 175, equalizedBikeQor: 70, equalizedRunQor: 50 });
  const factor = bikeToRunFactors(athleteOf(store, MARTA.id).profile).bikeToRunFactorOverall;
  async function shift() {
    await marta.saveProfile({ k2vFactor: 'false' });
    const off = plannedSecondsOf(marta.nextWeek());
    await marta.saveProfile({ k2vFactor: 'true' });
    const on = plannedSecondsOf(marta.nextWeek());
    return [on.bike - off.bike, on.run - off.run].map((moved) => Math.round((100 * moved) / (off.bike + off.run)));
  }
  expect([factor, await shift()]).toEqual([6, [-6, 6]]);
  await marta.saveVolume({ bike: { preference: 'low' } });
  expect(await shift()).toEqual([0, 0]);
});

it('hides other activities that came by themselves, and swaps the swim drill', async () => {
  const marta = await start();
  const { store } = marta.context;
  for (const origin of ['file', 'athlete'] as const) {
    const walk = { athleteId: MARTA.id, day: '2026-05-11', startMinute: 600, title: `Walk of ${origin}` };
    store.put(sessions, newSession(store, { ...walk, type: 'other', origin }));
  }
  const warmUp = async (day: string) => (await marta.day(day)).sessions[0]!.sessionDetail?.warmUp;
  expect(await marta.titles('2026-05-11')).toHaveLength(2);

  const choices = { displayOtherActivities: 'NONE', scheduleKpsDrills: 'ACTIVE' };
  await marta.payloadOf('POST', training(MARTA.id), choices);

  expect(await marta.payloadOf('GET', training(MARTA.id))).toEqual(choices);
  expect(await marta.titles('2026-05-11')).toEqual(['Walk of athlete']);
  const [file] = store.between(dataFiles, MARTA.id, '2026-05-11', '2026-05-11').filter(({ sessionId }) => !sessionId);
  store.put(dataFiles, { ...file!, discipline: 'other' });
  await marta.act('createsessionfromfile', { trainingsessionFileMetaId: file!.id });
  expect(await marta.titles('2026-05-11')).toEqual(['OTHER Session', 'Walk of athlete']);
  expect(await warmUp(TODAY)).toContain('[CATCH_UP_DRILL]');
  expect(await warmUp('2026-05-20')).toContain('[POOL_SCHOOL_SWITCH]');
  const ofRunner = await marta.scheduleOf(PRIYA.id).payloadOf('POST', training(PRIYA.id), choices);
  expect(ofRunner).toMatchObject({ scheduleKpsDrills: 'UNAVAILABLE' });
});
