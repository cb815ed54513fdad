/** Something that an area tells the areas after it. Declared once, by the area that raises it. */
export interface EventKind<Payload> {
  name: string;
  /** Never set: it only carries the type. */
  payload?: Payload;
}

/** Listeners run at once, inside the request's transaction: one that refuses undoes the whole request. */
export class Events {
  readonly #listeners = new Map<object, ((payload: never) => void)[]>();

  on<Payload>(kind: EventKind<Payload>, listener: (payload: Payload) => void): void {
    this.#listeners.set(kind, [...(this.#listeners.get(kind) ?? []), listener]);
  }

  raise<Payload>(kind: EventKind<Payload>, payload: NoInfer<Payload>): void {
    for (const listener of this.#listeners.get(kind) ?? []) listener(payload as never);
  }
}
