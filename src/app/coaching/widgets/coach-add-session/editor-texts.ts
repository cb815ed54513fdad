import { parseMarkup, withEditorFormatsOnly } from '#library/rich-text/markup';
import type { Topic } from '../../coach-session.records';

/** Maps the keys that stand for resources in a text, such as "[SIDE_KICK]", to the titles that the coach sees. */
export type SearchKeyStringMap = ReadonlyMap<string, string>;

/** Creates the map for these resources. If several have the same key, the first one's title is used. */
export function searchKeyStringMapOf(resources: readonly Topic[]): SearchKeyStringMap {
  const titles = new Map<string, string>();
  for (const { title, searchPhrases } of resources) {
    for (const phrase of searchPhrases ?? []) {
      if (title && phrase?.startsWith('[') && !titles.has(phrase)) titles.set(phrase, title);
    }
  }
  return titles;
}

/** Returns a pattern that matches any of the texts. Without texts, the pattern matches nothing. */
function anyOf(texts: Iterable<string>): RegExp {
  const escaped = [...texts].map((text) => text.replace(/[$()*+.?[\\\]^{|}]/g, '\\$&'));
  return new RegExp(escaped.join('|') || '(?!)', 'g');
}

/** Replaces matches in the markup's text, but not in tags and their attributes. */
function replaceInTexts(html: string, pattern: RegExp, replace: (found: string) => string): string {
  const body = parseMarkup(html);
  const texts = body.ownerDocument.createTreeWalker(body, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) texts.currentNode.nodeValue = texts.currentNode.nodeValue!.replace(pattern, replace);
  return body.innerHTML;
}

/** Converts a stored text for the editor. Line breaks become "<br>", as the editor would otherwise join the lines. */
export const linesToMarkup = (text: string): string => withEditorFormatsOnly(text.replaceAll(/\r?\n/g, '<br>'));

export const keysToTitles = (html: string, map: SearchKeyStringMap): string =>
  replaceInTexts(html, anyOf(map.keys()), (key) => map.get(key)!);

/**
 * Replaces the titles of resources with their keys. If several keys have the same title, uses the keys of the `former`
 * text first, in their order, and then the last one in the map.
 */
export function titlesToKeys(html: string, map: SearchKeyStringMap, former = ''): string {
  const stood: string[] = former.match(anyOf(map.keys())) ?? [];
  return replaceInTexts(html, anyOf(map.values()), (title) => {
    const hasTitle = (key: string) => map.get(key) === title;
    const index = stood.findIndex(hasTitle);
    return index < 0 ? [...map.keys()].findLast(hasTitle)! : stood.splice(index, 1)[0]!;
  });
}

/** Like `keysToTitles`, but for a session's title, which is plain text. */
export const lineWithTitles = (line: string, map: SearchKeyStringMap): string =>
  line.replace(anyOf(map.keys()), (key) => map.get(key)!);

/**
 * In a session's title, replaces the titles of resources with their keys, but only with keys that the former title had.
 * Otherwise, a session that the coach names after a drill would appear in the calendar with the drill's key.
 */
export function lineWithKeys(line: string, map: SearchKeyStringMap, former: string): string {
  const stood: string[] = former.match(anyOf(map.keys())) ?? [];
  return stood.reduce((text, key) => text.replace(map.get(key)!, () => key), line);
}

/**
 * Converts the editor's markup to a note. Paragraphs become lines that are separated by "<br>", unless the note has
 * headings, lists or an alignment.
 */
export function noteOf(html: string): string {
  const isPlain = html.startsWith('<p>') && !/<(p |h\d|ol|ul)/.test(html);
  const lines = isPlain ? html.slice('<p>'.length, -'</p>'.length).split('</p><p>') : html.split(/\r?\n/);
  return lines.join('<br>');
}
