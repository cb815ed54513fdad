import { isAlike } from '#core/edits';
import { isTrue } from '#core/flag';
import type { SplitColumn, SplitColumnSelection } from '#core/profile/account.records';
import type { ActivitySplit } from '../../../session-data.records';
import { isSplitsDataPresent } from './split-values';

const byCatalogue = (one: SplitColumn, other: SplitColumn) => one.selectionOrder - other.selectionOrder;

export const inCatalogueOrder = (columns: SplitColumn[]): SplitColumn[] => columns.toSorted(byCatalogue);

/**
 * Sorts the shown columns in the member's order. A hidden column follows the shown column that precedes it in the
 * catalogue, if there is one.
 */
export function arranged(answer: SplitColumn[]): SplitColumn[] {
  const columns = inCatalogueOrder(
    answer.map((column) => ({
      ...column,
      displayStatus: isTrue(column.displayStatus),
      selectionOrder: Number(column.selectionOrder),
      displayOrder: Number(column.displayOrder),
    })),
  );
  const shown = columns.filter(({ displayStatus }) => displayStatus);
  const placeOf = ({ selectionOrder }: SplitColumn) =>
    (shown.findLast((other) => other.selectionOrder < selectionOrder) ?? shown[0])?.displayOrder ?? 1;
  return columns
    .map((column) => (column.displayStatus ? column : { ...column, displayOrder: placeOf(column) }))
    .sort((one, other) => one.displayOrder - other.displayOrder);
}

/**
 * Returns the member's choice of columns, to be stored. It includes columns without data in this session, as they may
 * have data in others.
 */
export const selectionsOf = (columns: SplitColumn[]): SplitColumnSelection[] =>
  columns
    .filter(({ displayStatus }) => displayStatus)
    .map(({ selectionOrder }, index) => ({ activitySplitsColumnsId: selectionOrder, displayOrder: index + 1 }));

export const withStatus = (columns: SplitColumn[], parameter: string, displayStatus: boolean): SplitColumn[] =>
  columns.map((column) => (column.parameter === parameter ? { ...column, displayStatus } : column));

/**
 * Applies the member's edits to the stored columns, which may have been changed elsewhere in the meantime. The edits
 * are the differences between `before` and `edited`, both in the order of the columns and in which of them are shown.
 */
export function withColumnEdits(stored: SplitColumn[], before: SplitColumn[], edited: SplitColumn[]): SplitColumn[] {
  const names = (columns: SplitColumn[]) => columns.map(({ parameter }) => parameter);
  const isShown = (columns: SplitColumn[], { parameter }: SplitColumn) =>
    columns.find((column) => column.parameter === parameter)?.displayStatus;
  return (isAlike(names(before), names(edited)) ? stored : edited).map((column) => {
    const [former, now] = [isShown(before, column), isShown(edited, column)];
    return { ...column, displayStatus: (now === former ? isShown(stored, column) : now) ?? column.displayStatus };
  });
}

/** Moves a column before or after `neighbour`, or to the start if there is none. A hidden column becomes visible. */
export function placed(
  columns: SplitColumn[],
  column: SplitColumn,
  side: 'before' | 'after',
  neighbour: SplitColumn | undefined,
): SplitColumn[] {
  const others = columns.filter(({ parameter }) => parameter !== column.parameter);
  const index = others.findIndex(({ parameter }) => parameter === neighbour?.parameter);
  return others.toSpliced(Math.max(0, index + Number(side === 'after')), 0, { ...column, displayStatus: true });
}

/** Returns the columns that are useful for these splits, whether shown or hidden. */
export function applicable(
  columns: SplitColumn[],
  splits: ActivitySplit[],
  sessionType: string,
  isMovingTimePresent: boolean,
): SplitColumn[] {
  const skipped = [
    ...(sessionType === 'swim' ? [] : lesserMetric(columns, splits)),
    ...(sessionType === 'bike' && !isMovingTimePresent ? ['avgMovingSpeed', 'avgMovingPower'] : []),
  ];
  return columns.filter(({ parameter }) => !skipped.includes(parameter) && isSplitsDataPresent(splits, parameter));
}

/**
 * Returns the columns to omit: the speeds of a ride with power, and the paces of a run with grade-adjusted pace. If the
 * first lap of a ride has a speed but no power, the power columns are omitted instead.
 */
function lesserMetric(columns: SplitColumn[], splits: ActivitySplit[]): string[] {
  const parameters = inCatalogueOrder(columns).map(({ parameter }) => parameter);
  const ending = (pattern: RegExp) => parameters.filter((parameter) => pattern.test(parameter));
  const [adjusted, plain, adjustedPaces] = [ending(/(Power|GAP)$/), ending(/(Speed|Pace)$/), ending(/GAP$/)];
  const opensWith = ([first]: string[]) => !!first && isSplitsDataPresent(splits.slice(0, 1), first);

  if (adjusted.length === plain.length && !opensWith(adjusted) && opensWith(plain)) return adjusted;
  const standIns = adjustedPaces.length ? adjustedPaces : adjusted;
  return standIns.some((parameter) => isSplitsDataPresent(splits, parameter)) ? plain : [];
}
