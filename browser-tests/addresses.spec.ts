import type { Page } from '@playwright/test';
import { DANIEL, MARTA } from '../backend/account/people.ts';
import { type Address, ADDRESSES, DAY_PAGE, HOME } from './addresses.ts';
import { storedSignIn } from './stored-sign-in.ts';
import { accessibilityFindings, expect, overflowsSideways, test } from './test.ts';

const rolesAt = (width: number) => [
  { role: 'athlete', member: MARTA, startPage: width < 576 ? HOME : DAY_PAGE },
  { role: 'coach', member: DANIEL, startPage: '/coach' },
  { role: 'visitor', member: undefined, startPage: '/login' },
];
type Role = ReturnType<typeof rolesAt>[number];

/** Collects the page's errors. The returned `comeToRest` waits until the page's requests have finished. */
function watch(page: Page) {
  const troubles: string[] = [];
  const pending = new Set<unknown>();
  page.on('console', (message) => message.type() === 'error' && troubles.push(message.text()));
  page.on('request', (request) => pending.add(request));
  page.on('requestfinished', (request) => pending.delete(request));
  page.on('response', (answer) => answer.status() >= 400 && troubles.push(`${answer.status()} ${answer.url()}`));
  page.on(
    'request',
    (request) =>
      !/^(http:\/\/127\.0\.0\.1|blob:|data:)/.test(request.url()) && troubles.push(`outside: ${request.url()}`),
  );
  page.on('requestfailed', (request) => {
    pending.delete(request);
    if (request.failure()?.errorText !== 'net::ERR_ABORTED') troubles.push(`failed: ${request.url()}`);
  });

  async function comeToRest(): Promise<void> {
    await page.locator('main > router-outlet + *').waitFor({ state: 'attached' });
    for (let calm = 0; calm < 2; calm = pending.size ? 0 : calm + 1) await page.waitForTimeout(20);
  }

  async function load(path: string): Promise<void> {
    pending.clear();
    await page.goto(path);
  }
  return { troubles, load, comeToRest };
}

/** Navigates without a reload, as the browser's forward button does. */
async function moveTo(page: Page, path: string): Promise<void> {
  await page.evaluate((address) => {
    history.pushState(null, '', address);
    dispatchEvent(new PopStateEvent('popstate'));
  }, path);
  // The router sets this id once it has decided which page to show.
  await page.waitForFunction(() => history.state?.navigationId);
}

/**
 * Returns a string that identifies the screen and its frame. Many addresses show the same screen, which is then checked
 * for accessibility only once.
 */
const screenOn = (page: Page) =>
  page.evaluate(() => {
    const screens = [...document.querySelectorAll('main router-outlet + *')].map(({ tagName }) => tagName);
    return `${document.querySelector('main')?.className} ${screens.join(' ')}`;
  });

function walk(area: string, addresses: Address[], width: number, { role, member, startPage }: Role): void {
  test(`every address of ${area} answers the ${role} at ${width} pixels`, async ({ page, backend }) => {
    test.setTimeout(120_000);
    await page.setViewportSize({ width, height: 850 });
    const signIn = member ? storedSignIn(backend, member) : {};
    await page.addInitScript((values) => Object.assign(localStorage, values), signIn);
    const { troubles, load, comeToRest } = watch(page);
    const examined = new Set<string>();

    /** Whether `path` can be opened without a reload. After the login page, only a reload restores the sign-in. */
    const canMoveOnTo = async (path: string) =>
      !['blank', path].includes(new URL(page.url()).pathname) &&
      (await page.evaluate((keys) => keys.every((key) => key in localStorage), Object.keys(signIn)));

    for (const { path, audience, framed, leadsTo, isEntry, isForNewMembers } of addresses) {
      if (!isEntry && (await canMoveOnTo(path))) await moveTo(page, path);
      else await load(path);

      const admitted = audience === 'everybody' || audience === role;
      const otherwise = isForNewMembers && !member ? '/onboard/sign-up' : startPage;
      const isExpected = ({ pathname }: URL) =>
        admitted ? (leadsTo?.test(pathname) ?? pathname === path) : pathname === otherwise;
      await expect.soft(page, path).toHaveURL(isExpected);
      await comeToRest();
      await expect.soft(page, `${path}, at rest`).toHaveURL(isExpected);
      // A title without a translation would show its key, which contains dots.
      await expect.soft(page, path).toHaveTitle(/^(?!.*\w\.\w).+ – Korvid$/);
      if (admitted && new URL(page.url()).pathname === path) {
        await expect.soft(page.locator('main.page'), `frame of ${path}`).toHaveCount(member && framed ? 1 : 0);
      }

      expect.soft(await overflowsSideways(page), `overflow at ${path}`).toBe(false);
      const screen = await screenOn(page);
      if (!examined.has(screen)) expect.soft(await accessibilityFindings(page), path).toEqual([]);
      examined.add(screen);
      expect.soft(troubles.splice(0), path).toEqual([]);
    }
  });
}

for (const [area, addresses] of Object.entries(ADDRESSES)) {
  for (const width of [390, 1400]) {
    for (const role of rolesAt(width)) walk(area, addresses, width, role);
  }
}
