import { parseMarkup, withEditorFormatsOnly } from '#library/rich-text/markup';
import type { Topic } from '../../coach-session.records';

/** From the key by which a text names a resource, such as "[SIDE_KICK]", to the title that the coach reads. */
export type SearchKeyStringMap = ReadonlyMap<string, string>;

/** The first resource that claims a key keeps it. */
export function searchKeyStringMapOf(resources: readonly Topic[]): SearchKeyStringMap {
  const titles = new Map<string, string>();
  for (const { title, searchPhrases } of resources) {
    for (const phrase of searchPhrases ?? []) {
      if (title && phrase?.startsWith('[') && !titles.has(phrase)) titles.set(phrase, title);
    }
  }
  return titles;
}

/** Finds nothing without texts. */
function anyOf(texts: Iterable<string>): RegExp {
  const escaped = [...texts].map((text) => text.replace(/[$()*+.?[\\\]^{|}]/g, '\\$&'));
  return new RegExp(escaped.join('|') || '(?!)', 'g');
}

/** Tags and their attributes stay as they are. */
function replaceInTexts(html: string, pattern: RegExp, replace: (found: string) => string): string {
  const body = parseMarkup(html);
  const texts = body.ownerDocument.createTreeWalker(body, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) texts.currentNode.nodeValue = texts.currentNode.nodeValue!.replace(pattern, replace);
  return body.innerHTML;
}

/** The editor would run plain lines together. */
export const linesToMarkup = (text: string): string => withEditorFormatsOnly(text.replaceAll(/\r?\n/g, '<br>'));

export const keysToTitles = (html: string, map: SearchKeyStringMap): string =>
  replaceInTexts(html, anyOf(map.keys()), (key) => map.get(key)!);

/** A title that several keys share gets those that stood in the former text, in their order, and then the last of the map. */
export function titlesToKeys(html: string, map: SearchKeyStringMap, former = ''): string {
  const stood: string[] = former.match(anyOf(map.keys())) ?? [];
  return replaceInTexts(html, anyOf(map.values()), (title) => {
    const hasTitle = (key: string) => map.get(key) === title;
    const index = stood.findIndex(hasTitle);
    return index < 0 ? [...map.keys()].findLast(hasTitle)! : stood.splice(index, 1)[0]!;
  });
}

/** For a session's title, which is plain text. */
export const lineWithTitles = (line: string, map: SearchKeyStringMap): string =>
  line.replace(anyOf(map.keys()), (key) => map.get(key)!);

/** Only keys that stood in the former title come back: the calendar would show a session named after a drill as its key. */
export function lineWithKeys(line: string, map: SearchKeyStringMap, former: string): string {
  const stood: string[] = former.match(anyOf(map.keys())) ?? [];
  return stood.reduce((text, key) => text.replace(map.get(key)!, () => key), line);
}

/** A note's lines are joined by "<br>", unless it has headings, lists or an alignment. */
export function noteOf(html: string): string {
  const isPlain = html.startsWith('<p>') && !/<(p |h\d|ol|ul)/.test(html);
  const lines = isPlain ? html.slice('<p>'.length, -'</p>'.length).split('</p><p>') : html.split(/\r?\n/);
  return lines.join('<br>');
}
