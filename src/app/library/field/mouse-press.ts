import { linkedSignal, Service, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { fromEvent, map, race, startWith, switchMap, take, timer } from 'rxjs';

/** After this time, the button counts as released: a select's own list and a drag suppress the `mouseup` event. */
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
   * Follows `source`, except during a press: if an error line appeared or disappeared then, the button would move away
   * from the pointer.
   */
  steady<Value>(source: () => Value): Signal<Value> {
    return linkedSignal<{ value: Value; isHeld: boolean }, Value>({
      source: () => ({ value: source(), isHeld: this.isDown() }),
      computation: ({ value, isHeld }, shown) => (isHeld && shown ? shown.value : value),
    });
  }
}
