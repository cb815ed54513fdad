import { linkedSignal, type Signal } from '@angular/core';

/**
 * Draws a long list in parts, since drawing all rows at once takes too long on a slow device. `drawn` has the first
 * rows, and `step` more after each call of `grow`. Rows that are already drawn stay when the list changes.
 */
export function growingList<Row>(all: Signal<Row[]>, idOf: (row: Row) => unknown, step: number) {
  const add = (rows: Row[], before: Row[] = []) => {
    const ids = new Set(before.map(idOf));
    let added = 0;
    const end = rows.findIndex((row) => !ids.has(idOf(row)) && ++added > step);
    return end < 0 ? rows : rows.slice(0, end);
  };
  const drawn = linkedSignal<Row[], Row[]>({
    source: all,
    computation: (rows, previous) => add(rows, previous?.value),
  });
  return { drawn: drawn.asReadonly(), grow: () => drawn.update((before) => add(all(), before)) };
}
