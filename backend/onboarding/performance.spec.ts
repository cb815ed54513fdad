import { expect, it } from 'vitest';
import { athleteOf } from '../account/members.ts';
import { NORA } from '../account/people.ts';
import { volumeOf } from '../account/training-choices.ts';
import { assessments } from '../assessments/entries.ts';
import { keepPlanned } from '../schedule/season/planner.ts';
import { sessions } from '../schedule/sessions.ts';
import { startBackend } from '../testing.ts';
import { finishOnboarding } from './progress.ts';

async function start() {
  const { as, context } = await startBackend();
  const nora = () => athleteOf(context.store, NORA.id);
  return {
    nora,
    save: (sport: string, body: object) => as(NORA.id).send('POST', `/athletesvcs/onboard/user/save${sport}`, { body }),
    entries: () => context.store.ownedBy(assessments, NORA.id),
    planned: () => context.store.ownedBy(sessions, NORA.id),
    finish() {
      finishOnboarding(context.store, NORA.id);
      keepPlanned(context, nora());
    },
  };
}

it.each([
  ['swim', { swimDistance: '400 yards', thresholdValue: '01:30' }, 'MANUAL', { swimSecondsPer100m: 98.425 }],
  ['bike', { bikeDistance: '25 kilometers', bikeDistanceTime: '00:45:00' }, 'tt_25k', { bikeFtp: 195 }],
  ['bike', { bikeDistance: '15 miles', bikeDistanceTime: '01:40:00' }, 'tt_15m', { bikeFtp: 105 }],
  ['run', { runDistance: '1 mile', thresholdValue: '8:00' }, 'MANUAL', { runSecondsPerKm: 298.259, runWatts: 253 }],
  ['run', { runDistance: '1 kilometer', thresholdValue: '5:75' }, 'MANUAL', { runSecondsPerKm: 375 }],
  ['run', { runDistance: '1 kilometer', thresholdValue: '05:' }, 'MANUAL', { runSecondsPerKm: 300 }],
  ['run', { runDistance: '10 kilometers', runDistanceTime: '00:40:00' }, 'tt_10k', { runSecondsPerKm: 245.91 }],
])('makes an assessment of the %s answers %o, and plans only after onboarding', async (sport, body, test, expected) => {
  const { nora, save, entries, planned, finish } = await start();
  await save(sport, body);
  expect(entries()).toMatchObject([{ day: '2026-05-13', result: { sport, test } }]);
  expect(planned()).toEqual([]);
  finish();
  expect({ ...nora().thresholds, ...nora().profile }).toMatchObject(expected);
});

it('keeps the last answers of a day, and nothing of those that no form sends', async () => {
  const { nora, save, entries } = await start();
  const run = (runDistanceTime: string, runDurationLongestSession = '00:45:00') =>
    save('run', { runDistance: '5 kilometers', runDistanceTime, runDurationLongestSession });
  await run('25:00', '01:00:00');
  await run('1:05:00');
  for (const refused of [await run('1:05:01', '02:00:00'), await run('soon'), await run('20:00', '07:00:01')]) {
    expect(refused.json().body.response.msg).toContain('must be');
  }
  expect(entries()).toMatchObject([{ result: { seconds: 3900 } }]);
  expect(nora().longestSeconds).toEqual({ run: 2700 });
});

it('sets the volume by the longest recent run, begins near it, and grows but for the easier fourth week', async () => {
  const volumes = [] as string[];
  const minutes = [] as number[][];
  for (const runDurationLongestSession of ['00:30:00', '01:00:00', '03:00:00']) {
    const { nora, save, planned, finish } = await start();
    await save('run', { runDistance: '5 kilometers', runDistanceTime: '25:00', runDurationLongestSession });
    finish();
    volumes.push(volumeOf(nora()).run.preference);
    const longRuns = planned().filter(({ recipe }) => recipe?.stackId === 'R.Long');
    minutes.push(longRuns.slice(0, 5).map(({ plannedSeconds }) => plannedSeconds / 60));
  }
  expect(volumes).toEqual(['low', 'standard', 'high']);
  expect(minutes).toEqual([
    [35, 40, 45, 40, 50],
    [70, 70, 75, 50, 85],
    [80, 80, 90, 60, 100],
  ]);
});
