import { animationFrames, delay, type Observable, switchMap, take } from 'rxjs';

/** Starts the stream once the next frame is on the screen. Sending a request takes time that a page need not wait for. */
export function afterPaint<Value>(stream: Observable<Value>): Observable<Value> {
  return animationFrames().pipe(
    take(1),
    delay(0),
    switchMap(() => stream),
  );
}
