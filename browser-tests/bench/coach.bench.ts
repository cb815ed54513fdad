/*
 * Times two back-end requests sent with Daniel's token by plain fetch, without a browser, and
 * returns the median of seven runs of each beside its aim.
 */
import { DANIEL } from '../../backend/account/people.ts';
import { issueToken } from '../../backend/sign-in/tokens.ts';
import { type Bench, type Figures, median, milliseconds } from './tools.ts';

const RUNS = 7;

async function timeRequest({ backend, origin }: Bench, path: string, body?: string): Promise<string> {
  const headers = {
    authorization: `Bearer ${issueToken(backend.context, DANIEL.id)}`,
    'content-type': 'application/json',
  };
  const times = [];
  for (let run = 0; run < RUNS; run++) {
    const start = performance.now();
    // A non-empty body makes the request a POST, so '{}' is enough for the list, while the report
    // goes without a body as a GET.
    const answer = await fetch(`${origin}/athletesvcs/${path}`, { method: body ? 'POST' : 'GET', headers, body });
    // Reading the body before the clock stops counts the whole transfer.
    const text = await answer.text();
    if (!answer.ok) throw new Error(text);
    times.push(performance.now() - start);
  }
  return milliseconds(median(times));
}

export default async function measure(bench: Bench): Promise<Figures> {
  const report = `coach/compensation/${DANIEL.id}?compensationMonth=30042026`;
  return {
    'The whole athlete list': { measured: await timeRequest(bench, 'athlete/coach/athletes', '{}'), aim: '150 ms' },
    "A month's report": { measured: await timeRequest(bench, report), aim: '150 ms' },
  };
}
