import { withTextsEscaped } from '#core/markup';

const CHARACTERS: Partial<Record<string, string>> = { amp: '&', gt: '>', quot: '"', nbsp: ' ' };

/** Behind each link that reads otherwise, its address. A member may write thousands of tags that never end. */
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
 * The lines that a text shows which was written in an editor, for readers that know no markup. `&lt;` is replaced apart
 * from the other entities: there may be thousands of it, and a function call for each would take long.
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
