import { linkedSignal, Service, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { fromEvent, map, race, startWith, switchMap, take, timer } from 'rxjs';

/**
 * The mouse button counts as released after this time at the latest: a `mouseup` event may be missing, as after a drag
 * or a press on a select's own list.
 */
const LONGEST_PRESS_MS = 1000;

const onPage = (type: string) => fromEvent(document, type, { capture: true });

@Service()
export class MousePress {
  readonly isDown = toSignal(
    onPage('mousedown').pipe(
      switchMap(() =>
        race(onPage('mouseup'), timer(LONGEST_PRESS_MS)).pipe(
          take(1),
          map(() => false),
          startWith(true),
        ),
      ),
    ),
    { initialValue: false },
  );

  /**
   * Returns a signal that follows `source`, but doesn't change while the mouse button is down. If an error line
   * appeared or disappeared during a press, the pressed button would move away from the pointer.
   */
  steady<Value>(source: () => Value): Signal<Value> {
    return linkedSignal<{ value: Value; isHeld: boolean }, Value>({
      source: () => ({ value: source(), isHeld: this.isDown() }),
      computation: ({ value, isHeld }, shown) => (isHeld && shown ? shown.value : value),
    });
  }
}
