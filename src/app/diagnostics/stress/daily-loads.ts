import { type Day, dayOfStamp } from '#core/time/days';
import { type Amount, amountOf } from './amounts';
import type { LoadKind, LoadMeasure, Sport, TrainingStressMetricsRow } from './stress.records';

export const MEASURE_TEXTS = {
  Rts: 'lib.myMetrics.rts',
  RtsSeven: 'lib.myMetrics.rts7',
  Drv: 'lib.myMetrics.drv',
  readiness: 'lib.myMetrics.readiness',
};

export const LOAD_MEASURES: LoadMeasure[] = ['Rts', 'RtsSeven', 'Drv'];

/** Finds daily rows by discipline and day. If two rows have the same discipline and day, the first counts. */
export class DailyLoads {
  /** The days that have rows, in ascending order. */
  readonly days: Day[];
  private readonly rows = new Map<string, TrainingStressMetricsRow>();

  constructor(rows: TrainingStressMetricsRow[]) {
    const days = new Set<Day>();
    for (const row of rows) {
      const day = dayOfStamp(row.activityDate);
      const key = row.discipline.toLowerCase() + day;
      days.add(day);
      if (!this.rows.has(key)) this.rows.set(key, row);
    }
    this.days = [...days].sort();
  }

  has(sport: Sport, day: Day): boolean {
    return this.rows.has(sport + day);
  }

  valueOf(sport: Sport, day: Day, kind: LoadKind, measure: LoadMeasure): Amount {
    return amountOf(this.rows.get(sport + day)?.[`${kind}${measure}`]);
  }
}
