import { describe, expect, it } from 'vitest';
import type { NewlyGenerated } from '#schedule/schedule-request.records';
import type { MultiWeekSchedule, ScheduledSession, WeekWorkload, WorkoutResource } from '#schedule/schedule.records';
import { athleteOf } from '../account/members.ts';
import { MARTA, SAM, TOM } from '../account/people.ts';
import { originals } from './originals.ts';
import { ATHLETE, SCHEDULE } from './requests.ts';
import { startSchedule, TODAY } from './testing.ts';

const RIDE = 'Threshold Intervals';
const PLANNED_TODAY = ['Threshold Swim', RIDE, 'Core Strength'];
const BY_HAND = { actualTotal: 5400, wuCompletion: '1', msCompletion: '3' };
const OWN_RUN = {
  sessionId: 123,
  sessionType: 'run',
  sessionName: 'run',
  sessionZoneLabel: 'RUN Session',
  date: '05/11/2026',
  sessionTime: '12:15AM',
  plannedTotal: 1800,
  location: 'Current',
  sessionDetail: { mainSet: 'With the club' },
};

/** Returns a request body that names one session, for actions that apply to a session or a day. */
function scoped({ sessionId, date }: ScheduledSession, toDate?: string) {
  const scopes = { moveType: 'session', copyType: 'session', restoreType: 'session', deleteType: 'session' };
  return { ...scopes, fromSessionId: Number(sessionId), fromDate: date, toDate };
}

describe('reading', () => {
  it('sends whole weeks, and finds a day by its session', async () => {
    const { marta } = await startSchedule();
    const { weeks } = await marta.payloadOf<MultiWeekSchedule>(
      'GET',
      `${SCHEDULE}/multi-week-schedule?fromDate=2026-05-11&toDate=2026-05-24`,
    );
    expect(weeks.map(({ weekStart, days }) => `${weekStart} ${days.length}`)).toEqual(['05/11/2026 7', '05/18/2026 7']);
    const wednesday = weeks[0]!.days[2]!;
    expect(wednesday.sessions.map((session) => session.sessionZoneLabel)).toEqual(PLANNED_TODAY);
    const query = `sessionId=${wednesday.sessions[1]!.sessionId}&latitude=null&longitude=null`;
    expect(await marta.payloadOf('GET', `${SCHEDULE}/dayDetails?${query}`)).toEqual(wednesday);
    expect(await marta.day('2020-01-01')).not.toHaveProperty('date');
  });

  it('gives targets in the athlete’s units, eased for thin air', async () => {
    const { marta, scheduleOf } = await startSchedule();
    expect((await marta.session(TODAY, RIDE)).zones[3]).toMatchObject({
      planned: '1920',
      thenPower: '228',
      thenPowerRange: '207 - 238',
      hr: '154 - 164',
    });
    expect((await marta.session(TODAY, 'Threshold Swim')).zones[3]).toMatchObject({
      metersThenPace: '00:01:44',
      yardsThenPace: '00:01:35',
    });
    // At sea level, the pace would be 7:23 per mile.
    expect((await scheduleOf(SAM.id).session('2026-05-14', 'Easy Run')).zones[3]?.paceThen).toBe('00:07:37');
  });

  it('sends the articles that a prescription names', async () => {
    const { marta } = await startSchedule();
    const { sessionId } = await marta.session(TODAY, RIDE);
    const resources = await marta.act<WorkoutResource[]>('sessionvids', { sessionId });
    expect(resources.map(({ title }) => title)).toEqual(['High Cadence', 'Aero Position']);
  });

  it('scores a week by what was due, so that a missed session costs', async () => {
    const { marta, context } = await startSchedule();
    const workload = async (weekStartDate = '05/11/2026') =>
      (await marta.act<{ weeks: WeekWorkload[] }>('weekworkload', { weekStartDate })).weeks[0]!;
    expect(await workload()).toMatchObject({
      weekEnd: '05/17/2026',
      totalPlannedTime: '12:05',
      other: { planned: '01:05' },
    });
    expect((await workload()).achievements).toBeGreaterThan(85);
    await marta.act('move', scoped(await marta.session(TODAY, RIDE), '5/11/2026'));
    expect((await workload()).achievements).toBeLessThan(60);

    const nextWeek = () => workload('05/18/2026');
    expect(await nextWeek()).not.toHaveProperty('achievements');
    expect((await nextWeek()).totalPlannedTime).not.toBe('00:00');
    context.now = () => new Date('2026-05-20T08:00Z');
    expect((await nextWeek()).achievements).toBe(0);
  });
});

describe('arranging', () => {
  it('moves a session to another week and restores it, with its note', async () => {
    const { marta } = await startSchedule();
    const ride = await marta.session(TODAY, RIDE);
    await marta.act('move', scoped(ride, '5/18/2026'));
    await marta.act('addmynotes', { sessionId: ride.sessionId, notes: 'Too%20windy' });
    const moved = await marta.session('2026-05-18', RIDE);
    expect(moved.isFromDifferentWeek).toBe('true');

    await marta.act('restore', scoped(moved));
    expect(await marta.session(TODAY, RIDE)).toEqual({ ...ride, myNotes: ['', 'Too%20windy'] });
  });

  it('restores for an athlete what she has changed herself, and for the coach the whole day', async () => {
    const { marta, coach } = await startSchedule();
    await coach.act('delete', [scoped(await marta.session(TODAY, 'Core Strength'))]);
    const { sessionId } = await marta.session(TODAY, RIDE);
    for (const edit of [
      { plannedTotal: 3600, sessionDetail: { mainSet: 'With the club' } },
      { sessionDetail: { coolDown: '' } },
    ])
      await coach.payloadOf('PATCH', `${SCHEDULE}/partialUpdate`, { sessionId, ...edit });
    await marta.act('move', { moveType: 'day', fromDate: '05/13/2026', toDate: '5/18/2026' });
    await marta.act('move', scoped(await marta.session('2026-05-14', 'Easy Run'), '5/13/2026'));
    expect(await marta.titles(TODAY)).toEqual(['Threshold Swim', 'Easy Run']);

    const day = { restoreType: 'day', fromDate: '05/13/2026' };
    await marta.act('restore', day);
    expect(await marta.titles(TODAY)).toEqual(PLANNED_TODAY.slice(0, 2));
    expect(await marta.session(TODAY, RIDE)).toMatchObject({
      plannedTotal: '3600',
      sessionDetail: { mainSet: 'With the club', coolDown: '' },
    });
    expect(await marta.titles('2026-05-14')).toContain('Easy Run');
    expect(await marta.titles('2026-05-18')).toEqual([]);
    await coach.act('restore', day);
    expect(await marta.titles(TODAY)).toEqual(PLANNED_TODAY);
    expect((await marta.session(TODAY, RIDE)).plannedTotal).toBe('5400');
  });

  it('copies the prescription without the result, as the athlete’s own to delete', async () => {
    const { marta } = await startSchedule();
    const swim = await marta.session(TODAY, 'Threshold Swim');
    await marta.act('copy', scoped(swim, '5/18/2026'));
    const copy = await marta.session('2026-05-18', 'Threshold Swim');
    expect(copy).toMatchObject({ sessionDetail: swim.sessionDetail, actualTotal: '', linkedFiles: [] });

    expect(await marta.statusOf('delete', [scoped(copy), scoped(swim)])).toBe(400);
    expect(await marta.titles('2026-05-18')).toHaveLength(1);
    await marta.act('delete', [scoped(copy)]);
    expect(await marta.titles('2026-05-18')).toEqual([]);
  });

  it('keeps the files of a session that the coach deletes', async () => {
    const { coach } = await startSchedule();
    await coach.act('delete', [scoped(await coach.session(TODAY, 'Threshold Swim'))]);
    expect((await coach.day(TODAY)).unlinkedFiles).toMatchObject([{ sessionType: 'swim' }]);
  });
});

describe('adding and replacing', () => {
  it('adds an athlete’s session and a coach’s two kinds', async () => {
    const { marta, coach } = await startSchedule();
    await marta.act('add', OWN_RUN);
    const blank = { isCoachCreated: true, sessionName: 'Track night', sessionNotes: [{ content: 'Bring spikes' }] };
    const { newlyGeneratedId } = await coach.act<NewlyGenerated>('add', { ...OWN_RUN, ...blank });
    const stack = { sessionStackId: 'R.Hills', sessionLevel: '10', plannedTotal: 0, warmUpImpact: 6 };
    await coach.act('korvidstackadd', { ...OWN_RUN, ...stack });

    expect((await marta.day('2026-05-11')).sessions).toMatchObject([
      {
        sessionZoneLabel: 'RUN Session',
        sessionTime: '12:15AM',
        location: 'CURRENT',
        isAthleteCreated: 'true',
        achievement: 'na',
      },
      {
        sessionId: String(newlyGeneratedId),
        sessionZoneLabel: 'Track night',
        sessionLevel: 0,
        sessionNotes: blank.sessionNotes,
      },
      { sessionZoneLabel: 'Hill Repeats', plannedTotal: '3600', isCoachCreated: 'true', warmUpImpact: 6 },
    ]);
  });

  it.each([
    ['Endurance Swim', { sessionStackId: 'S.CSS.Test' }, 'CSS Test - 400/200'],
    [
      'Easy Ride',
      { sessionStackId: 'B.TimeTrial', assessmentSessionType: 'BIKE_25K_TIME_TRIAL' },
      'Functional Threshold Test - 25K',
    ],
  ])(
    'replaces %s by an assessment of a fixed length and reverts it, however often asked',
    async (title, choice, test) => {
      const { marta, coach, context } = await startSchedule();
      const before = await marta.day('2026-05-15');
      const { sessionId } = await marta.session('2026-05-15', title);
      await marta.act('replace-session-with-assessment', { originalSessionId: sessionId, ...choice });
      expect(await marta.titles('2026-05-15')).not.toContain(title);
      const assessment = await marta.session('2026-05-15', test);
      expect(assessment.isAthleteCreated).toBe('true');
      const asItIs = { sessionId: assessment.sessionId, sessionLevel: 4, plannedTotal: assessment.plannedTotal };
      expect(await coach.statusOf('partialUpdate', { ...asItIs, plannedTotal: 6000 })).toBe(400);
      expect(await coach.statusOf('partialUpdate', asItIs)).toBe(200);

      await marta.act('restore', scoped(assessment));
      await marta.act('restore', scoped(assessment));
      expect(await marta.day('2026-05-15')).toEqual(before);
      expect(context.store.all(originals)).toEqual([]);
    },
  );

  it('brings back a coach’s session that an assessment had replaced, once that is deleted', async () => {
    const { marta, coach } = await startSchedule();
    const hills = { ...OWN_RUN, date: '05/15/2026', sessionStackId: 'R.Hills' };
    const { newlyGeneratedId: originalSessionId } = await coach.act<NewlyGenerated>('korvidstackadd', hills);
    const before = await marta.day('2026-05-15');
    const test = { sessionStackId: 'R.TimeTrial', assessmentSessionType: 'RUN_5K_TIME_TRIAL' };
    await marta.act('replace-session-with-assessment', { originalSessionId, ...test });
    const assessment = (await marta.day('2026-05-15')).sessions.find(({ sessionZoneLabel }) =>
      /5K/.test(sessionZoneLabel),
    );
    await marta.act('delete', [scoped(assessment!)]);
    expect(await marta.titles('2026-05-15')).not.toContain('Hill Repeats');
    await marta.act('restore', { restoreType: 'day', fromDate: '05/15/2026' });
    expect(await marta.day('2026-05-15')).toEqual(before);
  });
});

describe('editing', () => {
  it('completes by hand, scores what was reported, and takes all of it back', async () => {
    const { marta, context } = await startSchedule();
    const planned = await marta.session(TODAY, RIDE);
    const { sessionId } = planned;
    const weatherData = { tempF: 68, humidity: 55, elevationFt: 984 };
    const { bikeId } = athleteOf(context.store, MARTA.id).profile.bikes![1]!;
    const circumstances = { sessionTime: '06:05AM', indoor: 'true', bikeId, weatherData };
    await marta.act('partialUpdate', { sessionId, ...BY_HAND, interference: [1, 7], ...circumstances });
    expect(await marta.session(TODAY, RIDE)).toMatchObject({
      actualTotal: '5400',
      achievement: 100,
      actualULV: { ulv: planned.plannedULV?.ulv },
      weatherData: { tempC: 20, elevationMeters: 300 },
    });
    expect((await marta.send('GET', `${ATHLETE}/trainingsession_inference/${sessionId}`)).json()).toEqual([1, 7]);

    await marta.act('partialUpdate', { sessionId, ...BY_HAND, msCompletion: 5 });
    expect((await marta.session(TODAY, RIDE)).achievement).toBeLessThan(80);

    const removal = { actualTotal: 0, wuCompletion: null, msCompletion: null, interference: [], location: 'HOME' };
    await marta.act('partialUpdate', { sessionId, ...removal });
    expect(await marta.session(TODAY, RIDE)).toEqual(planned);
    expect(context.store.all(originals)).toEqual([]);
  });

  it('leaves a race at its place when its completion is removed, even twice', async () => {
    const { marta } = await startSchedule();
    const read = () => marta.session('2026-02-22', 'Auckland City Triathlon');
    const { sessionId, location, latitude, longitude } = await read();
    const removal = { actualTotal: 0, location: 'HOME', latitude: 47.56, longitude: 7.59 };
    for (let time = 0; time < 2; time++) await marta.act('partialUpdate', { sessionId, ...removal });
    expect(location).toBe('Auckland, NZ');
    expect(await read()).toMatchObject({ actualTotal: '', location, latitude, longitude });
  });

  it('leaves the place alone unless one is sent, and what a file says in any case', async () => {
    const { marta } = await startSchedule();
    const { sessionId, actualTotal } = await marta.session(TODAY, 'Threshold Swim');
    const place = { location: 'Basel, BS', latitude: 47.56, longitude: 7.59 };
    await marta.act('partialUpdate', { sessionId, ...place, actualTotal: 60 });
    await marta.act('partialUpdate', { sessionId, title: 'Lido', latitude: null, longitude: null });
    expect(await marta.session(TODAY, 'Lido')).toMatchObject({ ...place, actualTotal, isLinkedFile: 'true' });
  });

  it('writes the prescription anew for the coach, and keeps texts that the coach wrote', async () => {
    const { coach } = await startSchedule();
    const { sessionId, sessionDetail, sessionNotes } = await coach.session(TODAY, RIDE);
    const unchanged = { sessionDetail, customNotes: sessionNotes?.[0]?.content };
    await coach.act('partialUpdate', { sessionId, ...unchanged, sessionLevel: '10', plannedTotal: 7200 });
    const harder = await coach.session(TODAY, RIDE);
    expect(harder).toMatchObject({ plannedTotal: '7200', isCoachAdjusted: 'true', sessionNotes });
    expect(harder.sessionDetail?.mainSet).toMatch(/^6 × 8 min/);

    await coach.act('update', { ...harder, sessionDetail: { ...harder.sessionDetail, coolDown: 'Coffee' } });
    expect((await coach.session(TODAY, RIDE)).sessionDetail?.coolDown).toBe('Coffee');

    await coach.act('partialUpdate', {
      sessionId,
      sessionStackName: 'B.Recovery',
      sessionLevel: 1,
      customNotes: 'Rest',
    });
    expect(await coach.session(TODAY, 'Recovery Ride')).toMatchObject({
      plannedTotal: '1800',
      sessionDetail: { coolDown: expect.stringContaining('zone 1') },
      sessionNotes: [{ content: 'Rest' }, { title: 'Purpose' }],
    });
  });
});

it('refuses what cannot be done, and changes nothing', async () => {
  const { marta, coach } = await startSchedule();
  const before = await marta.day(TODAY);
  const [swim, ride] = before.sessions as [ScheduledSession, ScheduledSession];
  const tomorrow = await marta.session('2026-05-14', 'Easy Run');
  const longSwim = await marta.session('2026-05-15', 'Endurance Swim');
  const race = await marta.session('2026-05-31', 'Freiburg Park 10K');
  const { sessionId } = ride;
  const endless = 'Jog. '.repeat(1001);
  const cases: [typeof marta, string, object, number][] = [
    [marta, 'move', scoped(swim, '5/18/2026'), 400],
    [marta, 'move', scoped(ride, '5/18/2030'), 400],
    [marta, 'move', scoped(ride, '2/30/2026'), 400],
    [marta, 'copy', scoped(race, '5/18/2026'), 400],
    [marta, 'copy', { copyType: 'day', fromDate: '5/11/2026', toDate: '5/18/2026' }, 400],
    [marta, 'delete', [scoped(ride)], 400],
    [coach, 'delete', [scoped(race)], 400],
    [marta, 'restore', scoped(swim), 400],
    [marta, 'add', { ...OWN_RUN, sessionType: 'race' }, 400],
    [marta, 'add', { ...OWN_RUN, isCoachCreated: true }, 403],
    [marta, 'add', { ...OWN_RUN, sessionDetail: { mainSet: endless } }, 400],
    [coach, 'partialUpdate', { sessionId, sessionDetail: { mainSet: endless } }, 400],
    [marta, 'korvidstackadd', { ...OWN_RUN, sessionStackId: 'R.Hills' }, 403],
    [coach, 'korvidstackadd', { ...OWN_RUN, sessionStackId: 'B.Long' }, 400],
    [marta, 'replace-session-with-assessment', { originalSessionId: sessionId, sessionStackId: 'S.CSS.Test' }, 400],
    [marta, 'partialUpdate', { sessionId, sessionLevel: 1 }, 403],
    [marta, 'partialUpdate', { sessionId, customNotes: 'Take the day off' }, 403],
    [marta, 'partialUpdate', { sessionId, sessionTime: '25:00AM' }, 400],
    [marta, 'partialUpdate', { sessionId, bikeId: 1 }, 404],
    [marta, 'partialUpdate', { sessionId, ...BY_HAND, msCompletion: 15 }, 400],
    [marta, 'partialUpdate', { sessionId: tomorrow.sessionId, ...BY_HAND }, 400],
    [marta, 'partialUpdate', { sessionId: swim.sessionId, actualTotal: 0 }, 400],
    [coach, 'partialUpdate', { sessionId: swim.sessionId, sessionLevel: 1 }, 400],
    [coach, 'partialUpdate', { sessionId: longSwim.sessionId, plannedTotal: 600 }, 400],
  ];
  for (const [member, action, body, status] of cases) {
    expect(await member.statusOf(action, body), `${action} ${JSON.stringify(body)}`).toBe(status);
  }
  expect(await marta.day(TODAY)).toEqual(before);
});

it('knows nothing of another athlete’s sessions and files', async () => {
  const { marta, scheduleOf } = await startSchedule();
  const tom = scheduleOf(TOM.id);
  const ride = await marta.session(TODAY, RIDE);
  const { sessionId } = ride;
  const fileId = (await marta.day('2026-05-11')).unlinkedFiles[0]!.trainingsessionFileMetaId;
  const body = {
    ...scoped(ride, '5/18/2026'),
    sessionId,
    originalSessionId: sessionId,
    trainingsessionFileMetaId: fileId,
  };
  const actions = `move copy restore partialUpdate update addmynotes sessionvids replace-session-with-assessment
    link merge unlinkFiles createsessionfromfile deletesessionfile fetchAllIncompleteSessions`.split(/\s+/);
  for (const action of actions) expect(await tom.statusOf(action, body), action).toBe(404);
  expect(await tom.statusOf('delete', [body])).toBe(404);

  for (const url of [
    `${SCHEDULE}/dayDetails?sessionId=${sessionId}`,
    `${ATHLETE}/trainingsession_inference/${sessionId}`,
    `/dipsvc/file/ui/sessionget/${fileId}`,
    `/dipsvc/file/ui/session-original/${fileId}/fit`,
    `/dipsvc/file/schedule/sessionget/${TOM.id}/${sessionId}/${fileId}/fit`,
  ]) {
    expect((await tom.send('GET', url)).statusCode, url).toBe(404);
  }
});
