import { effect, linkedSignal, type Signal } from '@angular/core';
import { of } from 'rxjs';
import { afterPaint } from './after-paint';

/**
 * Draws a long list in parts, since drawing all rows at once takes too long on a slow device. Returns the first rows, and
 * adds up to `step` more in each frame. Rows that are already drawn stay when the list changes.
 */
export function growingList<Row>(all: Signal<Row[]>, idOf: (row: Row) => unknown, step: number): Signal<Row[]> {
  function add(rows: Row[], drawn: Row[] = []): Row[] {
    const ids = new Set(drawn.map(idOf));
    let added = 0;
    return rows.filter((row) => ids.has(idOf(row)) || ++added <= step);
  }
  const rows = linkedSignal<Row[], Row[]>({
    source: all,
    computation: (list, previous) => add(list, previous?.value),
  });
  effect((onCleanup) => {
    if (rows().length === all().length) return;
    const nextStep = afterPaint(of(null)).subscribe(() => rows.update((drawn) => add(all(), drawn)));
    onCleanup(() => nextStep.unsubscribe());
  });
  return rows.asReadonly();
}
