/**
 * Lays digits into a pattern from the right, with zeros in front: "123" in "00:00" is "01:23".
 * Null for an empty text, or one with anything but a digit where a digit belongs.
 */
export function fitDigits(text: string, pattern: string): string | null {
  const characters = [...text.replaceAll(':', '')];
  if (!characters.length) return null;

  let fitted = '';
  for (const place of [...pattern].reverse()) {
    const character = place === '0' ? (characters.pop() ?? '0') : place;
    if (place === '0' && !/\d/.test(character)) return null;
    fitted = character + fitted;
  }
  return pattern.startsWith('000') ? fitted.replace(/^00?/, '') : fitted;
}
