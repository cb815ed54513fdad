import { computed, linkedSignal, type Resource, type ResourceRef, type Signal, untracked } from '@angular/core';

/** The value that a resource has read. Undefined before that, and after a failure, when `value()` would throw. */
export const answerOf = <Value>(resource: Resource<Value | undefined>): Signal<Value | undefined> =>
  computed(() => (resource.hasValue() ? resource.value() : undefined));

/** Like `answerOf`, but keeps the former answer while the next one loads. A failure clears it. */
export function latestOf<Value>(resource: Resource<Value | undefined>): Signal<Value | undefined> {
  const answer = answerOf(resource);
  return linkedSignal<{ value?: Value; isLoading: boolean }, Value | undefined>({
    source: () => ({ value: answer(), isLoading: resource.isLoading() }),
    computation: ({ value, isLoading }, previous) => (isLoading ? previous?.value : value),
  });
}

/**
 * Reads again after a write. The resource's own `reload` does nothing during a load, whose answer may be older than the
 * write. This function cancels that load first.
 */
export function readAgain<Value>(resource: ResourceRef<Value>): void {
  if (resource.reload() || !untracked(resource.isLoading)) return;
  resource.set(untracked(resource.value));
  resource.reload();
}
