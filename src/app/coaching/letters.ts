import { withTextsEscaped } from '#core/markup';

/** Returns a text without markup and white space. Compare texts in this form, since the back end may change both. */
export function lettersOf(markup: string): string {
  const { body } = new DOMParser().parseFromString(withTextsEscaped(markup), 'text/html');
  return body.textContent.replace(/\s+/g, '');
}
