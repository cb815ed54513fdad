import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import type { ConnectedMetrics, DailyMetric } from '#schedule/metrics.records';
import { MARTA, TOM } from '../account/people.ts';
import { startBackend } from '../testing.ts';
import { FATIGUE, METRICS, RESTING_HEART_RATE, SLEEP_HOURS } from './catalogue.ts';

const SCHEDULE = '/athletesvcs/athlete/schedule';

async function start(memberId: number) {
  const { send, payloadOf } = (await startBackend()).as(memberId);
  return {
    payloadOf,
    save: (metrics: object) =>
      send('POST', `${SCHEDULE}/savemetricsvalues`, { body: { metrics, metricsDate: '05/13/2026' } }),
    async read(date = '05/13/2026') {
      const { metrics } = await payloadOf<{ metrics: DailyMetric[] }>(
        'GET',
        `${SCHEDULE}/getMetricsDetails?date=${date}`,
      );
      return Object.fromEntries(metrics.flatMap((m) => (m.selectedValue ? [[m.metricId, m.selectedValue]] : [])));
    },
  };
}

it('keeps values by day, and the empty text removes one', async () => {
  const { save, read } = await start(TOM.id);
  await save({ [SLEEP_HOURS.id]: '7.5', [FATIGUE.id]: '3', [RESTING_HEART_RATE.id]: '50' });
  await save({ [RESTING_HEART_RATE.id]: '' });

  expect(await read()).toEqual({ [SLEEP_HOURS.id]: '7.5', [FATIGUE.id]: '3' });
  expect(await read('05/12/2026')).toEqual({});
});

it.each([
  ['an option that does not exist', { [FATIGUE.id]: '9' }],
  ['an unknown metric', { [FATIGUE.id]: '2', 999: '1' }],
  ['what the watch measured', { [FATIGUE.id]: '2', [SLEEP_HOURS.id]: '12' }],
])('refuses %s, and keeps nothing of the request', async (_, metrics) => {
  const { save, read } = await start(MARTA.id);
  const before = await read();
  expect((await save(metrics)).statusCode).toBe(400);
  expect(await read()).toEqual(before);
});

it('keeps the selection, and lists the watch as a source only where it is connected', async () => {
  const [marta, tom] = [await start(MARTA.id), await start(TOM.id)];
  const body = { trackList: [String(SLEEP_HOURS.id), SLEEP_HOURS.id], displayList: [SLEEP_HOURS.id, FATIGUE.id] };
  await marta.payloadOf('POST', `${SCHEDULE}/savemetricstotrack`, { body });

  expect(await marta.payloadOf('POST', `${SCHEDULE}/getmetricstotrack`, { body: {} })).toMatchObject({
    trackList: [SLEEP_HOURS.id],
    displayList: [SLEEP_HOURS.id],
  });
  const sources = await marta.payloadOf<ConnectedMetrics>('GET', `${SCHEDULE}/getConnectedMetrics`);
  expect(sources['Garmin Health']?.filter(({ tracked }) => tracked)).toMatchObject([{ metricId: SLEEP_HOURS.id }]);
  expect(await tom.payloadOf('GET', `${SCHEDULE}/getConnectedMetrics`)).not.toHaveProperty('Garmin Health');
});

it('uses nothing that was measured while health data is refused', async () => {
  const { payloadOf, save, read } = await start(MARTA.id);
  const allow = (healthFlag: number) =>
    payloadOf('POST', '/athletesvcs/athlete/device/allowOrNotHealthDevices', { body: { healthFlag } });
  const measured = await read();

  await allow(0);
  expect(await read()).toEqual({});
  expect(await payloadOf('GET', `${SCHEDULE}/getConnectedMetrics`)).not.toHaveProperty('Garmin Health');
  const days = await payloadOf<{ metrics: object }[]>('POST', `${SCHEDULE}/getmetricsvalues`, { body: {} });
  expect(days.filter(({ metrics }) => SLEEP_HOURS.id in metrics)).toEqual([]);
  await save({ [SLEEP_HOURS.id]: '12' });
  expect(await read()).toEqual({ [SLEEP_HOURS.id]: '12' });

  await allow(1);
  expect(await read()).toEqual(measured);
});

it('sends no name or option that the application cannot translate', () => {
  const texts = readFileSync(new URL('../../src/app/core/i18n/en.json', import.meta.url), 'utf8');
  const sent = METRICS.flatMap(({ name, options = [] }) => [name, ...options]);
  expect(sent.filter((key) => !(key in JSON.parse(texts)))).toEqual([]);
});
