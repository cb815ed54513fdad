import { formatNumber } from '#core/language/localized-number.pipe';
import { type Day, dayOfStamp } from '#core/time/days';
import { type Amount, amountOf, SPORTS, sumOf } from './amounts';
import type { Side, SportOrComposite, TrainingStressSeries, WeekField } from './stress.records';

export type Details = 'length' | 'zones' | null;

export interface BarSeries {
  side: Side;
  /** The part of the bar, as a message key or a zone's name. Missing if the series is the whole bar. */
  part?: string;
  color: string;
  values: Amount[];
}

const ZONES = [1, 2, 3, 4, 5, 6] as const;

const entriesOf = (answer: TrainingStressSeries[], discipline: SportOrComposite) =>
  answer.filter((entry) => discipline === 'composite' || entry.discipline.toLowerCase() === discipline);

/** Returns the Mondays of a discipline's weeks. For "composite", uses those of the first discipline in the answer. */
export function mondaysOf(answer: TrainingStressSeries[], discipline: SportOrComposite): Day[] {
  return (entriesOf(answer, discipline)[0]?.trainingSessionStress ?? []).map((week) =>
    dayOfStamp(week.startDateOfWeek),
  );
}

/** Returns the series of the planned bars, then those of the actual ones. The parts of a bar go from bottom to top. */
export function barSeriesOf(
  answer: TrainingStressSeries[],
  discipline: SportOrComposite,
  details: Details,
): BarSeries[] {
  const mondays = mondaysOf(answer, discipline);
  const isComposite = discipline === 'composite';

  function valuesOf(field: WeekField, of = discipline): Amount[] {
    const entries = entriesOf(answer, of).slice(0, isComposite ? undefined : 1);
    const weeks = entries.flatMap(({ trainingSessionStress }) => trainingSessionStress ?? []);
    return mondays.map((monday) =>
      sumOf(weeks.filter((week) => dayOfStamp(week.startDateOfWeek) === monday).map((week) => amountOf(week[field]))),
    );
  }

  function partsOf(side: Side): Omit<BarSeries, 'side'>[] {
    const color = (token: string) => `var(--${token}${side === 'Planned' ? '-planned' : ''})`;
    const bar = `bar-${isComposite ? 'all' : discipline}`;
    const total = valuesOf(`total${side}`);

    if (details === 'zones') {
      return ZONES.map((zone) => ({
        part: `Z${zone}`,
        color: `var(--stack-z${zone})`,
        values: valuesOf(`z${zone}${side}`),
      }));
    }
    if (details === 'length') {
      const long = valuesOf(`longSession${side}`);
      const others = total.map((amount, week) => (amount ?? 0) - (long[week] ?? 0));
      return [
        { part: 'lib.myMetrics.longSession', color: color(`${bar}-long`), values: long },
        { part: 'lib.myMetrics.otherSessions', color: color(bar), values: others },
      ];
    }
    if (!isComposite) return [{ color: color(bar), values: total }];
    return SPORTS.map((sport) => ({
      part: `sessionType.${sport}`,
      color: color(`stack-${sport}`),
      values: valuesOf(`total${side}`, sport),
    }));
  }

  return (['Planned', 'Actual'] as const).flatMap((side) => partsOf(side).map((part) => ({ side, ...part })));
}

export function hoursAndMinutes(seconds: number, language: string): string {
  const minutes = Math.round(seconds / 60);
  return `${formatNumber(Math.floor(minutes / 60), language)}:${String(minutes % 60).padStart(2, '0')}`;
}
