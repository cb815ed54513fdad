import { withTextsEscaped } from '#core/markup';

/** Returns a text without markup and white space, which the back end may change. Compare texts in this form. */
export function lettersOf(markup: string): string {
  const { body } = new DOMParser().parseFromString(withTextsEscaped(markup), 'text/html');
  return body.textContent.replace(/\s+/g, '');
}
