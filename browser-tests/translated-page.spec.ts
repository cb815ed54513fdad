import { MARTA } from '../backend/account/people.ts';
import { DAY_PAGE } from './addresses.ts';
import { button, dateHeading } from './day-page.ts';
import { expect, test } from './test.ts';

/** Translates the page into capitals as a browser does: by replacing each text node, a second after reading it. */
function translatePage(): void {
  const isRead = new Set<Node>();
  const translateTexts = () => {
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    while (texts.nextNode()) {
      const text = texts.currentNode as Text;
      const isKept = text.parentElement!.closest('font, script, style, [translate=no]');
      if (!text.data.trim() || isKept || isRead.has(text)) continue;
      const translation = document.createElement('font');
      translation.textContent = text.data.toUpperCase();
      isRead.add(text);
      setTimeout(() => {
        isRead.delete(text);
        text.replaceWith(translation);
      }, 1000);
    }
  };
  translateTexts();
  new MutationObserver(translateTexts).observe(document.body, { childList: true, subtree: true });
}

test('a translated page follows the day, and leaves alone what the member writes', async ({ page, signIn }) => {
  const side = page.getByRole('complementary');
  const comment = page.getByRole('textbox', { name: 'Comment' });
  await signIn(MARTA);
  await page.goto(`${DAY_PAGE}?day=5/14/2026`);
  await expect(dateHeading(page)).toHaveText('May 14');
  await page.evaluate(translatePage);
  // The first step comes before any translation has arrived.
  await button(page, 'Previous day').click();
  await expect(dateHeading(page)).toHaveText('MAY 13');
  await expect(side).toContainText(/SLEEP HOURS 7.3\s+RESTING HEART RATE 51/);

  await comment.fill('Felt good');
  await button(side, /show all metrics/i).click();
  await expect(side).toContainText('SORENESS');
  await expect(comment).toHaveText('Felt good');

  // The second step comes while the browser is still translating the texts of the first.
  for (const date of ['May 12', 'May 11']) {
    await button(page, 'Previous day').click();
    await expect(dateHeading(page)).toHaveText(date, { ignoreCase: true });
  }
  await expect(side).toContainText(/SLEEP HOURS 7.6\s+RESTING HEART RATE 52/);
  await expect(dateHeading(page)).toHaveText('MAY 11');
});
