import type { LineSeriesOption } from 'echarts/charts';
import { addDays } from '#core/time/days';
import { readinessOption } from '../screens/readiness/readiness-option';
import { DailyLoads } from './daily-loads';
import { daysWithin, scrolled, windowAround, zoomed } from './day-window';
import { deltaValue, readinessScore, summaryText, summaryValue } from './readiness';
import { dailySeriesOf, seriesWithValueAt, type ViewChoice, weeklyMeansOf } from './readiness-series';
import { stampOf } from './stamps';
import type { TrainingStressMetricsRow, TrainingStressSeries } from './stress.records';
import { barSeriesOf, hoursAndMinutes, mondaysOf } from './weekly-series';

const TODAY = '2026-05-13';

describe('weekly bars', () => {
  const [first, second] = [stampOf('2026-05-04'), stampOf('2026-05-11')];
  const answer: TrainingStressSeries[] = [
    {
      discipline: 'BIKE',
      trainingSessionStress: [
        { startDateOfWeek: first, totalPlanned: 300, totalActual: 280, longSessionActual: 100 },
        { startDateOfWeek: second, totalPlanned: 310, totalActual: 90, longSessionActual: null },
      ],
    },
    { discipline: 'Swim', trainingSessionStress: [{ startDateOfWeek: second, totalPlanned: 50, totalActual: 40 }] },
  ];

  it.each([
    ['bike', null, [[280, 90]]],
    [
      'bike',
      'length',
      [
        [100, null],
        [180, 90],
      ],
    ],
    [
      'composite',
      null,
      [
        [0, 40],
        [280, 90],
        [0, 0],
      ],
    ],
    [
      'composite',
      'length',
      [
        [100, null],
        [180, 130],
      ],
    ],
  ] as const)('stacks what was done in %s by %s', (discipline, details, expected) => {
    const actual = barSeriesOf(answer, discipline, details).filter(({ side }) => side === 'Actual');
    expect(actual.map(({ values }) => values)).toEqual(expected);
  });

  it.each(['America/Los_Angeles', 'Europe/Berlin', 'Asia/Tokyo'])('starts a week on its Monday in %s', (zone) => {
    vi.stubEnv('TZ', zone);
    const [winter, summer] = [new Date(2026, 1, 2).getTime(), new Date(2026, 6, 6).getTime()];
    vi.unstubAllEnvs();
    const weeks = [winter, stampOf('2026-02-09'), summer].map((startDateOfWeek) => ({ startDateOfWeek }));
    expect(winter).not.toBe(stampOf('2026-02-02'));
    expect(mondaysOf([{ discipline: 'bike', trainingSessionStress: weeks }], 'bike')).toEqual([
      '2026-02-02',
      '2026-02-09',
      '2026-07-06',
    ]);
  });

  it('has no weeks for a discipline that the answer lacks', () => expect(mondaysOf(answer, 'run')).toEqual([]));

  it('writes hours and minutes', () =>
    expect([0, 5400, 7199].map((seconds) => hoursAndMinutes(seconds, 'en'))).toEqual(['0:00', '1:30', '2:00']));
});

it.each([
  [120, 100, 80, null, 7.5],
  [120, 100, 80, 150, 3.5],
  [120, 100, 80, 125, 7.5],
  [200, 150, 100, 220, 6.9],
  [100, 150, 130, null, 3],
  [90, 100, 100, null, 4.4],
  [50, 20, 20, null, 10],
  [150, 150, 150, null, 5],
])('scores a load of %d with RTS %d and RTS7 %d, after %s, as %d', (load, rts, rtsSeven, earlier, score) =>
  expect(readinessScore(load, rts, rtsSeven, earlier)).toBe(score),
);

describe('daily series', () => {
  const row = (discipline: string, offset: number, actualRts: number | null): TrainingStressMetricsRow => ({
    discipline,
    activityDate: stampOf(addDays(TODAY, offset)),
    ...(actualRts !== null && { actualRts, actualRtsSeven: 80, actualDrv: 120 }),
    ...{ plannedRts: 70, plannedRtsSeven: 70, plannedDrv: 70 },
    ...{ blendedRts: 150, blendedRtsSeven: 150, blendedDrv: 150 },
  });
  const rows = ['Bike', 'run'].flatMap((sport) => [100, 160, null, null].map((rts, day) => row(sport, day - 1, rts)));
  const loads = new DailyLoads([...rows, row('BIKE', 0, 999)]);
  const seriesOf = (choice: Partial<ViewChoice>) =>
    dailySeriesOf(
      {
        loads,
        days: loads.days,
        today: TODAY,
        sports: ['bike'],
        measureType: 'actual',
        measure: 'Rts',
        details: 'aggregated',
        ...choice,
      },
      [{ startDateOfWeek: stampOf('2026-05-12'), tavrinScores: { bike: 91 } }],
    );

  it.each<[Partial<ViewChoice>, string, (number | null)[][]]>([
    [
      {},
      'Rts',
      [
        [100, 160, null, null],
        [null, 160, 150, 150],
      ],
    ],
    [
      {},
      'readiness',
      [
        [null, 7.5, 5, null],
        [null, null, 5, 5],
      ],
    ],
    [{}, 'tavrin', [[91, null, null, null]]],
    [{ measureType: 'planned' }, 'Drv', [[70, 70, 70, 70]]],
    [
      { sports: ['bike', 'run'] },
      'Rts',
      [
        [200, 320, null, null],
        [null, 320, 300, 300],
      ],
    ],
    [{ sports: ['bike', 'run'] }, 'tavrin', []],
    // The readiness of several disciplines is based on the actual load for as long as there is one.
    [{ sports: ['bike', 'run'], measureType: 'planned' }, 'readiness', [[null, 9.2, 9.2, 5]]],
    [{ sports: ['swim', 'run'], measureType: null }, 'actualRts', [[100, 160, null, null]]],
    [
      { sports: ['bike', 'run'], details: 'discipline' },
      'run',
      [
        [100, 160, null, null],
        [null, 160, 70, 70],
      ],
    ],
    [{ sports: [], measureType: 'planned' }, 'Rts', [[0, 0, 0, 0]]],
  ])('with %j draws %s', (choice, key, values) =>
    expect(
      seriesOf(choice)
        .filter((series) => series.key === key)
        .map((series) => series.values),
    ).toEqual(values),
  );

  it('tells RTS and RTS7 apart by more than their colours', () => {
    const { series } = readinessOption(loads.days, seriesOf({}), ({ key }) => key, 'en');
    const [rts, rtsSeven] = (series as LineSeriesOption[]).map(({ lineStyle }) => lineStyle!.width!);
    expect(rtsSeven).toBeGreaterThan(rts!);
  });

  it("names today's values once", () =>
    expect(seriesWithValueAt(seriesOf({}), 1).map(({ key }) => key)).toEqual(['Rts', 'RtsSeven', 'Drv', 'readiness']));

  it('averages each week, and does not mix what was done with what is planned', () => {
    const [curve] = seriesOf({});
    const [done, planned] = [{ values: [10, 20, 30, null] }, { values: [null, null, 30, 50], isContinuation: true }];
    const days = [-4, -3, -2, -1].map((offset) => addDays(TODAY, offset));
    const weeks = weeklyMeansOf(
      days,
      [done, planned].map((changes) => ({ ...curve!, ...changes })),
    );
    expect(weeks.map(({ monday, means }) => [monday, ...means.map(({ mean }) => mean)])).toEqual([
      ['2026-05-04', 15],
      ['2026-05-11', 30, 50],
    ]);
  });

  it('sums up a day, and gives no readiness to a discipline that is not trained', () => {
    expect(summaryValue(loads, ['bike', 'run'], 'Rts', '2026-05-12')).toBe(200);
    expect(summaryValue(loads, ['bike'], 'readiness', '2026-05-12')).toBe(7.5);
    expect(summaryValue(loads, ['swim'], 'readiness', TODAY)).toBeUndefined();
    expect(deltaValue(loads, ['bike'], 'Rts', TODAY)).toBe(60);
  });

  it('gives the lowest readiness when the load has dropped to nothing', () => {
    const stopped = new DailyLoads([row('run', -14, 100), row('run', 0, null)]);
    expect(summaryValue(stopped, ['run'], 'readiness', TODAY)).toBe(1);
  });
});

it.each([
  [200, 'Drv', 2, 'high'],
  [220, 'Drv', 2, 'veryHigh'],
  [7, 'readiness', 3, 'high'],
  [0, 'Rts', 0, 'veryLow'],
] as const)('calls %d of %s in %d disciplines %s', (value, measure, count, level) =>
  expect(summaryText(value, measure, count)).toBe(`lib.myMetrics.${level}`),
);

it('zooms around the middle, and scrolls by the unit of its level', () => {
  const month = windowAround(TODAY);
  const quarter = zoomed(month, 1);
  const year = zoomed(zoomed(quarter, 1), 1);
  const edges = ['2026-04-28', '2026-04-29', '2026-05-28', '2026-05-29'];

  expect(daysWithin(edges, month)).toEqual(edges.slice(1, 3));
  expect([zoomed(quarter, -1), zoomed(month, -1), zoomed(year, 1)]).toEqual([month, month, year]);
  expect([month, quarter, year].map((one) => scrolled(one, -2).endDate)).toEqual([
    '2026-05-26',
    '2026-06-13',
    '2026-09-09',
  ]);
  expect(scrolled({ zoomLevel: 3, endDate: '2026-03-31' }, -1).endDate).toBe('2026-02-28');
});
