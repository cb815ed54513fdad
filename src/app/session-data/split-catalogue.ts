import type { SplitColumn } from '#core/profile/account.records';

type Column = [parameter: string, displayName: string, shownAtFirst: boolean];

const shown = (parameter: string, label = `sessionSplits.${parameter}`): Column => [parameter, label, true];
const hidden = (parameter: string, label = `sessionSplits.${parameter}`): Column => [parameter, label, false];

const TIMES = [shown('time', 'sessionStats.time'), hidden('cumulativeTime'), shown('movingTime')];
const PACES = [shown('avgPace'), shown('avgMovingPace'), shown('bestPace')];
const COURSE = [shown('distance', 'sessionStats.distance'), shown('elevGain'), hidden('elevLoss')];
const SENSORS = [shown('avgHR'), hidden('maxHR'), shown('avgCadence'), hidden('maxCadence'), shown('avgTemp')];

/**
 * The columns of each discipline. In the choices that members have stored, a column's id is its position in the list,
 * counted from 1. So add columns only at the end of a list, and none to the groups above. Names have a meaning too:
 * columns that end in "Power" or "GAP" can replace those that end in "Speed" or "Pace" (`applicable` in
 * `column-rules.ts`). Each column needs a source in `split-values.ts`.
 */
const CATALOGUE: Record<string, Column[]> = {
  SWIM: [
    ...TIMES,
    shown('stroke'),
    shown('lengths'),
    shown('distance'),
    hidden('avgDistancePerStroke'),
    ...PACES,
    shown('avgSwolf'),
    hidden('avgHR'),
    hidden('maxHR'),
    hidden('totalStrokes'),
    shown('avgStrokeRate'),
    hidden('maxStrokeRate'),
    hidden('avgStrokesPerLap'),
    shown('calories'),
  ],
  BIKE: [
    ...TIMES,
    ...COURSE,
    shown('avgPower'),
    shown('avgMovingPower'),
    shown('maxPower'),
    shown('avgSpeed'),
    shown('avgMovingSpeed'),
    shown('maxSpeed'),
    ...SENSORS,
    hidden('calories'),
  ],
  RUN: [
    ...TIMES,
    ...COURSE,
    shown('avgGAPower', 'sessionSplits.avgPower'),
    hidden('avgMovingGAPower', 'sessionSplits.avgMovingPower'),
    shown('bestGAPower', 'sessionSplits.bestPower'),
    shown('avgGAP'),
    shown('avgMovingGAP'),
    shown('bestGAP'),
    ...PACES,
    ...SENSORS,
    hidden('calories', 'sessionStats.calories'),
  ],
};

/** Returns all columns of a discipline. `shownIds` are the ids of those that the member has chosen to see, in order. */
export function builtInColumns(discipline: string, shownIds?: number[]): SplitColumn[] {
  const catalogue = CATALOGUE[discipline.toUpperCase()] ?? [];
  const order = shownIds ?? catalogue.flatMap(([, , shownAtFirst], index) => (shownAtFirst ? [index + 1] : []));
  return catalogue.map(([parameter, displayName], index) => {
    const displayOrder = order.indexOf(index + 1) + 1;
    return { parameter, displayName, displayStatus: displayOrder > 0, selectionOrder: index + 1, displayOrder };
  });
}
