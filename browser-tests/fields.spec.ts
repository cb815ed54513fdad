/*
 * Tries out the form fields of the development gallery on a phone-sized page, signed in as Marta.
 * Keys, inserted text, paste events, composition and taps all go in, and the tests read the result
 * from the field itself or from a status region that prints the form's values. Keyboard steps
 * build on each other: many rely on the focus that the step before has left behind, so their order
 * matters.
 */
import type { Locator, Page } from '@playwright/test';
import { MARTA } from '../backend/account/people.ts';
import { accessibilityFindings, expect, PHONE, test } from './test.ts';

test.use({ application: 'development', ...PHONE });

test.beforeEach(async ({ page, signIn }) => {
  await signIn(MARTA);
  await page.goto('/dev/gallery');
});

const combobox = (page: Page, name: string) => page.getByRole('combobox', { name, exact: true });
const textbox = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });

async function press(page: Page, ...keys: string[]): Promise<void> {
  for (const key of keys) await page.keyboard.press(key);
}

/**
 * Sends a paste event made by hand, which a browser does not follow up by inserting text. Whatever
 * appears in the field was therefore put there by the field's own handling.
 */
function paste(field: Locator, text: string): Promise<void> {
  return field.evaluate((element, text) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/plain', text);
    element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, cancelable: true }));
  }, text);
}

test('durations and numbers are typed and pasted, and follow their form', async ({ page }) => {
  const values = page.getByRole('region', { name: 'Text fields' }).getByRole('status');
  const [power, pace, weight] = [textbox(page, 'Power'), textbox(page, 'Pace'), textbox(page, 'Weight')];

  // Type as a phone's keyboard does, which inserts text without naming its keys.
  await pace.focus();
  // Digits enter from the right and push the others along. A fifth digit drops the oldest, so
  // 12:34 becomes 23:45, and a letter changes nothing.
  for (const [typed, shown] of [
    ['1', '00:01'],
    ['2', '00:12'],
    ['x', '00:12'],
    ['3', '01:23'],
    ['4', '12:34'],
    ['5', '23:45'],
  ] as const) {
    await page.keyboard.insertText(typed);
    await expect(pace).toHaveValue(shown);
  }
  await expect(values).toContainText('"pace": "23:45"');
  // Backspace takes off the last digit and moves the rest back, from 23:45 to 02:34. Tab then
  // leads to the duration, where the 7 counts as seconds.
  await press(page, 'Backspace', 'Tab', '7');
  await expect(values).toContainText('"pace": "02:34", "duration": "00:00:07"');

  // Backspace removes the first point, which leaves 7, then 71 and "71." follow. The letter and
  // the second point are ignored, and the 5 completes 71.5.
  await press(page, 'Tab', '7', '.', 'Backspace', '1', '.', 'a', '.', '5', 'Tab');
  await expect(weight).toHaveValue('71.5');
  // Goes to the field that the last Tab reached. Six decimals are kept and the seventh is cut off;
  // rounding would give 1.123457.
  await page.keyboard.type('1.1234567');
  await expect(values).toContainText('"textValue": "1.123456", "dropDownValue": "MILES"');

  // None of these is a whole number without a sign, so each is refused as a whole and 268 stays.
  // Picking out just the digits would turn 1,5 into 15.
  for (const text of ['abc', '-5', '1,5', '1.5']) await paste(power, text);
  await expect(power).toHaveValue('268');
  // Spaces around a pasted number are dropped.
  await paste(power, ' 300 ');
  await expect(values).toContainText('"power": "300"');

  // Dictation ends a number with a space, and may compose it first.
  const keyboard = await page.context().newCDPSession(page);
  // The two numbers differ, 245 inserted at once and 250 composed first, so a value left over from
  // the first round cannot pass for the second.
  for (const [field, dictated, composed] of [
    [power, '"power": "245"', '"power": "250"'],
    [pace, '"pace": "02:45"', '"pace": "02:50"'],
  ] as const) {
    await field.clear();
    await page.keyboard.insertText('245 ');
    await expect(values).toContainText(dictated);
    await field.clear();
    // The selection is the cursor's place after the four characters, the final space included.
    await keyboard.send('Input.imeSetComposition', { text: '250 ', selectionStart: 4, selectionEnd: 4 });
    await page.keyboard.insertText('250 ');
    await expect(values).toContainText(composed);
  }

  // Switch the application to German, on a device that is set to English.
  await page.getByRole('radio', { name: 'de' }).check();
  await expect(page.locator('html')).toHaveAttribute('lang', 'de');
  await weight.clear();
  // The comma is the decimal sign in German, but the field shows it as a point.
  await weight.pressSequentially('62,5');
  await expect(weight).toHaveValue('62.5');
  // A whole number ends at the decimal comma, so 278,5 gives 278 and not 2785. The point only
  // groups digits in German, so 1.250 gives 1250.
  for (const [typed, whole] of [
    ['278,5', '278'],
    ['1.250', '1250'],
  ] as const) {
    await power.clear();
    await power.pressSequentially(typed);
    await expect(power).toHaveValue(whole);
  }
  // The field holds 1250. The comma is not shown, Backspace takes off the 0 and leaves 125, and
  // the digits after it count again: 1250, then 12505.
  await press(page, ',', 'Backspace', '0', '5');
  await expect(power).toHaveValue('12505');

  await page.getByRole('button', { name: 'Empty all' }).click();
  await page.getByRole('button', { name: 'Disable or enable' }).click();
  for (const name of ['Power', 'Pace', 'Duration', 'Distance', 'Start']) {
    await expect(textbox(page, name)).toHaveValue('');
    await expect(textbox(page, name)).toBeDisabled();
  }
});

test('every field tells its form of its value and of being left, and takes the focus when it is wrong', async ({
  page,
}) => {
  const form = page.getByRole('region', { name: 'Every field in a form' });
  const send = form.getByRole('button', { name: 'Send' });
  const field = (name: string) => form.getByLabel(name, { exact: true }).first();
  // The options are looked up on the whole page, not within the form.
  const pickFirst = async (control: Locator) => {
    await control.click();
    await page.getByRole('listbox').getByRole('option').first().click();
  };
  // The steps must keep the order of the form. Send puts the focus on the first field that is
  // wrong, and many steps just type or press Space, which reaches the right field only because of
  // that focus.
  const steps: [string, (control: Locator) => Promise<unknown>][] = [
    ['Native', (control) => control.selectOption('Row')],
    ['Masked', () => page.keyboard.type('130')],
    ['Suffixed', () => page.keyboard.type('250')],
    ['Measured', () => page.keyboard.type('1.5')],
    ['Clock', () => page.keyboard.type('0730')],
    ['Picked', (control) => control.click().then(() => form.getByRole('button', { name: 'May 20, 2026' }).click())],
    ['Listed', pickFirst],
    ['Narrowed', pickFirst],
    ['Searched', pickFirst],
    [
      'Located',
      (control) => control.fill('Bould').then(() => page.getByRole('option', { name: 'Boulder CO' }).click()),
    ],
    ['Radio', () => press(page, 'Space')],
    ['Switched', () => press(page, 'Space')],
    ['Ticked', () => press(page, 'Space')],
    ['Written', () => page.keyboard.type('Hi')],
  ];

  await send.scrollIntoViewIfNeeded();
  await expect(field('Written')).toBeVisible();
  for (const [name, fill] of steps) {
    await send.click();
    await expect(field(name)).toHaveAccessibleDescription(/This field is required/);
    // The field may hold the focus itself or have it on an element inside, and either will do.
    await expect(field(name).and(form.locator(':focus-within'))).toBeVisible();
    await fill(field(name));
    await expect(field(name)).not.toHaveAccessibleDescription(/required/);
  }
  // The form receives tidied values, so the 130 that was typed arrives as 01:30.
  await expect(form.getByRole('status').last()).toContainText('"masked": "01:30", "suffixed": "250"');

  // An unfinished time is neither empty nor valid. It gets a message of its own instead of the one
  // for a required field.
  await field('Clock').fill('07:');
  await send.click();
  await expect(field('Clock')).toBeFocused();
  await expect(field('Clock')).toHaveAccessibleDescription('Please enter a time such as 07:30');

  await form.getByRole('button', { name: 'Start over' }).click();
  for (const name of ['Masked', 'Suffixed', 'Measured', 'Clock', 'Picked', 'Narrowed', 'Located'])
    await expect(field(name)).toHaveValue('');
  await expect(field('Written')).toHaveText('');
  await expect(form.getByText('This field is required')).toHaveCount(0);

  await field('Native').focus();
  // Tabs through the empty form without pressing Send, as leaving a field must be enough to bring
  // up its message. The limit of 40 ends the loop if the focus never reaches the button.
  for (let presses = 0; presses < 40 && !(await send.evaluate((it) => it.matches(':focus'))); presses++)
    await press(page, 'Tab');
  // Each of the 14 fields in steps shows its message once.
  await expect(form.getByText('This field is required')).toHaveCount(steps.length);
});

test('the dropdowns work by keyboard alone', async ({ page }) => {
  const options = page.getByRole('listbox').getByRole('option');
  const race = combobox(page, 'Race');
  await race.press('ArrowDown');
  await expect(options).toHaveCount(4);
  // The list is already open, so the arrows move through it and Space picks the option they reach.
  await press(page, 'ArrowDown', 'ArrowDown', 'Space');
  await expect(race).toHaveText('Boston Marathon');
  await expect(options).toHaveCount(0);

  const narrow = combobox(page, 'Type to narrow');
  // The search ignores case and also finds letters inside a word, as in Savannah.
  await narrow.pressSequentially('ANN');
  await expect(options).toHaveText(['Annapolis 10k', 'Savannah 5k']);
  await press(page, 'Enter', 'Tab');
  await expect(narrow).toHaveValue('Annapolis 10k');
  await narrow.fill('nowhere');
  await expect(options).toHaveText(['There are no items']);
  // Text that matches no option is dropped when the field is left.
  await press(page, 'Tab');
  await expect(narrow).toHaveValue('');

  // Tab has moved on to the next dropdown. Enter opens it and puts the focus in its search field,
  // so typing can start at once.
  await press(page, 'Enter');
  await expect(combobox(page, 'Search')).toBeFocused();
  await page.keyboard.type('5');
  await expect(options).toHaveText(['Savannah 5k']);
  await press(page, 'Enter');
  await expect(combobox(page, 'Search inside')).toHaveText('Savannah 5k');
  // With the choice made, the focus returns from the search field to the dropdown.
  await expect(combobox(page, 'Search inside')).toBeFocused();
});

for (const browser of ['with popovers', 'without popovers']) {
  test(`a day is picked within its bounds in a browser ${browser}, and shown in the member's order`, async ({
    page,
  }) => {
    if (browser === 'without popovers') {
      // The script runs before the page's own, and only on pages loaded from now on. The gallery
      // is open already, hence the reload.
      await page.addInitScript(() => Reflect.deleteProperty(HTMLElement.prototype, 'showPopover'));
      await page.reload();
    }
    const field = combobox(page, 'From today');
    const day = (name: string) => page.getByRole('dialog').getByRole('button', { name });
    await field.press('Enter');
    await expect(day('May 13, 2026')).toBeFocused();
    await expect(day('May 12, 2026')).toBeDisabled();
    // PageDown goes one month on, from May 13 to June 13, and ArrowUp one week back, to June 6.
    await press(page, 'PageDown');
    await expect(day('June 13, 2026')).toBeFocused();
    await press(page, 'ArrowUp', 'Enter');
    await expect(field).toHaveValue('06/06/2026');
    await expect(field).toBeFocused();

    // The second pick is made by touch. The calendar opens at the June day chosen before, so one
    // step forward leads to July.
    await field.tap();
    await day('Next month').tap();
    await day('July 2, 2026').tap();
    await expect(field).toHaveValue('07/02/2026');
    await expect(page.getByRole('dialog')).toBeHidden();
  });
}

test('a place is searched, found by the position, and taken from the recent ones', async ({ page, context }) => {
  const field = combobox(page, 'Place');
  const options = page.getByRole('listbox').getByRole('option');
  const reported = page.getByText('Reported:');

  await field.fill('bould');
  // The current location is offered ahead of the places that match the text.
  await expect(options).toHaveText([/Current Location/, /Boulder CO/, /Boulder City/]);
  expect(await accessibilityFindings(page)).toEqual([]);
  await press(page, 'ArrowDown', 'Enter');
  await expect(reported).toContainText('Boulder, CO, United States');

  // Permission is granted only now, so the search above had to work without it.
  await context.grantPermissions(['geolocation']);
  await context.setGeolocation({ latitude: 48.05, longitude: 7.8 });
  await field.fill('');
  // Emptying the field also withdraws the place that was reported before.
  await expect(reported).toContainText('nothing');
  await options.first().tap();
  await expect(field).toHaveValue('Freiburg, BW, Germany');

  await field.fill('');
  // With no text, the places chosen earlier are offered, the latest first.
  await expect(options).toHaveText([/Current Location/, /Freiburg/, /Boulder/]);
  await options.last().tap();
  await expect(reported).toContainText('Boulder');
});

test('in a dialog a list is not cut off, and Escape closes only the list', async ({ page }) => {
  await page.getByRole('button', { name: 'Fields in a dialog' }).tap();
  await combobox(page, 'Listed race').tap();
  // A tap needs the option to be visible and not covered, so it would fail if the dialog cut the
  // list off.
  await page.getByRole('option', { name: 'Annapolis 10k' }).tap();
  await expect(combobox(page, 'Listed race')).toHaveText('Annapolis 10k');

  await combobox(page, 'Race day').tap();
  await expect(page.getByRole('dialog').getByRole('button', { name: 'May 13, 2026' })).toBeFocused();
  await press(page, 'Escape');
  await expect(page.getByRole('dialog', { name: 'Choose a day' })).toBeHidden();
  // The field can have the focus only while the outer dialog is still open, so Escape closed
  // nothing but the calendar.
  await expect(combobox(page, 'Race day')).toBeFocused();
});
