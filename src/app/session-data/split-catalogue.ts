import type { SplitColumn } from '#core/profile/account.records';

/** A column's place in its list, from 1, is its id in stored choices: add at the end only. */
const CATALOGUE: Record<string, [parameter: string, displayName: string, shownAtFirst: boolean][]> = {
  SWIM: [
    ['time', 'sessionStats.time', true],
    ['cumulativeTime', 'sessionSplits.cumulativeTime', false],
    ['movingTime', 'sessionSplits.movingTime', true],
    ['stroke', 'sessionSplits.stroke', true],
    ['lengths', 'sessionSplits.lengths', true],
    ['distance', 'sessionSplits.distance', true],
    ['avgDistancePerStroke', 'sessionSplits.avgDistancePerStroke', false],
    ['avgPace', 'sessionSplits.avgPace', true],
    ['avgMovingPace', 'sessionSplits.avgMovingPace', true],
    ['bestPace', 'sessionSplits.bestPace', true],
    ['avgSwolf', 'sessionSplits.avgSwolf', true],
    ['avgHR', 'sessionSplits.avgHR', false],
    ['maxHR', 'sessionSplits.maxHR', false],
    ['totalStrokes', 'sessionSplits.totalStrokes', false],
    ['avgStrokeRate', 'sessionSplits.avgStrokeRate', true],
    ['maxStrokeRate', 'sessionSplits.maxStrokeRate', false],
    ['avgStrokesPerLap', 'sessionSplits.avgStrokesPerLap', false],
    ['calories', 'sessionSplits.calories', true],
  ],
  BIKE: [
    ['time', 'sessionStats.time', true],
    ['cumulativeTime', 'sessionSplits.cumulativeTime', false],
    ['movingTime', 'sessionSplits.movingTime', true],
    ['distance', 'sessionStats.distance', true],
    ['elevGain', 'sessionSplits.elevGain', true],
    ['elevLoss', 'sessionSplits.elevLoss', false],
    ['avgPower', 'sessionSplits.avgPower', true],
    ['avgMovingPower', 'sessionSplits.avgMovingPower', true],
    ['maxPower', 'sessionSplits.maxPower', true],
    ['avgSpeed', 'sessionSplits.avgSpeed', true],
    ['avgMovingSpeed', 'sessionSplits.avgMovingSpeed', true],
    ['maxSpeed', 'sessionSplits.maxSpeed', true],
    ['avgHR', 'sessionSplits.avgHR', true],
    ['maxHR', 'sessionSplits.maxHR', false],
    ['avgCadence', 'sessionSplits.avgCadence', true],
    ['maxCadence', 'sessionSplits.maxCadence', false],
    ['avgTemp', 'sessionSplits.avgTemp', true],
    ['calories', 'sessionSplits.calories', false],
  ],
  RUN: [
    ['time', 'sessionStats.time', true],
    ['cumulativeTime', 'sessionSplits.cumulativeTime', false],
    ['movingTime', 'sessionSplits.movingTime', true],
    ['distance', 'sessionStats.distance', true],
    ['elevGain', 'sessionSplits.elevGain', true],
    ['elevLoss', 'sessionSplits.elevLoss', false],
    ['avgGAPower', 'sessionSplits.avgPower', true],
    ['avgMovingGAPower', 'sessionSplits.avgMovingPower', false],
    ['bestGAPower', 'sessionSplits.bestPower', true],
    ['avgGAP', 'sessionSplits.avgGAP', true],
    ['avgMovingGAP', 'sessionSplits.avgMovingGAP', true],
    ['bestGAP', 'sessionSplits.bestGAP', true],
    ['avgPace', 'sessionSplits.avgPace', true],
    ['avgMovingPace', 'sessionSplits.avgMovingPace', true],
    ['bestPace', 'sessionSplits.bestPace', true],
    ['avgHR', 'sessionSplits.avgHR', true],
    ['maxHR', 'sessionSplits.maxHR', false],
    ['avgCadence', 'sessionSplits.avgCadence', true],
    ['maxCadence', 'sessionSplits.maxCadence', false],
    ['avgTemp', 'sessionSplits.avgTemp', true],
    ['calories', 'sessionStats.calories', false],
  ],
};

/** A discipline's columns. `shownIds` are those that a member has chosen, in their order. */
export function builtInColumns(discipline: string, shownIds?: number[]): SplitColumn[] {
  const catalogue = CATALOGUE[discipline.toUpperCase()] ?? [];
  const shown = shownIds ?? catalogue.flatMap(([, , shownAtFirst], index) => (shownAtFirst ? [index + 1] : []));
  return catalogue.map(([parameter, displayName], index) => {
    const displayOrder = shown.indexOf(index + 1) + 1;
    return { parameter, displayName, displayStatus: displayOrder > 0, selectionOrder: index + 1, displayOrder };
  });
}
