import { afterEach } from 'vitest';
import type { ServiceEnvelope } from '#core/http/envelope.records';
import { MARTA } from './account/people.ts';
import { type Backend, build } from './server.ts';
import { issueToken } from './sign-in/tokens.ts';
import { seededStore, TEST_TIME } from './test-store.ts';

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

const running: Backend[] = [];
afterEach(() => Promise.all(running.splice(0).map(({ server }) => server.close())));

/** A back end with a seeded store of its own, closed when the test ends. */
export async function startBackend() {
  const backend = await build({ store: seededStore(), startTime: TEST_TIME });
  running.push(backend);

  /** Sends requests with the token of a member, or of a coach who acts as that member. */
  function as(memberId = MARTA.id, actingCoachId?: number) {
    const token = issueToken(backend.context, memberId, actingCoachId);
    const send = (method: Method, url: string, payload?: object) =>
      backend.server.inject({ method, url, payload, headers: { authorization: `Bearer ${token}` } });

    /** The `body.response` of an answer that must succeed. */
    async function payloadOf<Payload>(method: Method, url: string, payload?: object): Promise<Payload> {
      const answer = await send(method, url, payload);
      if (answer.statusCode !== 200) throw new Error(`${method} ${url}: ${answer.statusCode} ${answer.body}`);
      return answer.json<ServiceEnvelope<Payload>>().body.response;
    }

    return { token, send, payloadOf };
  }

  return { ...backend, as };
}
