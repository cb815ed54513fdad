import { Decoder, Stream } from '@garmin/fitsdk';
import { XMLParser, XMLValidator } from 'fast-xml-parser';
import { describe, expect, it } from 'vitest';
import { athleteOf, athletes } from '../account/members.ts';
import { LUCIA, MARTA, TOM } from '../account/people.ts';
import { sum } from '../kit/sum.ts';
import { startBackend } from '../testing.ts';
import { prescribe, recipeFor, sourceOf } from '../prescriptions/prescribe.ts';
import { STACKS } from '../prescriptions/stacks.ts';
import { type Part, secondsOf, unrolled } from '../prescriptions/workout.ts';
import { rangeOf } from '../prescriptions/zones.ts';
import { fitnessIn, fromRecipe, newSession, type Session, sessions } from '../schedule/sessions.ts';
import { pushedFileName } from './platforms.ts';

const SESSIONS = '/athletesvcs/athlete/sessions';

async function start(athleteId = MARTA.id) {
  const backend = await startBackend();
  const { store } = backend.context;
  const { send, payloadOf } = backend.as(athleteId);
  const athlete = athleteOf(store, athleteId);

  function plan(stackId: string, fields: Partial<Session> = {}): Session {
    const type = sourceOf(stackId).discipline;
    const recipe = fromRecipe(recipeFor(athlete, stackId, 5));
    const place = { athleteId, day: '2026-05-14', startMinute: 420, origin: 'plan' } as const;
    return store.put(sessions, newSession(store, { ...place, type, ...recipe, ...fields }));
  }

  return {
    ...backend,
    store,
    athlete,
    plan,
    send,
    exported: ({ id }: Session, prefExportFileType: string, options = {}) =>
      send('POST', `${SESSIONS}/${id}/workout/export`, {
        prefExportFileType,
        prefIntensityMetric: 'POWER',
        ...options,
      }),
    push: ({ id }: Session, vendorName: string) =>
      send('POST', `${SESSIONS}/pushworkout`, { vendorName, sessionId: id }),
    preferences: (ending: string, body?: object) =>
      payloadOf(body ? 'POST' : 'GET', `/athletesvcs/athlete/workout-preferences/${athleteId}/${ending}`, body),
  };
}

/** Reads the file as a device would, and expands its repeats. */
function readFit(bytes: Buffer) {
  expect(new Decoder(Stream.fromBuffer(bytes)).checkIntegrity()).toBe(true);
  const { messages, errors } = new Decoder(Stream.fromBuffer(bytes)).read();
  expect(errors).toEqual([]);
  const stored = messages.workoutStepMesgs!;
  const steps = stored.flatMap((step, index) =>
    step.durationType === 'repeatUntilStepsCmplt'
      ? Array.from({ length: step.repeatSteps! - 1 }, () => stored.slice(step.durationStep, index)).flat()
      : [step],
  );
  expect(messages.workoutMesgs![0]!.numValidSteps).toBe(stored.length);
  return { workout: messages.workoutMesgs![0]!, steps };
}

function readZwo(text: string) {
  expect(XMLValidator.validate(text)).toBe(true);
  const parser = new XMLParser({ ignoreAttributes: false, attributeNamePrefix: '', htmlEntities: true });
  const { name, workout } = parser.parse(text).workout_file;
  type Element = Record<'Duration' | 'Power' | 'Zone' | 'Distance', string> & { textevent: { message: string } };
  return { name, steps: workout.SteadyState as Element[] };
}

const readCourse = (text: string) => [...text.matchAll(/^([\d.]+)\t(\d+)/gm)].map(([, at, value]) => [+at!, +value!]);

describe('export', () => {
  it('writes rides and runs in every format with their planned duration plus the added time', async () => {
    const { plan, exported } = await start();
    const added = { defaultPrependWUTime: 3, defaultWUMSInsertTime: 5, defaultAppendMSTime: 120 };
    for (const id of ['B.Long', 'B.Sprints', 'R.Easy', 'R.Threshold']) {
      const session = plan(id);
      const file = (type: string) => exported(session, type, added);
      const seconds = [
        sum(readFit((await file('FIT')).rawPayload).steps.map((step) => step.durationTime!)),
        sum(readZwo((await file('ZWO')).body).steps.map((step) => +step.Duration)),
        readCourse((await file('ERG')).body).at(-1)![0]! * 60,
        readCourse((await file('MRC')).body).at(-1)![0]! * 60,
      ];
      expect(seconds.map(Math.round), id).toEqual(seconds.map(() => session.plannedSeconds + 128 * 60));
    }
  });

  it('puts added time before and after the warm-up, and before the cool-down', async () => {
    const { plan, exported } = await start();
    const added = { defaultPrependWUTime: 1, defaultWUMSInsertTime: 2, defaultAppendMSTime: 4 };
    const { steps } = readZwo((await exported(plan('B.Recovery'), 'ZWO', added)).body);
    expect(
      steps.map(({ textevent, Duration }) => (textevent.message === 'Choice' ? +Duration : textevent.message)),
    ).toEqual([60, 'Warm up', 120, 'Easy', 240, 'Cool down']);
  });

  it.each([
    ['B.Threshold', { prefIntensityMetric: 'POWER' }, 'power', 'power'],
    ['B.Threshold', { prefIntensityMetric: 'PACE' }, 'power', 'power'],
    ['B.Threshold', { exportHrForLowIntensity: true }, 'heartRate', 'power'],
    ['R.Threshold', { prefIntensityMetric: 'HR' }, 'heartRate', 'heartRate'],
    ['R.Threshold', { prefIntensityMetric: 'PACE' }, 'speed', 'speed'],
    ['R.Threshold', { prefIntensityMetric: 'VARIABLE' }, 'heartRate', 'speed'],
  ])('gives %s with %j easy steps by %s and hard ones by %s', async (stackId, options, easy, hard) => {
    const { plan, exported } = await start();
    const { steps } = readFit((await exported(plan(stackId), 'FIT', options)).rawPayload);
    expect([steps[0]!.targetType, steps.find((step) => step.wktStepName === 'Threshold')!.targetType]).toEqual([
      easy,
      hard,
    ]);
  });

  it('gives the easy steps the measure of the hard ones while the threshold heart rate is unknown', async () => {
    const { store, athlete, plan, exported } = await start();
    store.put(athletes, { ...athlete, profile: { ...athlete.profile, runLthr: undefined } });
    const options = { prefIntensityMetric: 'POWER', exportHrForLowIntensity: true };
    const { steps } = readFit((await exported(plan('R.Threshold'), 'FIT', options)).rawPayload);
    expect(new Set(steps.map(({ targetType }) => targetType))).toEqual(new Set(['power']));
  });

  it("aims at the athlete's own threshold in every format", async () => {
    const { plan, exported, athlete } = await start();
    const session = plan('B.Threshold');
    const watts = fitnessIn(athlete, session).watts!;
    const highest = async (type: string) =>
      Math.max(...readCourse((await exported(session, type)).body).map(([, y]) => y!));

    const { steps } = readFit((await exported(session, 'FIT')).rawPayload);
    const { customTargetValueLow } = steps.find((step) => step.wktStepName === 'Threshold')!;
    expect(customTargetValueLow! - 1000).toBe(Math.round(rangeOf('bike', 4, watts).low));
    expect([await highest('ERG'), await highest('MRC')]).toEqual([Math.round(watts), 100]);
    const { steps: elements } = readZwo((await exported(session, 'ZWO')).body);
    expect(elements.find(({ textevent }) => textevent.message === 'Threshold')!.Power).toBe('1.0');
  });

  it('sets no target for the stretch of a test, which no trainer may hold the rider to', async () => {
    const { plan, exported } = await start();
    const session = plan('BIKE_20_MIN_POWER_TEST');
    const { steps } = readFit((await exported(session, 'FIT')).rawPayload);
    const targets = steps.filter(({ targetType }) => targetType === 'open').map(({ wktStepName }) => wktStepName);
    expect(targets).toEqual(['Test']);
    expect((await exported(session, 'ZWO')).body).toMatch(/<FreeRide Duration="1200" Power="1\.0">\s+<textevent/);
    expect((await exported(session, 'ERG')).json().body.response.msg).toContain('no power targets');
  });

  it.each(['B.Threshold', 'R.Threshold', 'S.Threshold'])(
    'turns a main set of %s that a coach has written into one step with that text',
    async (stackId) => {
      const { plan, exported, push, store } = await start();
      const { texts, workout } = prescribe(plan(stackId).recipe!);
      const mainSet = '<p>10 min easy</p><ol><li>3′ uphill &amp; [A_SKIPS]</li></ol>';
      // A run's drills are stored as they were sent, even if nobody has changed them.
      const session = plan(stackId, { texts: { mainSet, ...(stackId[0] === 'R' && { warmUp: texts.warmUp }) } });

      expect((await push(session, 'GARMIN')).statusCode).toBe(200);
      const { steps } = readFit(store.getFile(pushedFileName('GARMIN', session.id))!);
      const labelsOf = (part: Part) => unrolled(workout[part]).map(({ label }) => label);
      expect(steps.map(({ wktStepName }) => wktStepName)).toEqual([
        ...labelsOf('warmUp'),
        'Main set',
        ...labelsOf('coolDown'),
      ]);
      const seconds = secondsOf(unrolled(workout.mainSet));
      expect(steps.find(({ notes }) => notes)).toMatchObject({
        notes: '10 min easy\n1. 3′ uphill & A Skips',
        targetType: 'open',
        durationTime: seconds,
      });
      const { body } = await exported(session, 'ZWO');
      expect(body).toMatch(
        new RegExp(`<FreeRide Duration="${seconds}" .*\\s+.*"10 min easy / 1. 3′ uphill &#38; A Skips"`),
      );
    },
  );

  it('shortens a long text for a watch', async () => {
    const { plan, exported } = await start();
    const long = plan('B.Easy', { texts: { warmUp: `${'🚲'.repeat(70)}` } });
    const [step] = readFit((await exported(long, 'FIT')).rawPayload).steps;
    expect(step!.notes).toBe(`${'🚲'.repeat(62)}…`);
  });

  it('gives a trainer that needs a power one level and the text for a written main set, but not for a test', async () => {
    const { plan, exported } = await start();
    const texts = { mainSet: '<p>5 × 3′ uphill</p><p>Then home</p>' };
    const ride = plan('B.Easy', { texts });
    const seconds = secondsOf(unrolled(prescribe(ride.recipe!).workout.mainSet));
    const [levels, notes] = (await exported(ride, 'ERG')).body.split('[COURSE TEXT]\r\n');
    expect(readCourse(levels!)).toHaveLength(6);
    expect(notes).toMatch(`300\t5 × 3′ uphill / Then home\t${seconds}\r\n`);
    const test = await exported(plan('BIKE_20_MIN_POWER_TEST', { texts }), 'ERG');
    expect(test.json().body.response.msg).toContain('no power targets');
  });

  it('keeps the steps of a text that a coach has changed and changed back', async () => {
    const { plan, exported } = await start();
    const workout = async (texts?: Session['texts']) => (await exported(plan('B.Easy', { texts }), 'ZWO')).body;
    const lines = prescribe(plan('B.Easy').recipe!).texts.mainSet.replace('[SINGLE_LEG_DRILL]', 'Single Leg Drill');
    const mainSet = `<p>${lines.split('\n').join('</p><p></p><p>')}</p>`;
    expect(await workout({ mainSet })).toBe(await workout());
  });

  it.each([
    ['bike', ['0.55', '0.68', '0.83', '1.0', '1.13', '1.3']],
    ['run', ['0.73', '0.8', '0.93', '1.0', '1.09', '1.15']],
  ])('writes the %s zones into a ZWO file as the texts that clients know', async (sport, texts) => {
    const { plan, exported } = await start();
    const written = new Set<string>();
    for (const { id } of STACKS.filter(({ discipline }) => discipline === sport)) {
      for (const { Power } of readZwo((await exported(plan(id), 'ZWO')).body).steps) written.add(Power);
    }
    expect(written).toEqual(new Set(texts));
  });

  it.each([
    [MARTA, 'METRIC', 25],
    [TOM, 'STANDARD', 22.86],
  ])(
    'names the units of the pool that is in the file, while none is chosen (%#)',
    async ({ id }, poolUnits, meters) => {
      const { plan, exported, preferences } = await start(id);
      expect(await preferences('SWIM')).toMatchObject({ poolLength: 0, poolUnits });
      expect(readFit((await exported(plan('S.Threshold'), 'FIT')).rawPayload).workout.poolLength).toBe(meters);
    },
  );

  it("writes a swim in the pool's units, with steps that end at a wall", async () => {
    const { plan, exported, preferences } = await start(TOM.id);
    const session = plan('S.Threshold');
    const { steps } = readZwo((await exported(session, 'ZWO')).body);
    expect(steps.slice(0, 2)).toMatchObject([{ Distance: '200', Zone: '1' }, { textevent: { message: 'Rest' } }]);

    const inYards = readFit((await exported(session, 'FIT')).rawPayload);
    expect([inYards.workout.poolLength, inYards.steps[0]!.durationDistance]).toEqual([22.86, 182.88]);
    await preferences('SWIM', { poolLength: 50, poolUnits: 'METRIC' });
    const inMeters = readFit((await exported(session, 'FIT')).rawPayload);
    expect([inMeters.workout.poolLength, inMeters.steps[0]!.durationDistance]).toEqual([50, 200]);
    expect((await exported(session, 'ERG')).statusCode).toBe(400);
  });

  it('lets no title break the file or its name', async () => {
    const { plan, exported } = await start();
    const session = plan('B.Easy', { title: `../Größe <b> & "co"\r\n[END] ${'🚴'.repeat(90)}` });
    const zwo = await exported(session, 'ZWO');

    expect(zwo.headers['content-disposition']).toBe('attachment; filename="2026-05-14-grosse-b-co-end.zwo"');
    expect(readZwo(zwo.body).name).toContain('<b> & "co"');
    expect((await exported(session, 'MRC')).body).not.toMatch(/^\[END\]/m);
    expect(readFit((await exported(session, 'FIT')).rawPayload).workout.wktName).toContain('Größe');
  });

  it("refuses bad options, a session without steps and another athlete's", async () => {
    const { plan, exported } = await start();
    const answers = [
      await exported(plan('B.Easy'), 'PDF'),
      await exported(plan('B.Easy'), 'FIT', { defaultAppendMSTime: -5 }),
      await exported(plan('T.Core'), 'FIT'),
      await exported(plan('B.Easy', { recipe: undefined }), 'FIT'),
      await exported(plan('B.Easy', { athleteId: TOM.id }), 'FIT'),
    ];
    expect(answers.map(({ statusCode }) => statusCode)).toEqual([400, 400, 400, 400, 404]);
  });
});

describe('platforms', () => {
  it.each([
    [MARTA, 'B.Easy', 'true', ['ZWIFT', 'GARMIN']],
    [MARTA, 'S.Tempo', 'true', ['GARMIN']],
    [LUCIA, 'R.Easy', 'true', ['GARMIN', 'WAHOO']],
    [MARTA, 'T.Core', 'false', []],
  ])(
    'offers $0.firstName for $1 what can take it',
    async ({ id }, stackId, isWorkoutPushAllowed, workoutPushVendors) => {
      const { plan, send } = await start(id);
      const answer = await send('GET', `${SESSIONS}/${plan(stackId).id}/workouts`);
      expect(answer.json()).toMatchObject({ isWorkoutPushAllowed, workoutPushVendors });
    },
  );

  it('sends with the stored preferences, and only where it can arrive', async () => {
    const { plan, push, preferences, store } = await start();
    const [ride, past] = [plan('B.Easy'), plan('B.Easy', { day: '2026-05-11' })];
    await preferences('bike', { prefIntensityMetric: 'HR' });

    expect((await push(ride, 'GARMIN')).statusCode).toBe(200);
    expect(readFit(store.getFile(pushedFileName('GARMIN', ride.id))!).steps[0]!.targetType).toBe('heartRate');
    expect((await push(ride, 'WAHOO')).json().body.response.msg).toBe('Please connect Wahoo first.');
    expect((await push(past, 'ZWIFT')).statusCode).toBe(400);
    expect((await push(plan('S.Tempo'), 'ZWIFT')).statusCode).toBe(400);
  });
});

it("keeps preferences by discipline, and a session gets its own discipline's", async () => {
  const { plan, preferences } = await start();
  await preferences('run', { prefExportFileType: 'ZWO', prefIntensityMetric: 'HR', defaultPrependWUTime: 120 });
  await expect(preferences('run', { defaultPrependWUTime: 'abc' })).rejects.toThrow('whole number');

  expect(await preferences(`session/${plan('R.Easy').id}`)).toMatchObject({
    prefExportFileType: 'ZWO',
    prefIntensityMetric: 'POWER',
    defaultPrependWUTime: 120,
  });
  expect(await preferences('bike')).toMatchObject({ prefExportFileType: 'FIT', defaultPrependWUTime: 0 });
});
