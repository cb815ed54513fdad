/*
 * Tests two diagnostics in the browser: genetic results from an uploaded genome file, and the swim
 * form found by a questionnaire. Each test signs a sample person in and works through the pages as
 * that member would, then often reloads or navigates to see what was kept. Later steps rely on the
 * answers or files given earlier in the same test, so their order can't be changed freely.
 */
import type { Page } from '@playwright/test';
import { resolve } from 'node:path';
import { LUCIA, MARTA, TOM } from '../backend/account/people.ts';
import { grantPerks } from '../backend/account/perks.ts';
import { accessibilityFindings, expect, PHONE, refuseRequests, test } from './test.ts';
import { swipe } from './touch.ts';

/**
 * Resolved from this file's folder, so the tests can be started from any directory.
 */
const SAMPLE_GENOME = resolve(import.meta.dirname, '../backend/diagnostics/genetics/sample-genome.txt');

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const textFile = (text: string) => ({ name: 'genome.txt', mimeType: 'text/plain', buffer: Buffer.from(text) });

async function upload(page: Page, name: string, file: string | ReturnType<typeof textFile>) {
  // The wait has to begin before the click, and awaiting it here would block forever, as the click
  // that opens the chooser comes after it.
  const chooser = page.waitForEvent('filechooser');
  await button(page, name).click();
  await (await chooser).setFiles(file);
}

test('a genome file leads from the connect page to dashboard and navigator', async ({ page, backend, signIn }) => {
  grantPerks(backend.context.store, TOM.id, 'GENOVARA');
  await signIn(TOM);
  await page.goto('/my-metrics/qvx');
  await page.goto('/genetics');
  await expect(page).toHaveURL(/connect$/);
  // Opening /genetics leads on to the connect page. Going back must reach the page before both; if
  // the redirect had left its own history entry, the member would be sent forward again.
  await page.goBack();
  await expect(page).toHaveURL(/qvx$/);
  await page.goForward();

  await upload(page, 'Upload Your File', textFile('A shopping list'));
  await expect(page.getByText('This file holds none of the markers')).toBeVisible();
  await upload(page, 'Upload Your File', SAMPLE_GENOME);
  await expect(page.getByRole('link', { name: 'View Results' })).toHaveCount(4);
  expect(await accessibilityFindings(page)).toEqual([]);
  // Replaces the sample genome by one with only two markers, which makes the results below
  // predictable: rs1815739 with C and C appears as ACTN3 CC, while ACE is not genotyped.
  await upload(page, 'Upload a new Genome', textFile('rs1815739\t11\t1\tC\tC\nrs4880\t6\t1\tG\tG'));
  await expect(page.getByText('Genome has been successfully uploaded')).toBeVisible();
  await expect(page.locator('gauge-chart-svg').first()).toContainText(/Power 100%\s*Endurance 0%/);

  await page.getByRole('link', { name: 'View Results' }).nth(2).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
  // After the reload, the results have to come from the backend and not from the page's memory.
  await page.reload();
  await expect(page.locator('gauge-chart-svg')).toContainText(/Recovery Rate\s*Very low/);
  await page.getByRole('button', { name: /^ACE Not Genotyped --/ }).click();
  await page.getByRole('button', { name: /^ACTN3 CC 2 of 2/ }).click();
  await expect(page.locator('genetics-list .genotype')).toHaveCount(3);
  await expect(page.locator('genetics-list [aria-current]')).toContainText('Leans to power');
  expect(await accessibilityFindings(page)).toEqual([]);
});

test("a provider's code is sent only once the member agrees; unread results are not taken for none", async ({
  page,
  signIn,
}) => {
  const codes: unknown[] = [];
  page.on('request', (request) => request.url().includes('addGeneticDevice') && codes.push(request.postDataJSON()));
  await signIn(MARTA);
  for (const answer of ['Cancel', 'Confirm']) {
    // The answer serves as both the code and the button to press, so the recorded request tells
    // which visit sent it: only Confirm may appear.
    await page.goto(`/genetics/connect?code=${answer}&state=twentythreeandme`);
    await button(page, answer).click();
  }
  await expect(page.getByText('Please upload your raw genome file instead.')).toBeVisible();
  expect(codes).toEqual([{ athleteId: MARTA.id, code: 'Confirm' }]);

  await refuseRequests(page, /getGeneInfo/);
  await page.goto('/genetics');
  await expect(page.locator('lib-load-error')).toBeVisible();
  // Staying at this address is the point: a member without results is led to the connect page, but
  // a failed request must not look like that.
  await expect(page).toHaveURL(/genetics$/);
});

test('the questionnaire finds a swim form, and another one can be made primary', async ({ page, signIn }) => {
  await signIn(LUCIA);
  await page.goto('/swimform');
  await expect(page.getByText('Tu estilo de nado se clasifica')).toBeVisible();
  await button(page, 'Obtén el análisis de tu estilo').click();
  const dialog = page.getByRole('dialog');
  const rate = dialog.getByRole('textbox');
  await button(page, 'Guardar').click();
  await expect(rate).toBeFocused();
  // Typed key by key, since the field sets the decimal point itself: 26 becomes 2.6.
  await rate.pressSequentially('26');
  await expect(rate).toHaveValue('2.6');
  await button(page, 'Guardar').click();
  await expect(dialog.getByText('Responde a todas las preguntas.')).toBeVisible();
  for (const group of await dialog.getByRole('radiogroup').all()) await group.getByRole('radio').last().check();
  // The options are sought in the whole page, not in the dialog, so only one list may be open at a
  // time.
  for (const list of await dialog.getByRole('combobox').all()) {
    await list.click();
    await page.getByRole('option').nth(2).click();
  }
  // If a list were still open, going back would only close that.
  await expect(page.getByRole('option')).toHaveCount(0);
  // A step back by mistake loses none of the answers.
  await page.goBack();
  await expect(dialog).toHaveCount(0);
  await button(page, 'Obtén el análisis de tu estilo').click();
  await expect(rate).toHaveValue('2.6');
  expect(await accessibilityFindings(page)).toEqual([]);
  await button(page, 'Guardar').click();
  await button(page, 'Aceptar').click();

  const name = page.locator('.carousel h3');
  await expect(name).toHaveText('easyglider');
  await expect(page.getByText('Hace una pausa con el brazo estirado')).toBeVisible();
  await button(page, 'Editar diagnóstico').click();
  await rate.fill('1.2');
  // Cancelling keeps the draft as well: 1.2 is still there when the questionnaire opens again.
  await button(page, 'Cancelar').click();
  await button(page, 'Editar diagnóstico').click();
  await expect(rate).toHaveValue('1.2');

  // The new answers lead to another primary type, which is then shown.
  await dialog.getByRole('radiogroup').last().getByRole('radio').first().check();
  await button(page, 'Guardar').click();
  await button(page, 'Aceptar').click();
  await expect(name).toHaveText('arm slinger');
  await expect(page.getByText('Mi estilo', { exact: true })).toBeVisible();

  // Five steps back lead from arm slinger to Classic, so this number depends on the order of the
  // carousel.
  for (let count = 0; count < 5; count++) await button(page, 'Estilo anterior').click();
  await button(page, 'Hacer principal').click();
  await expect(dialog).toContainText('principal a Classic?');
  await button(page, 'Confirmar').click();
  await expect(page.getByText('Mi estilo', { exact: true })).toBeVisible();
  // Before the reload, the page could be showing its own state; afterwards, classic comes first
  // only if the choice was saved.
  await page.reload();
  await expect(name).toHaveText('classic');
  expect(await accessibilityFindings(page)).toEqual([]);
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('the swim forms are swiped, and the menu opens the questionnaire', async ({ page, signIn }) => {
    await signIn(MARTA);
    await page.goto('/swimform');
    const title = page.locator('[swipe] h2');
    await expect(title).toHaveText(/Classic : \d+%\s+\(Primary\)/);
    await swipe(title, 'left');
    await expect(title).toHaveText(/Lightweight : \d+%/);
    await button(page, 'Swim form menu').click();
    await button(page, 'Update Swim Form Questionnaire').click();
    // The questionnaire opens with the rate already stored for Marta, not empty.
    await expect(page.getByRole('dialog').getByRole('textbox')).toHaveValue('1.9');
  });
});
