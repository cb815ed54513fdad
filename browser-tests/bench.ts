/*
 * Measures how fast the built app shows a session and switches days on a slowed processor and
 * network, and whether its memory grows. One backend and one Chromium serve all measurements,
 * while slowVisitor gives each run a browser context of its own. Visits are timed first, then day
 * switches, whose page goes on to the memory measurement. The aims are printed beside the results,
 * and nothing fails when one is missed.
 */
import { type CDPSession, chromium, type Page } from '@playwright/test';
import { MARTA } from '../backend/account/people.ts';
import { TEST_TIME } from '../backend/test-store.ts';
import { build } from '../backend/server.ts';
import { ensureBrowser, findBrowser } from '../scripts/browser.mjs';
import { storedSignIn } from './stored-sign-in.ts';

const PROCESSOR_SLOWDOWN = 4;
/**
 * Throughput is in bytes per second, so 1.6 Mbit/s becomes 200,000 and 750 kbit/s becomes 93,750.
 * The line printed above the table repeats the download speed and the latency by hand and has to
 * be changed along with them.
 */
const PHONE_NETWORK = {
  offline: false,
  latency: 150,
  downloadThroughput: 1_600_000 / 8,
  uploadThroughput: 750_000 / 8,
};
const FAST_NETWORK = { offline: false, latency: 0, downloadThroughput: -1, uploadThroughput: -1 };
const RUNS = 3;
const SWITCHES = 200;
const TODAY = 'Threshold Swim';
const TOMORROW = 'Easy Run';
/**
 * Names of V8's node types. The last part also takes in compound ones such as “concatenated
 * string”, while “code” stays out.
 */
const DATA_TYPES = /^(object|closure|array|regexp|number|.*string)$/;

interface HeapSnapshot {
  snapshot: { meta: { node_fields: string[]; node_types: [string[]] } };
  nodes: number[];
}

if (!ensureBrowser()) process.exit(1);
const backend = await build({ app: `${import.meta.dirname}/../dist/pwa`, startTime: TEST_TIME });
const origin = await backend.server.listen({ port: 0, host: '127.0.0.1' });
const browser = await chromium.launch({ executablePath: findBrowser() });

const megabytes = (bytes: number) => `${(bytes / 1e6).toFixed(2)} MB`;
const median = (values: number[]) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]!;

/** A signed-in browser with an empty cache, slowed down to a modest phone. */
async function slowVisitor(width: number) {
  const localStorage = Object.entries(storedSignIn(backend, MARTA)).map(([name, value]) => ({ name, value }));
  const context = await browser.newContext({
    viewport: { width, height: 850 },
    serviceWorkers: 'block',
    storageState: { cookies: [], origins: [{ origin, localStorage }] },
  });
  // Only the date is moved: the test runner's clock would also replace the timers that are measured here.
  await context.addInitScript((offset) => {
    // The real function is kept, as the new one calls it. Dates built from given values stay as
    // they are; new Date() without any is moved.
    const now = Date.now;
    Date.now = () => now() + offset;
    window.Date = new Proxy(Date, {
      construct: (real, values) => Reflect.construct(real, values.length ? values : [Date.now()]),
    });
  }, TEST_TIME.getTime() - Date.now());

  const page = await context.newPage();
  const device = await context.newCDPSession(page);
  await device.send('Network.enable');
  await device.send('Network.emulateNetworkConditions', PHONE_NETWORK);
  await device.send('Emulation.setCPUThrottlingRate', { rate: PROCESSOR_SLOWDOWN });
  return { page, device };
}

/** The page's own time of the first frame that holds the session. */
async function shownAt(page: Page, title: string): Promise<number> {
  // The condition gives false until a card has the text, and then the page's clock, which starts
  // at navigation. For a visit the result is therefore the loading time itself.
  const shown = await page.waitForFunction(
    (text) =>
      [...document.querySelectorAll('main .session')].some((card) => card.textContent.includes(text)) &&
      performance.now(),
    title,
  );
  return Number(await shown.jsonValue());
}

async function timeVisit(page: Page): Promise<number> {
  await page.goto(origin, { waitUntil: 'commit' });
  const time = await shownAt(page, TODAY);
  await page.waitForLoadState('networkidle');
  return time;
}

async function switchDay(page: Page, forward: boolean): Promise<{ total: number; request: number }> {
  // The time is taken and the click made inside the page, so the way from this script to the
  // browser isn't counted. Earlier resource entries are cleared first, or the search below could
  // return the dayDetails request of a previous switch.
  const clickedAt = await page
    .getByRole('button', { name: forward ? 'Next day' : 'Previous day' })
    .evaluate((button: HTMLElement) => {
      performance.clearResourceTimings();
      const now = performance.now();
      button.click();
      return now;
    });
  const total = (await shownAt(page, forward ? TOMORROW : TODAY)) - clickedAt;
  const request = await page.evaluate(
    () => performance.getEntriesByType('resource').find(({ name }) => name.includes('dayDetails'))?.duration ?? 0,
  );
  return { total, request };
}

/** Bytes of the page's own data. The heap also holds compiled code, which grows for a while as it is optimised. */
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
  // The list is flat: with 7 fields, nodes would begin at 0, 7, 14 and so on. The first number of
  // each is an index into the type names, and the size is found through its field's name.
  for (let node = 0; node < nodes.length; node += fields.length) {
    if (DATA_TYPES.test(types[nodes[node]!]!)) bytes += nodes[node + fields.indexOf('self_size')]!;
  }
  return bytes;
}

async function measureVisits(width: number): Promise<[number, number]> {
  const first: number[] = [];
  const later: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    // A new context has an empty cache, so the first visit fills it and the second, on the same
    // page, can use it.
    const { page } = await slowVisitor(width);
    first.push(await timeVisit(page));
    later.push(await timeVisit(page));
    await page.context().close();
  }
  return [median(first), median(later)];
}

async function measureSwitches() {
  const { page, device } = await slowVisitor(1400);
  await timeVisit(page);
  const timed = [];
  // Even counts go forward and odd ones back, so the page is on today again after ten. SWITCHES
  // has to be even for the same reason: each series begins with a step to tomorrow.
  for (let count = 0; count < 10; count++) {
    await page.waitForTimeout(1000);
    timed.push(await switchDay(page, count % 2 === 0));
  }

  await device.send('Network.emulateNetworkConditions', FAST_NETWORK);
  await device.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  async function memoryAfter(switches: number) {
    for (let count = 0; count < switches; count++) await switchDay(page, count % 2 === 0);
    await page.waitForTimeout(1000);
    await device.send('HeapProfiler.collectGarbage');
    const { usedSize } = await device.send('Runtime.getHeapUsage');
    const { nodes } = await device.send('Memory.getDOMCounters');
    return `${megabytes(await dataOnHeap(device))} of data in a heap of ${megabytes(usedSize)}, ${nodes} nodes`;
  }
  // The memory figures are taken one after another on the same page, so the last one stands after
  // 200 + 200 = 400 switches.
  return {
    total: median(timed.map(({ total }) => total)),
    beyondRequest: median(timed.map(({ total, request }) => total - request)),
    memory: [await memoryAfter(0), await memoryAfter(SWITCHES), await memoryAfter(SWITCHES)],
  };
}

const seconds = (time: number) => `${(time / 1000).toFixed(2)} s`;
const wide = await measureVisits(1400);
const phone = await measureVisits(390);
const { total, beyondRequest, memory } = await measureSwitches();

console.log(`Processor ${PROCESSOR_SLOWDOWN} times slower, 1.6 Mbit/s, 150 ms; medians`);
console.table({
  'First visit, wide': { measured: seconds(wide[0]), aim: '3.5 s' },
  'Later visit, wide': { measured: seconds(wide[1]), aim: '1.5 s' },
  'First visit, phone': { measured: seconds(phone[0]), aim: '3.5 s' },
  'Later visit, phone': { measured: seconds(phone[1]), aim: '1.5 s' },
  'Day switch': { measured: `${Math.round(total)} ms`, aim: '' },
  'Day switch, beyond the request': { measured: `${Math.round(beyondRequest)} ms`, aim: '100 ms' },
  'Memory at first': { measured: memory[0], aim: '' },
  [`Memory after ${SWITCHES} switches`]: { measured: memory[1], aim: 'no growth' },
  [`Memory after ${2 * SWITCHES} switches`]: { measured: memory[2], aim: 'no growth' },
});

// An open server would keep the process running.
await browser.close();
await backend.server.close();
