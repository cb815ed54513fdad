import { expect, it } from 'vitest';
import type { ScheduledSession } from '#schedule/schedule.records';
import type { LegacyActivityStats, LinkedSessionData } from '#session-data/session-data.records';
import { MARTA } from '../account/people.ts';
import { readFile } from '../recordings/reading/read-file.ts';
import { at, fitFile, records, tcxFile, tcxLap } from '../recordings/reading/test-files.ts';
import { sampleFile } from '../recordings/sample-file.ts';
import { originals } from './originals.ts';
import { ATHLETE } from './requests.ts';
import { newSession, sessions } from './sessions.ts';
import { startSchedule, TODAY } from './testing.ts';

const RIDE = 'Threshold Intervals';
const [MONDAY, TUESDAY] = ['2026-05-11', '2026-05-12'];

async function start() {
  const { marta, server, context } = await startSchedule();

  async function upload(bytes: Buffer, body: object) {
    const payload = new FormData();
    payload.set('uploadMetaData', JSON.stringify({ header: {}, body: { userType: 'athelete', ...body } }));
    payload.set('file', new Blob([new Uint8Array(bytes)]), 'activity');
    const headers = { authorization: `Bearer ${marta.token}` };
    return (await server.inject({ method: 'POST', url: '/dipsvc/file/schedule/receive', headers, payload })).json();
  }

  const strayOn = async (day: string) => ({
    trainingsessionFileMetaId: (await marta.day(day)).unlinkedFiles[0]?.trainingsessionFileMetaId,
  });
  return { marta, context, upload, strayOn };
}

it('compares the disciplines on the first pass, and links the file on the second', async () => {
  const { marta, upload } = await start();
  const before = await marta.day(TODAY);
  const { sessionId } = await marta.session(TODAY, RIDE);
  const { buffer } = sampleFile('bike', { minutes: 30 });

  expect((await upload(sampleFile('run').buffer, { sessionId })).body).toEqual({
    sessionType: 'bike',
    sessionTypeInFile: 'run',
  });
  expect((await upload(buffer, { sessionId: null })).header.accessToken).toBe('newToken');
  expect(await marta.day(TODAY)).toEqual(before);

  await upload(buffer, { sessionId, isApproved: true });
  const ride = await marta.session(TODAY, RIDE);
  expect(ride).toMatchObject({
    sessionTime: '08:00AM',
    actualTotal: '1799',
    actualULV: { intensityType: 'POWER' },
    achievementHr: null,
  });
  expect(ride.achievement).toBeLessThan(40);
  const original = await marta.send('GET', `/dipsvc/file/ui/session-original/${ride.linkedFiles?.[0]?.internalId}/fit`);
  expect(original.rawPayload.equals(buffer)).toBe(true);
});

it('keeps a file without a session on its own day, until it is deleted', async () => {
  const { marta, upload, strayOn } = await start();
  await upload(sampleFile('run', { kind: 'tcx', day: '2026-05-04' }).buffer, { userType: 'athlete' });
  expect((await marta.day('2026-05-04')).unlinkedFiles).toMatchObject([
    { sessionType: 'run', dateTime: '2026-05-04T08:00:00', duration: '0:20' },
  ]);
  await marta.act('deletesessionfile', await strayOn('2026-05-04'));
  expect((await marta.day('2026-05-04')).unlinkedFiles).toEqual([]);
});

it('gives a session the leg of its own sport, shows that one first, and all of them without a sport', async () => {
  const { marta, context, upload } = await start();
  const { sessionId } = await marta.session(TODAY, RIDE);
  const legs = [
    ['swimming', 0, 120, 100],
    ['transition', 120, 60, 50],
    ['cycling', 180, 300, 2400],
    ['running', 480, 200, 600],
  ] as const;
  const triathlon = fitFile([
    ...records(680, (second) => ({ heartRate: 140, distance: second < 180 ? second : 180 + (second - 180) * 8 })),
    ...legs.flatMap(([sport, from, totalTimerTime, totalDistance]) =>
      (['LAP', 'SESSION'] as const).map(
        (kind) => [kind, { sport, startTime: at(from), totalTimerTime, totalDistance }] as const,
      ),
    ),
  ]);

  expect((await upload(triathlon, { sessionId })).body.sessionTypeInFile).toBe('bike');
  await upload(triathlon, { sessionId, isApproved: true });
  const ride = await marta.session(TODAY, RIDE);
  expect(ride).toMatchObject({ sessionTime: '08:03AM', actualTotal: '300', activityStats: { distance: 2.4 } });
  const entriesOf = async (id?: number | string) =>
    (await marta.send('GET', `/dipsvc/file/ui/sessionget/${id}`)).json<LinkedSessionData[]>();
  const lapsOf = (all: LinkedSessionData[]) => all.map(({ activitySplits }) => activitySplits.map(({ time }) => time));
  const entries = await entriesOf(ride.linkedFiles?.[0]?.internalId);
  expect(lapsOf(entries)).toEqual([[300], [120], [60], [200]]);
  expect([0, -1].map((index) => entries[0]?.trackpoints.at(index)?.distanceMeters)).toEqual([0, 2400]);

  const entry = { athleteId: MARTA.id, day: TODAY, startMinute: 480, type: 'race', title: 'Race' } as const;
  const race = context.store.put(sessions, newSession(context.store, { ...entry, origin: 'plan' }));
  expect((await upload(triathlon, { sessionId: race.id })).body.sessionTypeInFile).toBe('race');
  await upload(triathlon, { sessionId: race.id, isApproved: true });
  const { recorded } = context.store.get(sessions, race.id)!.completion!;
  expect(recorded?.sportSeconds).toEqual({ swim: 120, bike: 300, run: 200 });

  const { response } = (await upload(triathlon, { userType: 'athlete' })).body;
  expect(lapsOf(await entriesOf(response.trainingsessionFileMetaId))).toEqual([[120, 60, 300, 200]]);
});

it('says why a file cannot be read, and keeps nothing of it', async () => {
  const { marta, upload } = await start();
  const before = await marta.day(TODAY);
  const answer = await upload(fitFile(records(0, () => ({ heartRate: 60 }))), { userType: 'athlete' });
  expect(answer.body.response.msg).toBe('This file holds no recorded activity.');
  expect(await marta.day(TODAY)).toEqual(before);
});

it('refuses a file from a day that has not begun', async () => {
  const { upload } = await start();
  const answer = await upload(sampleFile('run', { day: '2026-05-15' }).buffer, { userType: 'athlete' });
  expect(answer.body.response.msg).toContain('dated in the future');
});

it('links a file to a session nearby, which moves to the day on which it was done', async () => {
  const { marta, strayOn } = await start();
  const stray = await strayOn(MONDAY);
  const candidates = await marta.act<ScheduledSession[]>('fetchAllIncompleteSessions', stray);
  expect(candidates.map((each) => each.sessionZoneLabel)).toEqual([RIDE, 'Easy Ride', 'Long Ride']);

  await marta.act('link', { ...stray, sessionId: candidates[1]?.sessionId });
  expect(await marta.day(MONDAY)).toMatchObject({ unlinkedFiles: [], sessions: [{ isLinkedFile: 'true' }] });
  expect(await marta.statusOf('link', { ...stray, sessionId: candidates[0]?.sessionId })).toBe(400);
  expect(await marta.statusOf('deletesessionfile', stray)).toBe(400);
});

it('offers a file to the race of its day, and to no other one', async () => {
  const { marta, context, strayOn } = await start();
  const common = { athleteId: MARTA.id, startMinute: 480, type: 'race', origin: 'plan' } as const;
  for (const day of [MONDAY, TUESDAY]) {
    context.store.put(sessions, newSession(context.store, { ...common, day, title: `Race on ${day}` }));
  }
  const candidates = await marta.act<ScheduledSession[]>('fetchAllIncompleteSessions', await strayOn(MONDAY));
  expect(candidates.map((each) => each.sessionZoneLabel).filter((title) => /^Race/.test(title))).toEqual([
    `Race on ${MONDAY}`,
  ]);
});

it('links a file to a session that was completed by hand, as if it never had been', async () => {
  const [hasty, patient] = [await start(), await start()];
  const { sessionId, weatherData } = await hasty.marta.session(TODAY, RIDE);
  const { tempF, humidity, elevationFt } = weatherData!;
  const byHand = { sessionTime: '06:05AM', actualTotal: 5400, wuCompletion: 1, msCompletion: 3, indoor: 'true' };
  await hasty.marta.act('partialUpdate', { sessionId, ...byHand, weatherData: { tempF, humidity, elevationFt } });
  const asEntered = await hasty.marta.day(TODAY);

  for (const { marta, upload, strayOn } of [hasty, patient]) {
    await upload(sampleFile('bike').buffer, { userType: 'athlete' });
    const [nearest] = await marta.act<ScheduledSession[]>('fetchAllIncompleteSessions', await strayOn(TODAY));
    expect(nearest?.sessionZoneLabel).toBe(RIDE);
    await marta.act('link', { ...(await strayOn(TODAY)), sessionId: nearest?.sessionId });
  }
  expect(await hasty.marta.day(TODAY)).toEqual(await patient.marta.day(TODAY));

  await hasty.marta.act('unlinkFiles', { sessionId });
  await hasty.marta.act('deletesessionfile', await hasty.strayOn(TODAY));
  expect(await hasty.marta.day(TODAY)).toEqual(asEntered);
});

it('judges a run by what its athlete preferred when the file was linked, not before or after', async () => {
  const { marta, strayOn } = await start();
  const { sessionId } = await marta.session(TUESDAY, 'Tempo Run');
  const prefer = (runIntensityMetric: string) =>
    marta.payloadOf('POST', `${ATHLETE}/member-preferences/${MARTA.id}`, { body: { runIntensityMetric } });
  const measure = async () => (await marta.session(TUESDAY, 'Tempo Run')).actualULV?.intensityType;
  await marta.act('merge', { ...(await strayOn(TUESDAY)), sessionId });
  await marta.act('unlinkFiles', { sessionId });
  await marta.act('partialUpdate', { sessionId, actualTotal: 3600, wuCompletion: 1, msCompletion: 3 });

  await prefer('Power');
  const [first, second] = (await marta.day(TUESDAY)).unlinkedFiles;
  await marta.act('link', { trainingsessionFileMetaId: first?.trainingsessionFileMetaId, sessionId });
  expect(await measure()).toBe('POWER');
  await prefer('GAP');
  await marta.act('merge', { trainingsessionFileMetaId: second?.trainingsessionFileMetaId, sessionId });
  expect(await measure()).toBe('POWER');
});

it('adds up merged files, and frees them all when they are unlinked', async () => {
  const { marta, strayOn } = await start();
  const run = await marta.session(TUESDAY, 'Tempo Run');
  const { sessionId } = run;
  const { trainingsessionFileMetaId } = await strayOn(TUESDAY);
  expect(await marta.statusOf('link', { trainingsessionFileMetaId, sessionId })).toBe(400);
  await marta.act('merge', { trainingsessionFileMetaId: [trainingsessionFileMetaId], sessionId });
  const merged = await marta.session(TUESDAY, 'Tempo Run');
  expect(Number(merged.actualTotal) - Number(run.actualTotal)).toBe(899);
  expect(Number(merged.activityStats?.distance) - Number(run.activityStats?.distance)).toBeCloseTo(2.4, 0);

  await marta.act('unlinkFiles', { sessionId });
  expect(await marta.day(TUESDAY)).toMatchObject({ unlinkedFiles: [{}, {}], sessions: [{ actualTotal: '' }] });
  expect(await marta.statusOf('unlinkFiles', { sessionId })).toBe(400);
});

it('gives back what linking took when the files are unlinked, also a completion by hand', async () => {
  const { marta, context, upload, strayOn } = await start();
  const friday = await marta.day('2026-05-15');
  const { sessionId } = await marta.session('2026-05-15', 'Easy Ride');
  await marta.act('link', { ...(await strayOn(MONDAY)), sessionId });
  expect(await marta.titles(MONDAY)).toEqual(['Easy Ride']);
  await marta.act('unlinkFiles', { sessionId });
  // This is what a dialog sends that was opened before the files were unlinked.
  await marta.act('partialUpdate', { sessionId, actualTotal: 2099, weatherData: null });
  expect(await marta.day('2026-05-15')).toEqual(friday);
  expect(context.store.all(originals)).toEqual([]);

  const ride = { sessionId: (await marta.session(TODAY, RIDE)).sessionId };
  await marta.act('partialUpdate', { ...ride, actualTotal: 5400, wuCompletion: 1, msCompletion: 3 });
  const byHand = await marta.session(TODAY, RIDE);
  for (const day of [TODAY, MONDAY]) await upload(sampleFile('bike', { day }).buffer, { ...ride, isApproved: true });
  expect(await marta.session(TODAY, RIDE)).toMatchObject({ wuCompletion: null, linkedFiles: [{}, {}] });
  await marta.act('unlinkFiles', ride);
  expect(await marta.session(TODAY, RIDE)).toEqual(byHand);
  expect((await marta.day(MONDAY)).unlinkedFiles).toHaveLength(2);
});

it('does not count twice what two devices recorded', async () => {
  const { marta, upload } = await start();
  const { sessionId } = await marta.session(TODAY, RIDE);
  for (const kind of ['tcx', 'fit'] as const)
    await upload(sampleFile('bike', { kind }).buffer, { sessionId, isApproved: true });
  expect(await marta.session(TODAY, RIDE)).toMatchObject({ actualTotal: '1199', linkedFiles: [{}, {}] });
});

it('keeps all legs of a file whose watch was set right on the way, so that they overlap', async () => {
  const { context, upload } = await start();
  const entry = { athleteId: MARTA.id, day: TODAY, startMinute: 480, type: 'race', title: 'Race' } as const;
  const { id: sessionId } = context.store.put(sessions, newSession(context.store, { ...entry, origin: 'plan' }));
  const next = (sport: string) => `</Activity><Activity Sport="${sport}">`;
  const ride = [next('Biking'), tcxLap(50, 400, 3200), next('Running')];
  const legs = Buffer.from(tcxFile('Running', [tcxLap(0, 200, 600), ...ride, tcxLap(300, 200, 600)]));
  for (const file of [legs, legs]) await upload(file, { sessionId, isApproved: true });
  expect(context.store.get(sessions, sessionId)!.completion!.recorded?.sportSeconds).toEqual({ bike: 400, run: 400 });
});

it('spreads a ride without sensors over its zones, also by power', async () => {
  const { marta, upload } = await start();
  const { sessionId } = await marta.session(TODAY, RIDE);
  await upload(fitFile(records(3600, (second) => ({ distance: 8 * second }))), { sessionId, isApproved: true });
  const { zones, actualTotal } = await marta.session(TODAY, RIDE);
  const seconds = zones.reduce((total, { actualPower }) => total + Number(actualPower), 0);
  expect([actualTotal, Math.abs(seconds - 3600) < 6]).toEqual(['3600', true]);
});

it('makes a session without a score from a file', async () => {
  const { marta, strayOn } = await start();
  await marta.act('createsessionfromfile', await strayOn(MONDAY));
  expect(await marta.day(MONDAY)).toMatchObject({
    unlinkedFiles: [],
    sessions: [{ sessionType: 'bike', autoCreated: true, achievement: 'na', actualTotal: '2099' }],
  });
});

it('marks a session that made itself until it was reviewed', async () => {
  const { marta } = await start();
  const { sessionId, autoCreationReviewed } = await marta.session('2026-04-20', 'BIKE Session');
  await marta.payloadOf('POST', `${ATHLETE}/sessions/${sessionId}/confirm-auto-creation`, {});
  const reviewed = await marta.session('2026-04-20', 'BIKE Session');
  expect([autoCreationReviewed, reviewed.autoCreationReviewed]).toEqual([false, true]);
});

it('takes the same run for harder work in the heat', async () => {
  const { marta } = await start();
  const run = await marta.session(TUESDAY, 'Tempo Run');
  const url = `${ATHLETE}/files/re-process/session/${run.sessionId}`;
  const heat = { overrideTemp: '38', overrideHumidity: '80', overrideElevation: '278' };
  expect((await marta.send('POST', url, { ...heat, overrideTemp: '100' })).statusCode).toBe(400);
  await marta.payloadOf('POST', url, heat);
  const hot = await marta.session(TUESDAY, 'Tempo Run');
  expect(hot).toMatchObject({ weatherData: { tempC: 38, tempF: 100 }, activityStats: run.activityStats });
  expect(hot.actualULV?.ulv).toBeGreaterThan(Number(run.actualULV?.ulv));
});

it.each([
  [TUESDAY, 'Tempo Run', 1000],
  [TODAY, 'Threshold Swim', 1],
])('sends samples, laps, totals and a source file of %s that agree', async (day, title, unit) => {
  const { marta } = await start();
  const { sessionId, linkedFiles, activityStats, actualTotal } = await marta.session(day, title);
  const id = linkedFiles?.[0]?.internalId;
  const meters = Number(activityStats?.distance) * unit;
  const [{ trackpoints, activitySplits }] = (await marta.send('GET', `/dipsvc/file/ui/sessionget/${id}`)).json<
    [LinkedSessionData]
  >();
  const legacy = await marta.payloadOf<string>(
    'GET',
    `/dipsvc/file/schedule/sessionget/${MARTA.id}/${sessionId}/${id}/fit`,
  );
  const original = await marta.send('GET', `/dipsvc/file/ui/session-original/${id}/fit`);
  const source = readFile(original.rawPayload).legs[0]!;

  for (const distance of [
    trackpoints.at(-1)?.distanceMeters,
    activitySplits.reduce((total, split) => total + Number(split.distanceMeters), 0),
    (JSON.parse(legacy) as LegacyActivityStats).distance,
    source.meters?.at(-1),
  ]) {
    expect(Math.abs(Number(distance) - meters)).toBeLessThan(6);
  }
  expect(activitySplits.reduce((total, split) => total + Number(split.time), 0)).toBe(Number(actualTotal));
  expect(activitySplits[0]?.swimStroke).toBe(unit === 1 ? 'Freestyle' : undefined);
  const times = new Set(trackpoints.map(({ dateTime }) => Date.parse(dateTime)));
  expect(activitySplits.every(({ startTime }) => times.has(Date.parse(startTime.replace('Z', ''))))).toBe(true);
  expect([source.laps.length, trackpoints.at(-1)?.latitude]).toEqual([activitySplits.length, trackpoints[0]?.latitude]);
});
