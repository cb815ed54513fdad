/*
 * Uploads a six-hour ride for Marta's bike session of today, then measures its chart, the
 * switching of channels, and the memory after a walk through fifty recorded sessions. The chart is
 * timed against a bare uPlot chart of the same file, with a new visitor for either in each run.
 * The later steps share one page, which has to stand on the day before today when the walk begins,
 * as the walk works out from the store which response a click will bring.
 */
import type { Page } from '@playwright/test';
import { addDays } from '#core/time/days';
import { MARTA } from '../../backend/account/people.ts';
import { sampleFile } from '../../backend/recordings/sample-file.ts';
import { sessionsBetween } from '../../backend/schedule/sessions.ts';
import { issueToken } from '../../backend/sign-in/tokens.ts';
import { DAY_PAGE } from '../addresses.ts';
import { type ChartTimes, timeBareChart } from './bare-chart.ts';
import {
  type Bench,
  comeToRest,
  type Figures,
  fullSpeed,
  median,
  memoryOf,
  milliseconds,
  slowVisitor,
} from './tools.ts';

const TODAY = '2026-05-13';
const SESSIONS = 50;
const RUNS = 5;

interface Ride {
  sessionId: number;
  /** The URL path of the ride's data. */
  file: string;
}

async function completeLongRide({ backend, origin }: Bench): Promise<Ride> {
  // The store has to hold a bike session on this day. Its id goes into the upload, so that the
  // file belongs to the session that the day page opens later.
  const ride = sessionsBetween(backend.context.store, MARTA.id, TODAY, TODAY).find(({ type }) => type === 'bike')!;
  const body = new FormData();
  body.set('uploadMetaData', JSON.stringify({ header: {}, body: { userType: 'athlete', sessionId: ride.id } }));
  body.set('file', new Blob([new Uint8Array(sampleFile('bike', { hour: 2, minutes: 360 }).buffer)]), 'ride');
  const headers = { authorization: `Bearer ${issueToken(backend.context, MARTA.id)}` };
  const answer = await fetch(`${origin}/dipsvc/file/schedule/receive`, { method: 'POST', headers, body });
  if (!answer.ok) throw new Error(await answer.text());
  const { body: content } = (await answer.json()) as { body: { response: { trainingsessionFileMetaId: number } } };
  return { sessionId: ride.id, file: `/dipsvc/file/ui/sessionget/${content.response.trainingsessionFileMetaId}` };
}

/** Presses the buttons in turn, and returns the time from each press to the frame after it. */
async function timePresses(page: Page, names: string[]): Promise<number[]> {
  const times = [];
  for (const name of names) {
    const press = page.getByRole('button', { name, exact: true }).evaluate(async (button: HTMLElement) => {
      const start = performance.now();
      button.click();
      // The second frame's callback runs after the first frame has been painted, so the press is
      // timed up to its visible result.
      await new Promise((painted) => requestAnimationFrame(() => requestAnimationFrame(painted)));
      return performance.now() - start;
    });
    times.push(await press);
  }
  return times;
}

/** Goes back day by day, until `SESSIONS` recorded sessions have been shown. */
async function visitRecordings({ backend }: Bench, page: Page, from: string): Promise<string> {
  let day = from;
  // Days whose first session was not recorded are passed through without being counted.
  for (let seen = 0; seen < SESSIONS;) {
    day = addDays(day, -1);
    const [first] = sessionsBetween(backend.context.store, MARTA.id, day, day);
    // The wait is set up before the click, or a fast response could slip by unseen. For a recorded
    // session it is the file's data that has to arrive, for other days the day's details.
    const read = page.waitForResponse(first?.completion?.recorded ? /ui\/sessionget/ : /dayDetails/);
    await page.getByRole('button', { name: 'Previous day' }).click();
    await read;
    if (!first?.completion?.recorded) continue;
    await page.locator('lib-curves').waitFor();
    seen++;
  }
  return day;
}

/** Returns the time from the arrival of the ride's file to its chart. */
async function openRide({ origin }: Bench, page: Page, ride: Ride): Promise<number> {
  await page.goto(`${origin}${DAY_PAGE}?day=${TODAY}&sessionId=${ride.sessionId}`, { waitUntil: 'commit' });
  return page.evaluate(async (path) => {
    const nextFrame = () => new Promise(requestAnimationFrame);
    // Checks once a frame for a drawn curve; the extra frame after it lets that curve be painted.
    while (!document.querySelector('lib-curves path')) await nextFrame();
    await nextFrame();
    // responseEnd and performance.now() share one clock, so their difference leaves out the
    // download: a file that ends at 900 ms and a chart at 1300 give 400.
    const file = performance.getEntriesByType('resource').find(({ name }) => name.endsWith(path));
    return performance.now() - (file as PerformanceResourceTiming).responseEnd;
  }, ride.file);
}

/** Compares our chart of a ride with the bare one. They take turns, so that a busy machine slows down both. */
async function compareWithBareChart(bench: Bench, ride: Ride): Promise<Figures> {
  const [own, bare]: [ChartTimes[], ChartTimes[]] = [[], []];
  const token = issueToken(bench.backend.context, MARTA.id);
  for (let run = 0; run < RUNS; run++) {
    const visitor = await slowVisitor(bench, 1400);
    bare.push(await timeBareChart(visitor.page, bench.origin, ride.file, token));
    await visitor.page.context().close();

    const { page } = await slowVisitor(bench, 1400);
    const afterArrival = await openRide(bench, page, ride);
    await comeToRest(page);
    await page.getByRole('button', { name: 'Chart preferences' }).click();
    for (const name of ['Elevation', 'Speed']) await page.getByRole('button', { name, exact: true }).click();
    await page.keyboard.press('Escape');
    // Three steps in and three out lead back towards the zoom they started from.
    const zooms = await timePresses(page, ['Zoom in', 'Zoom in', 'Zoom in', 'Zoom out', 'Zoom out', 'Zoom out']);
    own.push({ afterArrival, zooms });
    await page.context().close();
  }
  // Pools the samples of the five runs before taking the median: 5 arrival times, or 30 zoom steps
  // of our chart. Medians of 150 and 100 ms give a ratio of 1.50.
  const row = (timesOf: (times: ChartTimes) => number[]) => {
    const [ownTime, bareTime] = [own, bare].map((runs) => median(runs.flatMap(timesOf))) as [number, number];
    const ratio = (ownTime / bareTime).toFixed(2);
    return { measured: `${milliseconds(ownTime)}, ${ratio} times uPlot alone`, aim: '1.5 times' };
  };
  return {
    'Chart of a six-hour ride, after its file': row(({ afterArrival }) => [afterArrival]),
    'Zoom step with four curves': row(({ zooms }) => zooms),
  };
}

export default async function measure(bench: Bench): Promise<Figures> {
  const ride = await completeLongRide(bench);
  const comparison = await compareWithBareChart(bench, ride);

  const { page, device } = await slowVisitor(bench, 1400);
  await openRide(bench, page, ride);
  await comeToRest(page);
  await page.getByRole('button', { name: 'Chart preferences' }).click();
  // Each channel is pressed twice, so the second press undoes the first and both directions are
  // timed.
  const channels = await timePresses(page, ['Elevation', 'Speed', 'Cadence', 'Elevation', 'Speed', 'Cadence']);
  await page.keyboard.press('Escape');

  await fullSpeed(device);
  await page.getByRole('button', { name: 'Previous day' }).click();
  await page.getByText('Tempo Run').first().waitFor();
  await page.locator('lib-curves').waitFor();
  const before = await memoryOf(device);
  // The page is on 12 May by now, so the walk is given that day and its first click leads to 11
  // May.
  await visitRecordings(bench, page, addDays(TODAY, -1));
  return {
    ...comparison,
    'Channel switch': { measured: milliseconds(median(channels)), aim: '100 ms' },
    'Memory at first': { measured: before, aim: '' },
    [`Memory after ${SESSIONS} recorded sessions`]: { measured: await memoryOf(device), aim: 'no growth' },
  };
}
