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

/** Collects what goes wrong on the page, and tells when its requests have come to rest. */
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

  async function open(path: string): Promise<void> {
    pending.clear();
    await page.goto(path);
    await page.locator('main > router-outlet + *').waitFor({ state: 'attached' });
    for (let calm = 0; calm < 2; calm = pending.size ? 0 : calm + 1) await page.waitForTimeout(20);
  }
  return { troubles, open };
}

/** Many addresses show the same screen in the same frame; each such pair is examined once. */
const screenOn = (page: Page) =>
  page.evaluate(
    () => `${document.querySelector('main')?.className} ${document.querySelector('main > router-outlet + *')?.tagName}`,
  );

for (const width of [390, 1400]) {
  for (const { role, member, startPage } of rolesAt(width)) {
    test(`every address answers the ${role} at ${width} pixels`, async ({ page, backend }) => {
      test.setTimeout(280_000);
      await page.setViewportSize({ width, height: 850 });
      // The login page forgets the member, so every load starts from the same sign-in.
      await page.addInitScript(
        (values) => Object.assign(localStorage, values),
        member ? storedSignIn(backend, member) : {},
      );
      const { troubles, open } = watch(page);
      const examined = new Set<string>();

      async function visit({ path, audience, framed, leadsTo }: Address): Promise<void> {
        await open(path);
        const admitted = audience === 'everybody' || audience === role;
        const landed = new URL(page.url()).pathname;
        if (admitted && leadsTo) expect.soft(landed, path).toMatch(leadsTo);
        else expect.soft(landed, path).toBe(admitted ? path : startPage);
        if (admitted && landed === path)
          expect.soft(await page.locator('main.page').count(), `frame of ${path}`).toBe(member && framed ? 1 : 0);

        expect.soft(await overflowsSideways(page), `overflow at ${path}`).toBe(false);
        const screen = await screenOn(page);
        if (!examined.has(screen)) expect.soft(await accessibilityFindings(page), path).toEqual([]);
        examined.add(screen);
        expect.soft(troubles.splice(0), path).toEqual([]);
      }

      for (const address of ADDRESSES) await visit(address);
    });
  }
}
