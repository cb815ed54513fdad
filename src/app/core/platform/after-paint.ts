import { animationFrames, delay, type Observable, switchMap, take } from 'rxjs';

/** Subscribes to the stream after the next frame is drawn, so that sending a request doesn't delay the page. */
export function afterPaint<Value>(stream: Observable<Value>): Observable<Value> {
  return animationFrames().pipe(
    take(1),
    delay(0),
    switchMap(() => stream),
  );
}
