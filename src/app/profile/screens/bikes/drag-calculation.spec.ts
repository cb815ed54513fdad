import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { form } from '@angular/forms/signals';
import { Subject } from 'rxjs';
import { expect, it, vi } from 'vitest';
import type { BikeCdaMatrix } from '#core/profile/profile.records';
import { DRAG_FIELDS, type DragField, recordOf } from '../../bike-tables';
import { dragTextsOf } from './bike-draft';
import { DragCalculation } from './drag-calculation';

const matrixOf = (value: number): BikeCdaMatrix => recordOf(['baseCda', ...DRAG_FIELDS], () => value);

function start(stored?: BikeCdaMatrix) {
  const fields = TestBed.runInInjectionContext(() => form(signal(dragTextsOf(stored))));
  const requests: { cda: number | null; answer: Subject<BikeCdaMatrix> }[] = [];
  const drag = new DragCalculation(fields, (cda) => {
    requests.push({ cda, answer: new Subject() });
    return requests.at(-1)!.answer;
  });
  drag.startFrom({ manualMatrix: stored });
  function type(field: DragField, text: string): void {
    fields[field]().controlValue.set(text);
    drag.manuallyUpdated = true;
  }
  const requested = (count: number) => vi.waitUntil(() => requests[count - 1], { interval: 1 });
  return { drag, requests, requested, type, values: fields().value };
}

it('takes the latest calculation, whichever answers last', async () => {
  const { drag, requests, values } = start();
  drag.calculate();
  const settled = drag.settle();
  requests[1]!.answer.next(matrixOf(0.25));
  requests[0]!.answer.next(matrixOf(0.4));
  expect([await settled, drag.baseCda, values().climbingCdaYaw20]).toEqual([true, 0.25, '0.25']);
});

it('calculates what is missing around a typed value', async () => {
  const { drag, requested, type, values } = start();
  type('standardCdaYaw5', '0.2');
  const settled = drag.settle();
  (await requested(1)).answer.next(matrixOf(0.3));
  expect([await settled, drag.baseCda, drag.manuallyUpdated]).toEqual([true, 0.3, true]);
  expect(values()).toMatchObject({ standardCdaYaw0: '0.3', standardCdaYaw5: '0.2' });
});

it('asks again for a typed 0° value whose calculation has failed, and gives up on a second failure', async () => {
  const { drag, requests, requested, type } = start(matrixOf(0.3));
  type('standardCdaYaw0', '0.22');
  drag.calculate(true);
  const settled = drag.settle();
  requests[0]!.answer.error(new Error('No connection'));
  (await requested(2)).answer.error(new Error('No connection'));
  expect([await settled, drag.calculating(), requests[1]!.cda]).toEqual([false, false, 0.22]);
});
