import { readFile } from 'node:fs/promises';
import { updateProfile } from '../backend/account/members.ts';
import { DANIEL, MARTA, TOM } from '../backend/account/people.ts';
import { sampleFile } from '../backend/recordings/sample-file.ts';
import { chooseInMenu, openSession, sessionHeading, sessionsOn } from './day-page.ts';
import { accessibilityFindings, expect, overflowsSideways, PHONE, refuseRequests, test } from './test.ts';
import { historyOn } from './threshold-history.ts';

test('a new bike test sets score, zones and exported files, until it is deleted', async ({ page, signIn, backend }) => {
  await signIn(MARTA);
  const { open, begin, button, choose, fill, rows } = historyOn(page);
  const [sidebarScore, gauge] = [page.locator('.scores .bike'), page.locator('.is-gauge b')];
  await open('Bike');
  await expect(rows).toHaveCount(8);
  const before = await gauge.innerText();
  expect(await accessibilityFindings(page)).toEqual([]);

  await begin('Calculate my Threshold');
  await button('Confirm and Continue').click();
  await choose('Assessment Type', '20-minute Power Test');
  await fill({ 'Average Power Output': '2600' });
  await expect(page.getByText('Please enter a power between 50 - 500.')).toBeVisible();
  await fill({ 'Average Power Output': '260' });
  expect(await accessibilityFindings(page)).toEqual([]);
  await button('Confirm & Add Assessment').click();
  await expect(rows.first()).toContainText('246 w');
  await expect(gauge).not.toHaveText(before);
  await expect(sidebarScore).toContainText(await gauge.innerText());

  await page.goto('/training-intensities');
  await button('Bike').click();
  await expect(page.getByText('FTP | 246')).toBeVisible();
  await expect(page.getByRole('row', { name: 'z4' })).toContainText('246');

  await openSession(
    page,
    sessionsOn(backend.context.store, 15).find(({ type }) => type === 'bike')!,
  );
  await chooseInMenu(page, 'Download Session');
  await button('.erg').click();
  const [download] = await Promise.all([page.waitForEvent('download'), button('Export Session').click()]);
  expect(await readFile(await download.path(), 'utf8')).toContain('FTP = 246');

  await open('Bike');
  const remove = rows.first().getByRole('button', { name: 'Delete' });
  await expect(remove).toHaveAccessibleDescription('05/12/26');
  await remove.click();
  await expect(page.getByRole('dialog')).toContainText('this entry? Bike, 05/12/26');
  await button('Confirm').click();
  await expect(gauge).toHaveText(before);
  await expect(sidebarScore).toContainText(before);
});

test('the side bar follows a delete that ends after the history was left', async ({ page, signIn }) => {
  await signIn(MARTA);
  const { open, button, rows } = historyOn(page);
  const sidebarScore = page.locator('.scores .bike');
  await open('Bike');
  await expect(rows).toHaveCount(8);
  await expect(sidebarScore).toHaveText(/\d/);
  const before = (await sidebarScore.textContent())!;
  const left = Promise.withResolvers<void>();
  await page.route(/delete/i, (route) => left.promise.then(() => route.continue()));

  await button('Delete').first().click();
  const sent = page.waitForRequest(/delete/i);
  await button('Confirm').click();
  await sent;
  await page.getByRole('link', { name: 'Korvid' }).click();
  await expect(page.locator('lib-threshold-history')).toHaveCount(0);
  left.resolve();
  await expect(sidebarScore).not.toHaveText(before);
});

test('a place that was typed over does not go on to the weather', async ({ page, signIn }) => {
  await signIn(MARTA);
  const { open, button, field, flow, choosePlace } = historyOn(page);
  await open('Bike');
  await button('Add an entry').click();
  await flow.getByRole('button', { name: 'I Know' }).click();
  await flow.getByRole('combobox', { name: 'Date' }).click();
  await page.getByRole('gridcell', { name: /\b12\b/ }).click();
  await field('Start Time').pressSequentially('730');
  await choosePlace('Austin');
  await expect(button('Continue')).toBeEnabled();

  await flow.getByRole('combobox', { name: 'Location' }).fill('Nowhere at all');
  await expect(button('Continue')).toBeDisabled();
  await choosePlace('Freiburg');
  await button('Continue').click();
  await expect(button('Confirm and Continue')).toBeVisible();
});

const WAYS: [discipline: string, method: string, choice: [string, string] | null, values: Record<string, string>][] = [
  ['Swim', 'I Know', ['Pool Length', '25 yards'], { 'CSS Pace': '01:35' }],
  ['Swim', 'Calculate', ['Pool Length', '50 meters'], { '400 Distance': '06:40', '200 Distance': '03:10' }],
  ['Bike', 'I Know', null, { 'Body Weight': '180.5', FTP: '230', FTHR: '160' }],
  ['Bike', 'Calculate', ['Assessment Type', '25k'], { 'Assessment Duration': '00:42:30' }],
  ['Run', 'I Know', null, { FTP: '07:45' }],
  ['Run', 'I Know', null, { FTP: '301' }],
  ['Run', 'Calculate', ['Assessment Type', '10k'], { 'Body Weight': '180', 'Assessment Duration': '00:49:00' }],
];

for (const [discipline, method, choice, values] of WAYS) {
  test(`${discipline} with ${Object.values(values)} reopens as typed, and saves unchanged`, async ({
    page,
    signIn,
  }) => {
    await signIn(TOM);
    const { open, begin, button, choose, fill, field, reopen, rows, flow } = historyOn(page);
    await open(discipline);
    await begin(method, 'Austin');
    await button('Confirm and Continue').click();
    if (choice) await choose(...choice);
    if (values['FTP'] === '301') {
      await button('Enter Functional Threshold Power').click();
      await expect(button('Enter Functional Threshold Power')).toBeHidden();
    }
    await fill(values);
    await button('Confirm & Add Assessment').click();
    await expect(rows).toHaveCount(2);
    const shown = await rows.first().innerText();

    await reopen();
    for (const [label, value] of Object.entries(values)) await expect(field(label)).toHaveValue(value);
    await button('Confirm & Save').click();
    await expect(flow).toBeHidden();
    await expect(rows.first()).toHaveText(shown, { useInnerText: true });
  });
}

test('another place, chosen after going back, brings its own weather, and results wait for their step', async ({
  page,
  signIn,
}) => {
  await signIn(TOM);
  const { open, begin, button, choosePlace, field, fill, rows, flow } = historyOn(page);
  await open('Run');
  await begin('I Know', 'Austin');
  await button('Confirm and Continue').click();
  const back = flow.getByRole('button', { name: 'Back' });
  await back.dblclick();
  await choosePlace('Boulder');
  await button('Continue').click();
  await expect(field('Elevation')).toHaveValue(/^5\d{3}$/);

  await field('Temperature').clear();
  await field('Temperature').pressSequentially('-5');
  await button('Confirm and Continue').click();
  await fill({ FTP: '08:00' });
  await back.click();
  await button('Confirm and Continue').click();
  await button('Confirm & Add Assessment').click();
  await expect(rows.first()).toContainText('8:00 / mi');
  await button('Calvent').click();
  await expect(rows.first()).toContainText(/7:4\d \/ mi/);
  await rows.first().getByRole('button', { name: 'Details' }).click();
  await expect(page.locator('.entry-details')).toContainText(/Boulder, CO.*-5° F/);
});

test('what was typed in other units than those of by now is told, and gets its weather anew', async ({
  page,
  signIn,
  backend,
}) => {
  await signIn(MARTA);
  const { open, begin, button, choose, field, fill, flow } = historyOn(page);
  await open('Run');
  await begin('Calculate');
  await expect(field('Elevation')).toHaveValue('278');
  await button('Confirm and Continue').click();
  await choose('Assessment Type', '10k');
  await fill({ 'Body Weight': '80', 'Assessment Duration': '00:49:00' });
  updateProfile(backend.context.store, MARTA.id, { measurementSystem: 'standard' });
  await button('Confirm & Add Assessment').click();
  await expect(page.getByText('Your units of measurement were changed')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(field('Elevation')).toHaveValue('912');
  await button('Confirm and Continue').click();
  await expect(flow).toContainText('lbs');
  await expect(field('Body Weight')).toHaveValue('80');
});

test('a waiting entry counts once it is confirmed; an emptied page gives way', async ({ page, signIn }) => {
  await signIn(MARTA);
  const { open, button, reopen, rows } = historyOn(page);
  const gauge = page.locator('.is-gauge b');
  await open('Bike');
  await expect(page.getByText('This update was created from your training session on 5/')).toBeVisible();
  await expect(gauge).toHaveText(await rows.nth(1).locator('.korvid-score').innerText());
  await reopen(0, 'Confirm threshold');
  await button('Confirm & Save').click();
  await expect(rows.first().getByRole('button', { name: 'Edit' })).toBeVisible();
  await expect(gauge).toHaveText(await rows.first().locator('.korvid-score').innerText());

  await page.getByRole('button', { name: 'Page 2' }).click();
  for (const left of [1, 8]) {
    await rows.first().getByRole('button', { name: 'Delete' }).click();
    await button('Confirm').click();
    await expect(rows).toHaveCount(left);
  }
});

test('the file of a test session yields an entry, which can be discarded', async ({ page, signIn, backend }) => {
  await signIn(MARTA);
  const { open, button, choose, rows } = historyOn(page);
  await openSession(page, sessionsOn(backend.context.store, 13)[1]!);
  await chooseInMenu(page, 'Perform Assessment');
  await choose('Assessment Type', '20');
  await button('Save & Add Assessment').click();
  await expect(sessionHeading(page)).toContainText('20 Minutes');
  await chooseInMenu(page, 'Upload Data File');
  await page.getByLabel('Data file', { exact: true }).setInputFiles(sampleFile('bike', { minutes: 40 }));
  await button('Upload').click();
  await expect(page.getByText('Upload Done')).toBeVisible();

  await open('Bike');
  await expect(rows.first()).toContainText(/05\/13\/26.*20min Power/);
  await button('Do not use this entry').first().click();
  await expect(page.getByText('Don’t Use this Entry to update FTP')).toBeVisible();
  await button('Confirm').click();
  await expect(rows.first()).toContainText('05/09/26');
});

test('a waiting entry is discarded for itself, whatever became of another', async ({ page, signIn }) => {
  await signIn(MARTA);
  const { open, button } = historyOn(page);
  let waiting = [91, 92];
  const asked: number[] = [];
  await page.route(/assess\/past/, async (route) => {
    const answer = await (await route.fetch()).json();
    const [entry] = answer.body.response;
    const found = { ...entry, id: null, updateFtpRequired: true };
    answer.body.response = waiting.map((sessionActualAssessmentId) => ({ ...found, sessionActualAssessmentId }));
    await route.fulfill({ json: answer });
  });
  await page.route(/assess\/delete/, (route) => {
    asked.push(route.request().postDataJSON().body.sessionActualAssessmentId);
    return route.abort();
  });

  await open('Bike');
  for (const index of [0, 1]) {
    await button('Do not use this entry').nth(index).click();
    await button('Confirm').click();
    await expect.poll(() => asked).toHaveLength(index + 1);
    await expect(page.getByRole('dialog', { name: 'Something Went Wrong' })).toBeVisible();
    await page.keyboard.press('Escape');
    // The back end has processed the first request after all, although its answer was lost. Only entry 92 is left.
    waiting = [92];
  }
  expect(asked).toEqual([91, 92]);
  await page.unrouteAll({ behavior: 'wait' });
});

test('a failed list, lookup or save says so and keeps what was typed', async ({ page, signIn }) => {
  await signIn(MARTA);
  const { open, begin, button, field, fill } = historyOn(page);
  await refuseRequests(page, /assess\/(past|saverun)|closestWeather/);
  await open('Run');
  await expect(page.getByText('Not possible today.')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByText('No entries found')).toBeHidden();

  await begin('I Know');
  await expect(page.getByText('We could not look up the conditions')).toBeVisible();
  await fill({ Temperature: '0', Humidity: '50', Elevation: '0' });
  await button('Confirm and Continue').click();
  await fill({ 'Body Weight': '20', FTP: '02:00', FTHR: '' });
  await expect(
    page.getByText('Please enter a body weight between 34 - 204 and an FTP between 02:45 - 12:25.'),
  ).toBeVisible();
  await fill({ 'Body Weight': '62', FTP: '04:30' });
  await button('Confirm & Add Assessment').click();
  await expect(page.getByText('Not possible today.')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(field('FTP')).toHaveValue('04:30');
});

test('heat lowers the plain columns only, until it is reset', async ({ page, signIn }) => {
  await signIn(MARTA);
  const { button } = historyOn(page);
  const cells = page.getByRole('row', { name: 'z4' }).getByRole('cell');
  await page.goto('/training-intensities');
  await button('Bike').click();
  await expect(cells).toHaveText(['z4', '228', '228', /\d/]);
  expect(await accessibilityFindings(page)).toEqual([]);

  await page.getByRole('button', { name: 'Temp' }).click();
  await expect(page.locator('input:focus')).toBeVisible();
  await page.keyboard.type('35');
  await page.keyboard.press('Tab');
  await button('Save').click();
  await expect(cells).toHaveText(['z4', '228', /^21\d$/, /\d/]);
  await button('Reset to current local values').click();
  await expect(cells).toHaveText(['z4', '228', '228', /\d/]);

  await button('Swim').click();
  await refuseRequests(page, /ti\/get/);
  await button('Yards').click();
  await expect(page.getByText('Not possible today.')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(button('Meters')).toHaveAttribute('aria-pressed', 'true');
  await expect(page.getByText('FTP | 1:44 /100m')).toBeVisible();
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('an acting coach writes notes of two lines', async ({ page, signIn }) => {
    await signIn(DANIEL, MARTA);
    const { open, button } = historyOn(page);
    const notes = 'HR <150\nall the way';
    await open('Swim');
    await button('Details').first().click();
    await button('Notes').click();
    await button('Edit Notes').click();
    const field = page.getByRole('textbox', { name: 'Notes' });
    await field.fill('HR <150');
    const { promise: held, resolve: answer } = Promise.withResolvers<void>();
    await page.route(/comments$/, (route) => held.then(() => route.continue()), { times: 1 });
    const saved = page.waitForResponse(/comments$/);
    await button('Save').click();
    // Typed while the save is running, so it isn't stored until the next one.
    await field.fill(notes);
    answer();
    await saved;
    await expect(button('Save')).not.toHaveAttribute('aria-busy');
    await button('Save').click();
    await expect(button('Edit Notes')).toBeVisible();

    await open('Swim');
    await button('Details').first().click();
    expect(await page.locator('.notes').innerText()).toBe(notes);
    expect(await overflowsSideways(page)).toBe(false);
  });
});

test.describe('in the gallery', () => {
  test.use({ application: 'development' });

  test('the row adds a run by its power, and edits it', async ({ page, signIn }) => {
    await signIn(MARTA);
    const { button, rows } = historyOn(page);
    const next = page.locator('lib-assessment-row').getByRole('button', { name: 'Next' });
    await page.goto('/dev/gallery/assessment-row');
    await button('Run').click();
    await expect(rows).toHaveCount(5);
    await button('Add in the row').click();
    await next.click();
    await expect(page.locator('lib-assessment-row')).toContainText('° C');
    await next.click();
    await button('I Know My FTP').click();
    await page.locator('#power-input').fill('279');
    await page.keyboard.press('Tab');
    await expect(page.locator('#run-time-assessment-input')).toHaveValue('04:00');
    await next.click();
    await button('Confirm').click();
    await expect(rows.first()).toContainText('279 w');

    await button('Edit the newest in the row').click();
    await button('Previous Step').click();
    await page.locator('#ahr-input').fill('175');
    await next.click();
    await button('Confirm').click();
    await expect(rows.first()).toContainText(/279 w\s*175 bpm/);
    await expect(rows).toHaveCount(6);

    await button('Help on intensities').click();
    await expect(page.getByRole('dialog')).toContainText('based on your swim, bike, and run performance assessments.');
  });
});
