/*
 * Tests the rich text editor on the gallery page by comparing the text typed into a field with the
 * HTML that lib-rich-text shows next to it. Input arrives as key presses, as composed words
 * through composeWord, and as text inserted in one go. The comparisons of innerHTML are exact, so
 * stray tags or spaces count as failures.
 */
import { expect, test } from './test.ts';
import { composeWord } from './touch.ts';

test.use({ application: 'development' });

test('formatted text is written by keyboard and shown as it was written', async ({ page }) => {
  await page.goto('/dev/gallery');
  const section = page.getByRole('region', { name: 'Formatted text' });
  const shown = section.locator('lib-rich-text');
  await section.scrollIntoViewIfNeeded();
  const field = section.getByRole('textbox', { name: 'Note' });
  await expect(field.getByRole('listitem')).toHaveText(['Sleep', 'Eat']);

  // The field starts with a bulleted list. Besides the text, its heading and alignment are set
  // explicitly, so that the typing below starts from a known format.
  await field.press('ControlOrMeta+a');
  await field.press('Delete');
  await section.getByRole('combobox', { name: 'Heading' }).selectOption('Normal text');
  await section.getByRole('combobox', { name: 'Alignment' }).selectOption('Right');
  await page.keyboard.type('  ');
  // Two spaces alone count as no text, and the output has to be the empty string rather than an
  // empty paragraph.
  await expect(shown).toHaveJSProperty('innerHTML', '');

  await page.keyboard.type('Watch this: ');
  // The link is made without the mouse: Shift+Tab leaves the text for the toolbar, ArrowLeft moves
  // to the link button and Enter opens the address field.
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('ArrowLeft');
  await page.keyboard.press('Enter');
  await expect(section.getByRole('textbox', { name: 'Link address' })).toBeFocused();
  await page.keyboard.type('example.com/drills\n');
  await expect(shown.getByRole('link')).toHaveAttribute('href', 'https://example.com/drills');
  await expect(shown.getByText('Watch this')).toHaveCSS('text-align', 'right');
  expect(await shown.innerHTML()).not.toContain('&nbsp;');

  // Tab must move on to the next control instead of being written into the text, or keyboard users
  // could not leave the field.
  await page.keyboard.press('Tab');
  await expect(section.getByRole('checkbox', { name: 'Disabled' })).toBeFocused();

  await expect(section.getByRole('toolbar')).toHaveCount(1);
  await section.getByRole('textbox', { name: 'Comment' }).click();
  // The second toolbar appears once its field is clicked. The focus has to survive that change.
  await expect(section.getByRole('toolbar')).toHaveCount(2);
  await expect(section.getByRole('textbox', { name: 'Comment' })).toBeFocused();
});

test('words are kept where they were written, also unfinished ones and those that an extension marks', async ({
  page,
}) => {
  await page.goto('/dev/gallery');
  const section = page.getByRole('region', { name: 'Formatted text' });
  const shown = section.locator('lib-rich-text');
  const field = section.getByRole('textbox', { name: 'Note' });
  await field.press('ControlOrMeta+a');
  await field.press('Delete');
  await section.getByRole('combobox', { name: 'Heading' }).selectOption('Normal text');
  await section.getByRole('combobox', { name: 'Alignment' }).selectOption('Left');

  await composeWord(page, 'Great');
  // Checked directly after composing, with no further key, so the word must reach the output by
  // itself.
  await expect(shown).toHaveJSProperty('innerHTML', '<p>Great</p>');
  await section.getByRole('button', { name: 'Bulleted list' }).click();
  // There is no click back into the field, so the list button has to leave the typing position
  // where it was.
  await page.keyboard.type(' work, ');
  await composeWord(page, 'next');
  await section.getByRole('button', { name: 'Bold' }).click();
  await composeWord(page, ' time');
  const written = '<ul><li>Great work, next<strong> time</strong></li></ul>';
  await expect(shown).toHaveJSProperty('innerHTML', written);

  await section.getByRole('button', { name: 'Bold' }).click();
  await page.keyboard.type(' or race');
  // Acts like an extension that marks words: it wraps the first three characters of the current
  // text node, " or", in a mark element the editor knows nothing of.
  await page.evaluate(() => {
    const written = getSelection()!.anchorNode!;
    const word = document.createRange();
    word.setStart(written, 0);
    word.setEnd(written, 3);
    word.surroundContents(document.createElement('mark'));
  });
  await page.keyboard.type('!');
  // The expected HTML is the earlier one with the new words added before the closing tag: all text
  // is kept and the mark is not part of it.
  await expect(shown).toHaveJSProperty('innerHTML', written.replace('</li>', ' or race!</li>'));
  await expect(field.locator('mark')).toHaveCount(0);
});

test('what a phone’s keyboard inserts at once stays in its order', async ({ page }) => {
  // The clock has to be installed before the page loads, so that the page's timers run on it.
  await page.clock.install();
  await page.goto('/dev/gallery');
  const section = page.getByRole('region', { name: 'Formatted text' });
  await section.scrollIntoViewIfNeeded();
  const field = section.getByRole('textbox', { name: 'Comment' });
  await field.click();
  await section.getByRole('button', { name: 'Bold' }).last().click();
  // While the clock stands still, no timer can run between a word and its space.
  await page.clock.pauseAt(Date.now() + 3_600_000);
  for (const word of ['no', 'pain']) {
    await composeWord(page, word);
    // The word is composed and then inserted, with its space following at once. It must appear a
    // single time, as "no" and not "nono".
    for (const text of [word, ' ']) await page.keyboard.insertText(text);
    // Lets timers that have piled up run before the next word.
    await page.clock.runFor(10);
  }
  await page.keyboard.insertText('at all\nSee you');
  await page.keyboard.type(' soon');
  await expect(field.getByRole('paragraph')).toHaveText(['no pain at all', 'See you soon']);
  // Bold was switched on once before typing and must carry over into the paragraph that the line
  // break starts.
  await expect(field.locator('strong')).toHaveText(['no pain at all', 'See you soon']);
});
