import { withTextsEscaped } from '#core/markup';

/** The letters of a text alone, by which it is recognised: the service may store its markup and blanks cleaned. */
export function lettersOf(markup: string): string {
  const { body } = new DOMParser().parseFromString(withTextsEscaped(markup), 'text/html');
  return body.textContent.replace(/\s+/g, '');
}
