import type { Page } from '@playwright/test';
import { addDays } from '#core/time/days';
import { MARTA } from '../../backend/account/people.ts';
import { sampleFile } from '../../backend/recordings/sample-file.ts';
import { sessionsBetween } from '../../backend/schedule/sessions.ts';
import { issueToken } from '../../backend/sign-in/tokens.ts';
import { DAY_PAGE } from '../addresses.ts';
import { type Bench, type Figures, fullSpeed, median, memoryOf, milliseconds, slowVisitor } from './tools.ts';

const TODAY = '2026-05-13';
const SESSIONS = 50;

async function completeLongRide({ backend, origin }: Bench): Promise<number> {
  const ride = sessionsBetween(backend.context.store, MARTA.id, TODAY, TODAY).find(({ type }) => type === 'bike')!;
  const body = new FormData();
  body.set('uploadMetaData', JSON.stringify({ header: {}, body: { userType: 'athlete', sessionId: ride.id } }));
  body.set('file', new Blob([new Uint8Array(sampleFile('bike', { hour: 2, minutes: 360 }).buffer)]), 'ride');
  const headers = { authorization: `Bearer ${issueToken(backend.context, MARTA.id)}` };
  const answer = await fetch(`${origin}/dipsvc/file/schedule/receive`, { method: 'POST', headers, body });
  if (!answer.ok) throw new Error(await answer.text());
  return ride.id;
}

/** The middle time from a press to the frame after it, over the buttons in turn. */
async function timePresses(page: Page, names: string[]): Promise<number> {
  const times = [];
  for (const name of names) {
    const press = page.getByRole('button', { name, exact: true }).evaluate(async (button: HTMLElement) => {
      const start = performance.now();
      button.click();
      await new Promise((painted) => requestAnimationFrame(() => requestAnimationFrame(painted)));
      return performance.now() - start;
    });
    times.push(await press);
  }
  return median(times);
}

/** Walks back day by day, past so many recorded sessions. */
async function visitRecordings({ backend }: Bench, page: Page, from: string): Promise<string> {
  let day = from;
  for (let seen = 0; seen < SESSIONS;) {
    day = addDays(day, -1);
    const [first] = sessionsBetween(backend.context.store, MARTA.id, day, day);
    const read = page.waitForResponse(first?.completion?.recorded ? /ui\/sessionget/ : /dayDetails/);
    await page.getByRole('button', { name: 'Previous day' }).click();
    await read;
    if (!first?.completion?.recorded) continue;
    await page.locator('lib-chart canvas').waitFor();
    seen++;
  }
  return day;
}

export default async function measure(bench: Bench): Promise<Figures> {
  const sessionId = await completeLongRide(bench);
  const { page, device } = await slowVisitor(bench, 1400);
  await page.goto(`${bench.origin}${DAY_PAGE}?day=${TODAY}&sessionId=${sessionId}`, { waitUntil: 'commit' });
  const drawn = await page.waitForFunction(
    () =>
      document.querySelector('lib-chart canvas') &&
      performance.now() -
        (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).find(({ name }) =>
          name.includes('ui/sessionget'),
        )!.responseEnd,
    undefined,
    { timeout: 120_000 },
  );
  const afterArrival = Number(await drawn.jsonValue());

  await page.waitForTimeout(1000);
  const zoom = await timePresses(page, ['Zoom in', 'Zoom in', 'Zoom in', 'Zoom out', 'Zoom out', 'Zoom out']);
  await page.getByRole('button', { name: 'Chart preferences' }).click();
  const channel = await timePresses(page, ['Elevation', 'Speed', 'Cadence', 'Elevation', 'Speed', 'Cadence']);
  await page.keyboard.press('Escape');

  await fullSpeed(device);
  await page.getByRole('button', { name: 'Previous day' }).click();
  await page.getByText('Tempo Run').first().waitFor();
  await page.locator('lib-chart canvas').waitFor();
  const before = await memoryOf(device);
  await visitRecordings(bench, page, addDays(TODAY, -1));
  return {
    'Chart of a six-hour ride, after its file': { measured: milliseconds(afterArrival), aim: '1 s' },
    'Zoom step': { measured: milliseconds(zoom), aim: '100 ms' },
    'Channel switch': { measured: milliseconds(channel), aim: '100 ms' },
    'Memory at first': { measured: before, aim: '' },
    [`Memory after ${SESSIONS} recorded sessions`]: { measured: await memoryOf(device), aim: 'no growth' },
  };
}
