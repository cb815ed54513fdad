/** Letters that are no other letter with a mark. */
const SPELT_OUT: Partial<Record<string, string>> = { ß: 'ss', æ: 'ae', œ: 'oe', ø: 'o', ł: 'l', đ: 'd', ı: 'i' };

/** Without accents and capitals. */
export const plainLetters = (text: string): string =>
  text
    .toLowerCase()
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/[ßæœøłđı]/g, (letter) => SPELT_OUT[letter]!);

/** For every field that searches by name: "muller" finds Müller. */
export const containsText = (text: string, search: string): boolean =>
  plainLetters(text).includes(plainLetters(search));
