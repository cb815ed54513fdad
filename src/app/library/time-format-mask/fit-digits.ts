/**
 * Fills a pattern with digits from the right, and with leading zeros: "123" in "00:00" is "01:23". Ignores spaces, which
 * are often copied along. Returns null if the text is empty or contains something other than a digit where one belongs.
 */
export function fitDigits(text: string, pattern: string): string | null {
  const characters = [...text.replace(/[:\s]/g, '')];
  if (!characters.length) return null;

  let fitted = '';
  for (const place of [...pattern].reverse()) {
    const character = place === '0' ? (characters.pop() ?? '0') : place;
    if (place === '0' && !/\d/.test(character)) return null;
    fitted = character + fitted;
  }
  return pattern.startsWith('000') ? fitted.replace(/^00?/, '') : fitted;
}
