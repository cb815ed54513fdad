import type { FastifyInstance, FastifyRequest } from 'fastify';
import { refuse } from './answers.ts';

export interface Allowance {
  minutes: number;
  /** The most attempts from one network address, which a whole club may share. */
  perSender: number;
  /** The most attempts at one subject, such as an e-mail address, from all network addresses together. */
  perSubject?: number;
}

type Counter = ReturnType<FastifyInstance['createRateLimit']>;

/**
 * Limits attempts at something that can be abused, such as signing in. Counts them in memory. Create a limit with
 * `Router.limit`, and use it in a handler's `prepare`.
 */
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

  /** Counts an attempt, and refuses it if it exceeds the allowance. */
  async count(request: FastifyRequest, subject = ''): Promise<void> {
    this.#subjects.set(request, subject);
    const states = await Promise.all(this.#counters.map((counter) => counter(request)));
    const exceeded = states.filter((state) => !state.isAllowed).find(({ isExceeded }) => isExceeded);
    if (!exceeded) return;
    // A refused attempt doesn't count. Otherwise, attempts at one locked e-mail address would lock out everybody behind
    // the same network address.
    await this.forgive(request);
    const minutes = Math.ceil(exceeded.ttl / 60_000);
    refuse(`Too many attempts. Please try again in ${minutes > 1 ? `${minutes} minutes` : 'a minute'}.`, 429);
  }

  /**
   * Refunds an attempt that has turned out to be legitimate. Counting only failures instead would let a burst of
   * attempts through before the first of them has failed.
   */
  async forgive(request: FastifyRequest): Promise<void> {
    for (const counter of this.#counters) await counter(request, { refund: true });
  }
}
