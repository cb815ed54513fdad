import { addDays, type Day, mondayOf } from '#core/time/days';
import { type Amount, scoresOn, SPORTS, sumOf, toTenth } from './amounts';
import { type DailyLoads, LOAD_MEASURES, MEASURE_TEXTS } from './daily-loads';
import { LOOK_BACK_DAYS, readinessScore, type SummaryMeasure } from './readiness';
import type { LoadMeasure, Sport, TavrinWeek } from './stress.records';

type Kind = 'actual' | 'planned';

export interface ViewChoice {
  /** The chosen disciplines, in the order swim, bike, run. */
  sports: Sport[];
  /** Null shows actual and planned values side by side. */
  measureType: Kind | null;
  measure: LoadMeasure;
  details: 'aggregated' | 'discipline';
}

export interface DailySeries {
  /** A series and its continuation have the same key, and are hidden together. */
  key: string;
  /** The words of the series' name. Some are message keys, others are shown unchanged. */
  words: string[];
  /** Whether this continues an actual series with planned values, from today on. */
  isContinuation?: boolean;
  shape: 'line' | 'mean' | 'load' | 'area' | 'stacked' | 'readiness' | 'score';
  color: string;
  values: Amount[];
}

interface Source extends ViewChoice {
  loads: DailyLoads;
  /** The visible days. */
  days: Day[];
  today: Day;
}

type Pass = Kind | 'continuation';

const TOKENS: Record<SummaryMeasure, string> = { Rts: 'rts', RtsSeven: 'rts7', Drv: 'drv', readiness: 'readiness' };
const LOAD_SHAPES: Record<LoadMeasure, DailySeries['shape']> = { Rts: 'line', RtsSeven: 'mean', Drv: 'load' };
const SPORT_LOOKS = {
  swim: { name: 'Swim', actual: '#009dff', planned: '#7fceff' },
  bike: { name: 'Bike', actual: '#ff7600', planned: '#ffba7f' },
  run: { name: 'Run', actual: '#23c460', planned: '#88e9ad' },
};

const colorOf = (measure: SummaryMeasure, pass: Pass) =>
  `var(--chart-${TOKENS[measure]}${pass === 'actual' ? '' : '-planned'})`;
const rounded = (amount: Amount) => (amount === null ? null : toTenth(amount));

/** Returns one value of a series. A continuation starts with today's actual value, so that the two curves meet. */
function valueIn({ loads, today }: Source, pass: Pass, sport: Sport, day: Day, measure: LoadMeasure): Amount {
  if (pass !== 'continuation') return loads.valueOf(sport, day, pass, measure);
  return day < today ? null : loads.valueOf(sport, day, day === today ? 'actual' : 'blended', measure);
}

function totalIn(source: Source, pass: Pass, day: Day, measure: LoadMeasure): Amount {
  const { loads, sports, today } = source;
  const amounts = sports.map((sport) => {
    if (pass === 'actual' && day > today) return null;
    const amount = valueIn(source, pass, sport, day, measure);
    return pass === 'continuation' && day <= today ? amount : (amount ?? (loads.has(sport, day) ? 0 : null));
  });
  return sumOf(amounts);
}

function readinessOfOne(source: Source, pass: Pass, day: Day): Amount {
  const sport = source.sports[0]!;
  const [rts, rtsSeven, load] = LOAD_MEASURES.map((measure) => valueIn(source, pass, sport, day, measure));
  if (rts == null || rtsSeven == null || load == null || (!load && !rts)) return null;
  const earlier = (kind: Kind | 'blended') => source.loads.valueOf(sport, addDays(day, -LOOK_BACK_DAYS), kind, 'Drv');
  return readinessScore(load, rts, rtsSeven, earlier('actual') || earlier(pass === 'continuation' ? 'blended' : pass));
}

function readinessOfSeveral(source: Source, pass: Pass, day: Day): Amount {
  const loadOn = (on: Day) =>
    totalIn(source, 'actual', on, 'Drv') || totalIn(source, pass === 'actual' ? 'planned' : pass, on, 'Drv');
  const [load, rts, rtsSeven] = [
    loadOn(day),
    totalIn(source, pass, day, 'Rts'),
    totalIn(source, pass, day, 'RtsSeven'),
  ];
  return load && rts && rtsSeven ? readinessScore(load, rts, rtsSeven, loadOn(addDays(day, -LOOK_BACK_DAYS))) : null;
}

/** Returns the series of the three load measures and of readiness, for one discipline or for the sum of several. */
function allMeasures(source: Source, pass: Pass): DailySeries[] {
  const { sports, days } = source;
  const isOne = sports.length === 1;
  const series = (key: SummaryMeasure, shape: DailySeries['shape'], values: Amount[]): DailySeries => ({
    key,
    words: [MEASURE_TEXTS[key]],
    isContinuation: pass === 'continuation',
    shape,
    color: colorOf(key, pass),
    values,
  });
  const amountOn = (day: Day, measure: LoadMeasure) =>
    rounded(isOne ? valueIn(source, pass, sports[0]!, day, measure) : totalIn(source, pass, day, measure));
  const readinessAfter = (day?: Day) => (day ? (isOne ? readinessOfOne : readinessOfSeveral)(source, pass, day) : null);

  return [
    ...LOAD_MEASURES.map((measure) =>
      series(
        measure,
        LOAD_SHAPES[measure],
        days.map((day) => amountOn(day, measure)),
      ),
    ),
    // A day's readiness is calculated from the values of the day before.
    series(
      'readiness',
      'readiness',
      days.map((_, index) => readinessAfter(days[index - 1])),
    ),
  ];
}

function plannedBesideActual({ loads, sports, days, measure }: Source): DailySeries[] {
  return (['actual', 'planned'] as const).map((kind) => ({
    key: kind + measure,
    words: [`sessionZones.${kind}`, MEASURE_TEXTS[measure]],
    shape: 'area',
    color: colorOf(measure, kind),
    values: days.map((day) => rounded(sumOf(sports.map((sport) => loads.valueOf(sport, day, kind, measure))))),
  }));
}

/**
 * Returns a series for each discipline, actual or planned, to be stacked. Both stacks have today's actual values, so
 * that they join.
 */
function byDiscipline({ loads, sports, days, measure, today }: Source, kind: Kind): DailySeries[] {
  const isContinuation = kind === 'planned';
  return sports.map((sport) => ({
    key: sport,
    words: [SPORT_LOOKS[sport].name],
    isContinuation,
    shape: 'stacked',
    color: SPORT_LOOKS[sport][kind],
    values: days.map((day) =>
      isContinuation && day < today
        ? null
        : rounded(loads.valueOf(sport, day, day === today ? 'actual' : kind, measure)),
    ),
  }));
}

function viewOf(source: Source): DailySeries[] {
  const { sports, details, measureType } = source;
  if (sports.length !== 1 && details === 'discipline') {
    return [...byDiscipline(source, 'actual'), ...byDiscipline(source, 'planned')];
  }
  if (!measureType) return plannedBesideActual(source);
  return [
    ...allMeasures(source, measureType),
    ...(measureType === 'actual' ? allMeasures(source, 'continuation') : []),
  ];
}

/** Returns the weekly Tavrin scores. They exist for each discipline and for all three together, but not for two. */
function tavrinLine({ sports, days }: Source, weeks: TavrinWeek[]): DailySeries[] {
  if (sports.length !== 1 && sports.length !== SPORTS.length) return [];
  const values = scoresOn(days, weeks, sports.length === 1 ? sports[0]! : 'composite');
  return [{ key: 'tavrin', words: ['weekly.tavrinScore'], shape: 'score', color: 'var(--chart-score)', values }];
}

export const dailySeriesOf = (source: Source, weeks: TavrinWeek[]): DailySeries[] => [
  ...viewOf(source),
  ...tavrinLine(source, weeks),
];

/** Returns the series that the tooltip lists for a day, without continuations that only repeat the actual value. */
export function seriesWithValueAt(series: DailySeries[], index: number): DailySeries[] {
  const repeats = ({ key, values }: DailySeries) =>
    series.some((other) => other.key === key && !other.isContinuation && other.values[index] === values[index]);
  return series.filter((one) => one.values[index] != null && !(one.isContinuation && repeats(one)));
}

export interface WeekOfSeries {
  monday: Day;
  means: { series: DailySeries; mean: number }[];
}

/** Returns the mean values of each week, for a summary. Like the tooltip, leaves out repeated and missing values. */
export function weeklyMeansOf(days: Day[], series: DailySeries[]): WeekOfSeries[] {
  const mondays = days.map(mondayOf);
  const listed = days.map((_, index) => seriesWithValueAt(series, index));
  const weeks = [...new Set(mondays)].map((monday) => ({
    monday,
    means: series.flatMap((one) => {
      const values = one.values.filter((_, index) => mondays[index] === monday && listed[index]!.includes(one));
      return values.length ? { series: one, mean: sumOf(values)! / values.length } : [];
    }),
  }));
  return weeks.filter(({ means }) => means.length);
}
