import type { SessionNote } from '#schedule/schedule.records';

const FILLER = /^(|cd|cool\s*down|ms|main\s*set|wu|warm\s*up|n\/a)$/i;

/** Whether any note is more than a placeholder, such as "Main set" or "n/a". */
export const hasGuidance = (notes: readonly (SessionNote | null)[] | undefined): boolean =>
  !!notes?.some((note) => !FILLER.test(note?.content?.trim() ?? ''));

/**
 * Returns the part of an article that explains `phrase`. An article may explain several terms, each in a paragraph that
 * begins with the term in bold. If none begins like `phrase`, returns the whole article up to its line "Tags: …".
 */
export function excerptFor(phrase: string, body: string): string {
  const start = body.indexOf(`<p><strong>${phrase.slice(0, phrase.length > 2 ? 3 : 1)}`);
  return start < 0 ? body.split('<p>Tag')[0]! : body.slice(start).split(/<\/p>\r?\n/)[0]!;
}
