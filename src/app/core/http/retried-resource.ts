import { inject, type ResourceRef } from '@angular/core';
import { rxResource, type RxResourceOptions, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Freshness } from './freshness';

/**
 * Like `rxResource`, but reads again after a failure, whenever data may be out of date. For a reading whose failure shows
 * no `<lib-load-error [reading]>`, which does the same.
 */
export function retriedResource<Value, Params>(
  options: RxResourceOptions<Value, Params>,
): ResourceRef<Value | undefined> {
  const resource = rxResource(options);
  inject(Freshness)
    .mayBeOld.pipe(takeUntilDestroyed())
    .subscribe(() => {
      if (resource.error()) resource.reload();
    });
  return resource;
}
