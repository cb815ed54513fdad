import { afterEach } from 'vitest';
import type { ServiceEnvelope } from '#core/http/envelope.records';
import { MARTA } from './account/people.ts';
import { type Backend, build } from './server.ts';
import { issueToken } from './sign-in/tokens.ts';
import { seededStore, TEST_TIME } from './test-store.ts';

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

const running: Backend[] = [];
afterEach(() => Promise.all(running.splice(0).map(({ server }) => server.close())));

/** Starts a back end with its own copy of the seeded store. It is closed when the test ends. */
export async function startBackend() {
  const backend = await build({ store: seededStore(), startTime: TEST_TIME });
  running.push(backend);

  /** Returns functions that send requests with a member's token, or with that of a coach who acts as the member. */
  function as(memberId = MARTA.id, actingCoachId?: number) {
    const token = issueToken(backend.context, memberId, actingCoachId);
    const send = (method: Method, url: string, payload?: object) =>
      backend.server.inject({ method, url, payload, headers: { authorization: `Bearer ${token}` } });

    /** Returns the `body.response` of an answer. Throws if the request has failed. */
    async function payloadOf<Payload>(method: Method, url: string, payload?: object): Promise<Payload> {
      const answer = await send(method, url, payload);
      if (answer.statusCode !== 200) throw new Error(`${method} ${url}: ${answer.statusCode} ${answer.body}`);
      return answer.json<ServiceEnvelope<Payload>>().body.response;
    }

    return { token, send, payloadOf };
  }

  return { ...backend, as };
}
