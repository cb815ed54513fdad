/** Letters that `normalize` can't split into a plain letter and an accent. */
const SPELT_OUT: Partial<Record<string, string>> = { ß: 'ss', æ: 'ae', œ: 'oe', ø: 'o', ł: 'l', đ: 'd', ı: 'i' };

/** Returns the text in lower case and without accents. */
export const plainLetters = (text: string): string =>
  text
    .toLowerCase()
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/[ßæœøłđı]/g, (letter) => SPELT_OUT[letter]!);

/** Whether `text` contains `search`, ignoring accents and case: "muller" finds Müller. For searches by name. */
export const containsText = (text: string, search: string): boolean =>
  plainLetters(text).includes(plainLetters(search));
