import { computed, linkedSignal, type Resource, type ResourceRef, type Signal, untracked } from '@angular/core';

/**
 * Returns a signal with the value of a resource. It is undefined until the resource has loaded, and after a failure,
 * when `value()` would throw.
 */
export const answerOf = <Value>(resource: Resource<Value | undefined>): Signal<Value | undefined> =>
  computed(() => (resource.hasValue() ? resource.value() : undefined));

/** Like `answerOf`, but keeps the former value while the next one loads. A failure clears it. */
export function latestOf<Value>(resource: Resource<Value | undefined>): Signal<Value | undefined> {
  const answer = answerOf(resource);
  return linkedSignal<{ value?: Value; isLoading: boolean }, Value | undefined>({
    source: () => ({ value: answer(), isLoading: resource.isLoading() }),
    computation: ({ value, isLoading }, previous) => (isLoading ? previous?.value : value),
  });
}

/**
 * Like `latestOf`, but keeps the former value after a failure, too. For a resource that is retried, and whose former
 * value is still of use meanwhile.
 */
export function lastAnswerOf<Value>(resource: Resource<Value | undefined>): Signal<Value | undefined> {
  return linkedSignal<Value | undefined, Value | undefined>({
    source: answerOf(resource),
    computation: (answer, previous) => (answer === undefined ? previous?.value : answer),
  });
}

/**
 * Reloads a resource after a write. The resource's own `reload` does nothing while a load is running, but the answer to
 * that load may be older than the write. This function cancels that load first.
 */
export function readAgain<Value>(resource: ResourceRef<Value>): void {
  if (resource.reload() || !untracked(resource.isLoading)) return;
  resource.set(untracked(resource.value));
  resource.reload();
}
