import type { Browser, CDPSession, Page, Request } from '@playwright/test';
import { MARTA, type Person } from '../../backend/account/people.ts';
import type { Backend } from '../../backend/server.ts';
import { issueToken } from '../../backend/sign-in/tokens.ts';
import { TEST_TIME } from '../../backend/test-store.ts';
import { moveDate } from '../moved-date.ts';
import { storedSignIn } from '../stored-sign-in.ts';

/** What each `*.bench.ts` file gets: a freshly seeded back end that serves the built application, and a browser. */
export interface Bench {
  backend: Backend;
  origin: string;
  browser: Browser;
}

/** The results of a `*.bench.ts` file, with a table row for each thing that it measured. */
export type Figures = Record<string, { measured: string; aim: string }>;

const RUNS = 7;
const PROCESSOR_SLOWDOWN = 4;
const PHONE_NETWORK = {
  offline: false,
  latency: 150,
  downloadThroughput: 1_600_000 / 8,
  uploadThroughput: 750_000 / 8,
};
const FAST_NETWORK = { offline: false, latency: 0, downloadThroughput: -1, uploadThroughput: -1 };
const DATA_TYPES = /^(object|closure|array|regexp|number|.*string)$/;

interface HeapSnapshot {
  snapshot: { meta: { node_fields: string[]; node_types: [string[]] } };
  nodes: number[];
}

export const SLOW_VISITOR = `processor ${PROCESSOR_SLOWDOWN} times slower, 1.6 Mbit/s, 150 ms`;

export const seconds = (time: number) => `${(time / 1000).toFixed(2)} s`;
export const milliseconds = (time: number) => `${Math.round(time)} ms`;
export const megabytes = (bytes: number) => `${(bytes / 1e6).toFixed(2)} MB`;
export const median = (values: number[]) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]!;

export async function medianOf(measure: (run: number) => Promise<number>): Promise<number> {
  const times = [];
  for (let run = 0; run < RUNS; run++) times.push(await measure(run));
  return median(times);
}

export async function timeRequest({ backend, origin }: Bench, path: string, body?: FormData): Promise<number> {
  const headers = { authorization: `Bearer ${issueToken(backend.context, MARTA.id)}` };
  const start = performance.now();
  const answer = await fetch(origin + path, { method: body ? 'POST' : 'GET', headers, body });
  const text = await answer.text();
  if (!answer.ok) throw new Error(text);
  return performance.now() - start;
}

/** Opens a page in a signed-in browser with an empty cache, slowed down to a modest phone. */
export async function slowVisitor({ backend, origin, browser }: Bench, width: number, member: Person = MARTA) {
  const localStorage = Object.entries(storedSignIn(backend, member)).map(([name, value]) => ({ name, value }));
  const context = await browser.newContext({
    viewport: { width, height: 850 },
    serviceWorkers: 'block',
    storageState: { cookies: [], origins: [{ origin, localStorage }] },
  });
  await moveDate(context, TEST_TIME);

  const page = await context.newPage();
  const device = await context.newCDPSession(page);
  await device.send('Network.enable');
  await slowDown(device);
  watchRequests(page);
  return { page, device };
}

export async function slowDown(device: CDPSession): Promise<void> {
  await device.send('Network.emulateNetworkConditions', PHONE_NETWORK);
  await device.send('Emulation.setCPUThrottlingRate', { rate: PROCESSOR_SLOWDOWN });
}

const traffic = new WeakMap<Page, { pending: Set<Request>; count: number }>();

function watchRequests(page: Page): void {
  const own = { pending: new Set<Request>(), count: 0 };
  traffic.set(page, own);
  page.on('request', (request) => {
    own.pending.add(request);
    own.count++;
  });
  page.on('requestfinished', (request) => own.pending.delete(request));
  page.on('requestfailed', (request) => own.pending.delete(request));
}

/** Waits until a slow visitor's page has had no running request for `calm` milliseconds. */
export async function comeToRest(page: Page, calm = 200): Promise<void> {
  const own = traffic.get(page)!;
  let before;
  do {
    before = own.pending.size ? undefined : own.count;
    await page.evaluate((time) => new Promise((done) => setTimeout(done, time)), calm);
  } while (before !== own.count);
}

/** Returns the duration of the longest frame while `act` runs. Shorter frames than 50 ms count as 0. */
export async function longestFrame(page: Page, act: () => Promise<unknown>): Promise<number> {
  const frames = await page.evaluateHandle(() => {
    const durations = [0];
    const note = (list: PerformanceObserverEntryList) => durations.push(...list.getEntries().map((e) => e.duration));
    new PerformanceObserver(note).observe({ type: 'long-animation-frame' });
    return durations;
  });
  await act();
  await page.evaluate(() => new Promise((done) => setTimeout(done, 100)));
  return Math.max(...(await frames.jsonValue()));
}

/** Ends the slowdown of processor and network, for steps that are repeated many times. */
export async function fullSpeed(device: CDPSession): Promise<void> {
  await device.send('Network.emulateNetworkConditions', FAST_NETWORK);
  await device.send('Emulation.setCPUThrottlingRate', { rate: 1 });
}

/** Returns the size of the page's own data in bytes. The heap also has compiled code, which grows when optimised. */
async function dataOnHeap(device: CDPSession): Promise<number> {
  let text = '';
  const collect = ({ chunk }: { chunk: string }) => (text += chunk);
  device.on('HeapProfiler.addHeapSnapshotChunk', collect);
  await device.send('HeapProfiler.takeHeapSnapshot');
  device.off('HeapProfiler.addHeapSnapshotChunk', collect);

  const { snapshot, nodes } = JSON.parse(text) as HeapSnapshot;
  const {
    node_fields: fields,
    node_types: [types],
  } = snapshot.meta;
  let bytes = 0;
  for (let node = 0; node < nodes.length; node += fields.length) {
    if (DATA_TYPES.test(types[nodes[node]!]!)) bytes += nodes[node + fields.indexOf('self_size')]!;
  }
  return bytes;
}

/** Returns what the page keeps in memory after garbage collection. */
export async function memoryOf(device: CDPSession): Promise<string> {
  await device.send('HeapProfiler.collectGarbage');
  const { usedSize } = await device.send('Runtime.getHeapUsage');
  const { nodes } = await device.send('Memory.getDOMCounters');
  return `${megabytes(await dataOnHeap(device))} of data in a heap of ${megabytes(usedSize)}, ${nodes} nodes`;
}
