import { withTextsEscaped } from '#core/markup';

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

/**
 * Converts a text from the editor to plain lines, for calendar applications that show no markup. `&lt;` is replaced
 * separately from the other entities: there may be thousands, and a function call for each would be slow.
 */
export function plainLinesOf(markup: string): string {
  return withAddresses(withTextsEscaped(markup))
    .replace(/<li\b[^<>]*>/gi, '- ')
    .replace(/<br\b[^<>]*>|<\/(p|div|h\d|li|blockquote)>/gi, '\n')
    .replace(/<[^<>]*>/g, '')
    .replaceAll('&lt;', '<')
    .replace(/&(?:#(\d{1,6})|(\w+));/g, (written, code?: string, name = '') =>
      code ? String.fromCodePoint(Number(code)) : (CHARACTERS[name] ?? written),
    )
    .trim();
}
