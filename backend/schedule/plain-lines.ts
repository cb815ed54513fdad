import { withTextsEscaped } from '#core/markup';
import { ARTICLES } from '../prescriptions/resources.ts';

const DRILL_TITLES = new Map(ARTICLES.map(({ phrase, title }) => [phrase, title]));
const CHARACTERS: Partial<Record<string, string>> = { amp: '&', gt: '>', quot: '"', nbsp: ' ' };

/**
 * Replaces each link with its text, followed by the URL if the text isn't the URL itself. A single pass keeps this
 * fast, even if a member writes thousands of tags that are never closed.
 */
function withAddresses(markup: string): string {
  let link: { address?: string; start: number } | undefined;
  return markup.replace(/<(\/?)a\b([^<>]*)>/gi, (tag, end: string, attributes: string, at: number) => {
    const opened = link;
    link = end ? undefined : { address: /\bhref="([^"]*)"/i.exec(attributes)?.[1], start: at + tag.length };
    const isTold = !end || !opened?.address || markup.slice(opened.start, at) === opened.address;
    return isTold ? '' : ` (${opened.address})`;
  });
}

const MOST_INDENTS = 5;

/** Replaces the start of each list item with its number or a dash. The items of an inner list are indented. */
function withMarkers(markup: string): string {
  /** The open lists, outermost first. A list with dashes has no `last` number. */
  const lists: { last?: number }[] = [];
  return markup.replace(/<\/[ou]l>(?:\s*<\/li>)?|<(ol|ul|li)\b[^<>]*>/gi, (_tag, opened?: string) => {
    const name = opened?.toLowerCase();
    if (name === 'li') {
      const list = lists.at(-1) ?? {};
      const indent = '  '.repeat(Math.min(lists.length && lists.length - 1, MOST_INDENTS));
      return indent + (list.last === undefined ? '- ' : `${++list.last}. `);
    }
    if (name) lists.push(name === 'ol' ? { last: 0 } : {});
    else lists.pop();
    return name && lists.length > 1 ? '\n' : '';
  });
}

/**
 * Converts a part of a prescription to plain lines, for calendars and watches, which show neither markup nor the keys
 * of drills. `&lt;` is replaced separately from the other entities: there may be thousands, and a function call for each
 * would be slow.
 */
export function plainLinesOf(markup: string): string {
  return withMarkers(withAddresses(withTextsEscaped(markup)))
    .replace(/<br\b[^<>]*>|<\/(p|div|h\d|li|blockquote)>/gi, '\n')
    .replace(/<[^<>]*>/g, '')
    .replaceAll('&lt;', '<')
    .replace(/&(?:#(\d{1,6})|(\w+));/g, (written, code?: string, name = '') =>
      code ? String.fromCodePoint(Number(code)) : (CHARACTERS[name] ?? written),
    )
    .replace(/\[\w+\]/g, (key) => DRILL_TITLES.get(key) ?? key)
    .trim();
}
