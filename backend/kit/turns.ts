/** Limits how much memory-intensive work runs at once, per member and in total. Members take turns. */
export class Turns {
  readonly #mostOfEach: number;
  readonly #mostInAll: number;
  /** The member's id for each piece of work that is running. */
  readonly #running: number[] = [];
  #waiting: { memberId: number; start: () => void }[] = [];

  constructor(mostOfEach: number, mostInAll = Infinity) {
    this.#mostOfEach = mostOfEach;
    this.#mostInAll = mostInAll;
  }

  async take<Result>(memberId: number, work: () => Promise<Result>): Promise<Result> {
    await new Promise<void>((start) => {
      this.#waiting.push({ memberId, start });
      this.#startWaiting();
    });
    try {
      return await work();
    } finally {
      this.#running.splice(this.#running.indexOf(memberId), 1);
      // Work of other members goes first.
      this.#waiting.sort((a, b) => Number(a.memberId === memberId) - Number(b.memberId === memberId));
      this.#startWaiting();
    }
  }

  #startWaiting(): void {
    this.#waiting = this.#waiting.filter(({ memberId, start }) => {
      const own = this.#running.filter((id) => id === memberId);
      if (this.#running.length >= this.#mostInAll || own.length >= this.#mostOfEach) return true;
      this.#running.push(memberId);
      start();
      return false;
    });
  }
}
