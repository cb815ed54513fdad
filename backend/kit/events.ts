/** A kind of event that an area raises for the areas after it. Declared once, by the area that raises it. */
export interface EventKind<Payload> {
  name: string;
  /** Never set. The field only exists so that the compiler knows the payload's type. */
  payload?: Payload;
}

/** Calls listeners immediately, within the request's transaction. If one refuses, the whole request is undone. */
export class Events {
  readonly #listeners = new Map<object, ((payload: never) => void)[]>();

  on<Payload>(kind: EventKind<Payload>, listener: (payload: Payload) => void): void {
    this.#listeners.set(kind, [...(this.#listeners.get(kind) ?? []), listener]);
  }

  raise<Payload>(kind: EventKind<Payload>, payload: NoInfer<Payload>): void {
    for (const listener of this.#listeners.get(kind) ?? []) listener(payload as never);
  }
}
