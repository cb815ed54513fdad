import type { FastifyInstance, FastifyRequest } from 'fastify';
import { refuse } from './answers.ts';

export interface Allowance {
  minutes: number;
  /** Tries from one network address. A whole club may share one. */
  perSender: number;
  /** Tries about one thing, such as an e-mail address, from wherever they come. */
  perSubject?: number;
}

type Counter = ReturnType<FastifyInstance['createRateLimit']>;

/** Counts the tries of something that can be abused, in memory. Made by `Router.limit`, used in `prepare`. */
export class Limit {
  readonly #subjects = new WeakMap<FastifyRequest, string>();
  readonly #counters: Counter[];

  constructor(server: FastifyInstance, { minutes, perSender, perSubject }: Allowance) {
    const timeWindow = minutes * 60_000;
    const keyGenerator = (request: FastifyRequest) => this.#subjects.get(request) ?? '';
    this.#counters = [
      server.createRateLimit({ timeWindow, max: perSender }),
      ...(perSubject ? [server.createRateLimit({ timeWindow, max: perSubject, keyGenerator })] : []),
    ];
  }

  /** Refuses the try that is one too many. */
  async count(request: FastifyRequest, subject = ''): Promise<void> {
    this.#subjects.set(request, subject);
    const states = await Promise.all(this.#counters.map((counter) => counter(request)));
    const exceeded = states.filter((state) => !state.isAllowed).find(({ isExceeded }) => isExceeded);
    if (!exceeded) return;
    // Counted on, the tries at one locked address would lock out everybody behind the same sender.
    await this.forgive(request);
    const minutes = Math.ceil(exceeded.ttl / 60_000);
    refuse(`Too many attempts. Please try again in ${minutes > 1 ? `${minutes} minutes` : 'a minute'}.`, 429);
  }

  /** Takes back a try that turned out honest. Counting only failures would let a burst through before the first. */
  async forgive(request: FastifyRequest): Promise<void> {
    for (const counter of this.#counters) await counter(request, { refund: true });
  }
}
