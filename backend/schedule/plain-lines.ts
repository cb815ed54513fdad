const CHARACTERS: Partial<Record<string, string>> = { amp: '&', lt: '<', gt: '>', quot: '"', nbsp: ' ' };

/** The lines that a text shows which was written in an editor, for readers that know no markup. */
export function plainLinesOf(markup: string): string {
  return markup
    .replace(/<a\b[^<>]*\bhref="([^"<>]*)"[^<>]*>(.*?)<\/a>/gis, (_, address: string, text: string) =>
      text === address ? address : `${text} (${address})`,
    )
    .replace(/<li\b[^<>]*>/gi, '- ')
    .replace(/<br\b[^<>]*>|<\/(p|div|h\d|li|blockquote)>/gi, '\n')
    .replace(/<\/?[a-z][^<>]*>/gi, '')
    .replace(/&(?:#(\d{1,6})|(\w+));/g, (written, code?: string, name = '') =>
      code ? String.fromCodePoint(Number(code)) : (CHARACTERS[name] ?? written),
    )
    .trim();
}
