import { parseMarkup, withEditorFormatsOnly } from '#library/rich-text/markup';
import type { WorkoutResource } from '#schedule/schedule.records';

export const RESOURCE_LINK = 'resource-link';

const BRACKETED = /\[[^\]]*]/g;
/** Matches the name of a drill in a prescription, such as [SINGLE_LEG_DRILL]. */
const RESOURCE_KEY = /\[[A-Z\d_]+]/g;

export const newLineTag = (text: string | null | undefined): string => (text ?? '').replaceAll('\n', '<br/>');

/** Turns [SINGLE_LEG_DRILL] into "Single Leg Drill". */
export function convertSearchKeyToString(text: string): string {
  return text.replace(BRACKETED, (key) =>
    key
      .replace(/[[\]]/g, '')
      .replaceAll('_', ' ')
      .toLowerCase()
      .replace(/(?<![\p{L}\p{N}])\p{L}/gu, (initial) => initial.toUpperCase()),
  );
}

function unlinkedTexts(element: Element): Text[] {
  if (element.classList.contains(RESOURCE_LINK)) return [];
  return [...element.childNodes].flatMap((node) => {
    if (node instanceof Text) return [node];
    return node instanceof Element ? unlinkedTexts(node) : [];
  });
}

/** Creates a link to a resource, with only those attributes that Angular's sanitiser keeps in the final markup. */
function linkTo(phrase: string, title: string): HTMLElement {
  const link = Object.assign(document.createElement('span'), { className: RESOURCE_LINK, textContent: title });
  const attributes = { role: 'button', tabindex: '0', 'aria-haspopup': 'dialog', value: phrase };
  for (const [name, value] of Object.entries(attributes)) link.setAttribute(name, value);
  return link;
}

/**
 * Turns each occurrence of a phrase into a link. Does nothing if the first one directly follows another character: then
 * it is probably only a part of a word, such as "rest" in "interest".
 */
function linkPhrase(body: HTMLElement, phrase: string, title: string): void {
  const pattern = new RegExp(phrase.replace(/[$()*+.?[\\\]^{|}]/g, '\\$&'), 'i');
  const texts = unlinkedTexts(body).filter(({ data }) => pattern.test(data));
  if (/\S$/.test(texts[0]?.data.split(pattern)[0] ?? '')) return;
  for (const text of texts) {
    const pieces = text.data.split(pattern);
    text.replaceWith(...pieces.flatMap((piece, index) => (index ? [linkTo(phrase, title), piece] : [piece])));
  }
}

/** Replaces each resource's search phrases, longest first, with links that show its title. Doesn't change HTML tags. */
export function insertSpanInHTML(html: string, resources: readonly WorkoutResource[]): string {
  const titles = new Map(resources.flatMap(({ title, searchPhrases }) => searchPhrases.map((one) => [one, title])));
  const body = parseMarkup(html);
  for (const [phrase, title] of [...titles].sort(([one], [other]) => other.length - one.length)) {
    if (phrase && title) linkPhrase(body, phrase, title);
  }
  // A drill's name must be readable even if its resource is still loading or doesn't exist.
  for (const text of unlinkedTexts(body)) text.data = text.data.replace(RESOURCE_KEY, convertSearchKeyToString);
  return body.innerHTML;
}

/** Converts line breaks to HTML, and removes the spaces around them, which the page would show. */
const linesOf = (text = '') => newLineTag(text.replace(/[ \t\r]*\n[ \t]*/g, '\n'));

export const plannedText = (text: string | undefined, resources: readonly WorkoutResource[]): string =>
  insertSpanInHTML(withEditorFormatsOnly(linesOf(text)), resources);

export const completedText = (text: string | undefined): string =>
  withEditorFormatsOnly(convertSearchKeyToString(linesOf(text)));
