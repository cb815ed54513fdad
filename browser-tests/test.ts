import { AxeBuilder } from '@axe-core/playwright';
import { test as base, expect, type Page } from '@playwright/test';
import { existsSync } from 'node:fs';
import { resolve } from 'node:path';
import type { Person } from '../backend/account/people.ts';
import { seededStore, TEST_TIME } from '../backend/test-store.ts';
import { type Backend, build } from '../backend/server.ts';
import { moveDate } from './moved-date.ts';
import { storedSignIn } from './stored-sign-in.ts';

export { expect };

/** A phone's window and touch screen, for `test.use(PHONE)`. */
export const PHONE = { viewport: { width: 390, height: 844 }, hasTouch: true };

const BUILD_SCRIPTS = { pwa: 'build', mobile: 'build:phone -- --for-tests', development: 'build:gallery' };

interface Fixtures {
  /** Which build is served. Only "development" has the widget gallery. */
  application: keyof typeof BUILD_SCRIPTS;
  /** The test's own back end, with a freshly seeded store. */
  backend: Backend & { url: string };
  /** Stores a sign-in as the login page would. A coach can act as the athlete `actingAs`. */
  signIn: (member: Person, actingAs?: Person) => Promise<void>;
}

export const test = base.extend<Fixtures>({
  application: ['pwa', { option: true }],

  backend: async ({ application }, use) => {
    const app = resolve(import.meta.dirname, '../dist', application);
    if (!existsSync(app)) throw new Error(`This test needs \`npm run ${BUILD_SCRIPTS[application]}\` first.`);
    const backend = await build({ app, store: seededStore(), startTime: TEST_TIME });
    await use({ ...backend, url: await backend.server.listen({ port: 0, host: '127.0.0.1' }) });
    await backend.server.close();
  },

  baseURL: ({ backend }, use) => use(backend.url),

  page: async ({ page }, use) => {
    const crashes: Error[] = [];
    page.on('pageerror', (failure) => crashes.push(failure));
    page.on('console', (message) => {
      // Ignore inline event handlers: the browser also reports those in hostile markup that is parsed for cleaning.
      const text = message.text();
      const isBlocked = text.includes('Content Security Policy') && !text.includes('inline event handler');
      if (isBlocked || text.startsWith('No text for ')) crashes.push(new Error(text));
    });
    await moveDate(page, TEST_TIME);
    await use(page);
    expect(crashes).toEqual([]);
  },

  signIn: ({ page, backend }, use) =>
    use(async (member, actingAs) => {
      await page.goto('/assets/img/mark.svg');
      await page.evaluate(
        (values) => {
          localStorage.clear();
          for (const [key, value] of Object.entries(values)) localStorage.setItem(key, value);
        },
        storedSignIn(backend, member, actingAs),
      );
    }),
});

/** Lets `page.clock` skip the application's pauses. Call it before the first page, or in `test.beforeEach`. */
export const installClock = ({ page }: { page: Page }): Promise<void> => page.clock.install({ time: TEST_TIME });

/** Makes the next pages collect the names of the elements that move on them, in the global variable `moved`. */
export async function noteMoves(page: Page): Promise<void> {
  await page.addInitScript(`window.moved = [];
    new PerformanceObserver((list) => {
      for (const { sources } of list.getEntries()) moved.push(...sources.map(({ node }) => node?.nodeName));
    }).observe({ type: 'layout-shift' });`);
  // Blocks the web fonts, since texts move when one of them replaces the fallback font. No page can prevent that.
  await page.route('**/*.woff2', (route) => route.abort());
}

/** Tells the page that its service worker has a new version of the application ready. */
export const offerUpdate = (page: Page): Promise<unknown> =>
  page.evaluate(() => {
    const data = { type: 'VERSION_READY' };
    navigator.serviceWorker.dispatchEvent(new MessageEvent('message', { data }));
  });

/** Answers matching requests with a refusal, in the back end's envelope. */
export async function refuseRequests(page: Page, url: string | RegExp, msg = 'Not possible today.'): Promise<void> {
  const json = { header: { status: 'error' }, body: { response: { code: '400', msg } } };
  await page.route(url, (route) => route.fulfill({ status: 400, json }));
}

/** Lets the back end process matching requests, but drops its answers. */
export const loseAnswers = (page: Page, url: RegExp, options?: { times: number }): Promise<unknown> =>
  page.route(
    url,
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    options,
  );

/** Returns the page's present accessibility findings that are serious or critical. */
export async function accessibilityFindings(page: Page): Promise<string[]> {
  const { violations } = await new AxeBuilder({ page })
    .setLegacyMode()
    .options({ resultTypes: ['violations'] })
    .analyze();
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .map(({ id, nodes }) => `${id}: ${nodes.map(({ target }) => target).join(' | ')}`);
}

export function overflowsSideways(page: Page): Promise<boolean> {
  return page.evaluate(() => document.documentElement.scrollWidth > document.documentElement.clientWidth);
}
