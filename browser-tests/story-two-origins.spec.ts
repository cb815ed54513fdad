/*
 * Serves the web build from a plain file server and the back end from another address, so that the
 * browser treats them as two origins. The fixtures replace the usual back end and derive the base
 * address from it, so relative addresses in the test lead to the file server. One listener gathers
 * unwanted responses through all the steps, and the list is judged at the very end.
 */
import { once } from 'node:events';
import { readFileSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { SERVICE_PATH } from '#core/http/service-path';
import { MARTA } from '../backend/account/people.ts';
import { sampleFile } from '../backend/recordings/sample-file.ts';
import { build } from '../backend/server.ts';
import { seededStore, TEST_TIME } from '../backend/test-store.ts';
import { DAY_PAGE } from './addresses.ts';
import { button, chooseInMenu, dialog, openSession, sessionHeading, sessionsOn } from './day-page.ts';
import { connect, DEVICES } from './devices.ts';
import { fileServer } from './file-server.ts';
import { test as base, expect } from './test.ts';

const NEW_PASSWORD = 'Chosen-123';

const test = base.extend({
  backend: async ({ application: _ }, use) => {
    // Each server needs the address of the other. The file server therefore gets a function that
    // reads the setting when called, the back end is built with the site's address, and the
    // setting is filled in once the back end listens. No page may be requested before that.
    const settings = { API_ENDPOINT: '' };
    const files = fileServer(() => settings.API_ENDPOINT).listen(0, '127.0.0.1');
    await once(files, 'listening');
    // Port 0 lets the system choose a free port, which is known only after the server has begun to
    // listen.
    const siteUrl = `http://localhost:${(files.address() as AddressInfo).port}`;
    const backend = await build({ store: seededStore(), startTime: TEST_TIME, origins: [siteUrl], siteUrl, settings });
    settings.API_ENDPOINT = await backend.server.listen({ port: 0, host: '127.0.0.1' });
    // Whatever follows `use` runs after the test has ended.
    await use({ ...backend, url: settings.API_ENDPOINT });
    await backend.server.close();
    // `close` alone would wait for connections that the browser keeps open.
    files.close().closeAllConnections();
  },

  baseURL: ({ backend }, use) => use(backend.context.siteUrl()),
});

test('the web build, served as plain files, works against a back end elsewhere', async ({ page, backend, baseURL }) => {
  test.setTimeout(180_000);
  const astray: string[] = [];
  page.on('response', (answer) => {
    const { origin, pathname } = new URL(answer.url());
    // Gathers two kinds of responses: failures, and service paths answered by the site's own
    // origin. The latter would mean that the page asked the file server for something that belongs
    // to the back end.
    if (answer.status() >= 400 || (origin === baseURL && SERVICE_PATH.test(pathname))) astray.push(answer.url());
  });

  await test.step('a forgotten password is set anew on the back end’s page, which leads back', async () => {
    const first = await page.goto('/forgot-password');
    // The browser blocks requests to another origin that the policy does not name, so the header
    // has to contain the back end's address.
    expect(first!.headers()['content-security-policy']).toContain(backend.url);
    await page.getByRole('textbox', { name: 'Email' }).fill(MARTA.email);
    await page.getByRole('textbox', { name: 'Email' }).press('Enter');
    await expect.poll(() => backend.mails).toHaveLength(1);
    // Takes the first link in the mail, up to the next white space.
    await page.goto(/http\S+/.exec(backend.mails[0]!.text)![0]);
    await page.getByLabel('New password').fill(NEW_PASSWORD);
    await button(page, 'Save').click();
    await page.getByRole('link', { name: 'Login' }).click();

    await page.getByRole('textbox', { name: 'Email' }).fill(MARTA.email);
    await page.getByRole('textbox', { name: 'Password' }).fill(NEW_PASSWORD);
    await button(page, 'Login').click();
    // Compares origin and path only, so a query in the address does no harm.
    await expect(page).toHaveURL(({ origin, pathname }) => origin === baseURL && pathname === DAY_PAGE);
    await expect(sessionHeading(page)).toBeVisible();
  });

  await test.step('a recording goes up, is drawn, and comes down unchanged', async () => {
    // Kept in a variable because the download at the end of the step is compared with these same
    // bytes.
    const file = sampleFile('bike', { minutes: 40 });
    const ride = sessionsOn(backend.context.store, 13).find(({ type }) => type === 'bike')!;
    await openSession(page, ride);
    await chooseInMenu(page, 'Upload Data File');
    await page.getByLabel('Data file', { exact: true }).setInputFiles(file);
    await button(page, 'Upload').click();
    await expect(dialog(page, 'Upload Done')).toBeVisible();

    await openSession(page, ride);
    const recorded = page.locator('app-actuals-switch-wrapper');
    await expect(recorded.locator('lib-curves').getByRole('img')).toHaveAccessibleName(
      'Power, Heart Rate from 0m to 40m',
    );
    await expect(recorded.locator('lib-curves path').first()).toBeVisible();
    await button(page, 'Splits').click();
    // The wait for the download stands first, so that it is already listening when the button is
    // pressed.
    const [download] = await Promise.all([page.waitForEvent('download'), button(page, 'Download data file').click()]);
    expect(download.suggestedFilename()).toMatch(/^activity-\d+\.fit$/);
    expect(file.buffer.equals(readFileSync(await download.path()))).toBe(true);
  });

  await test.step('the back end’s pictures show', async () => {
    await page.goto('/coaches');
    const picture = page.locator('.pictures img').first();
    await picture.scrollIntoViewIfNeeded();
    await expect(picture).toHaveAttribute('src', new RegExp(`^${backend.url}`));
    // An image that has not loaded has a natural width of 0. The `src` alone would only show where
    // it should come from.
    await expect(picture).not.toHaveJSProperty('naturalWidth', 0);
  });

  await test.step('a platform is connected, there and back', async () => {
    await page.goto(DEVICES);
    await connect(page, 'Polar');
    await expect(dialog(page, 'Success')).toContainText('Polar is connected.');
    // The full address is checked, because the way to the platform leaves this page and has to end
    // on the site's own origin again.
    await expect(page).toHaveURL(baseURL + DEVICES);
  });

  // Stands after all the steps, so that the responses of each one are included.
  expect(astray).toEqual([]);
});
