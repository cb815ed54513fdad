import { withTextsEscaped } from '#core/markup';

/** The words of a text and the spaces between them: the service may store its markup cleaned. */
export function plainTextOf(markup: string): string {
  const { body } = new DOMParser().parseFromString(withTextsEscaped(markup).replaceAll('<', ' <'), 'text/html');
  return body.textContent.replace(/\s+/g, ' ').trim();
}
