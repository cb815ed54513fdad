/** Has the members take turns at what needs much memory: so much of it runs at once, and the rest waits. */
export class Turns {
  readonly #mostOfEach: number;
  readonly #mostInAll: number;
  /** Whose. */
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
      // The others have their turn first.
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
