/** Points are grouped the same way in every language. */
export const formatXp = (points: number | undefined, language = 'en'): string => points?.toLocaleString(language) ?? '';
