/** Points are grouped the same way in every language. */
export const formatXp = (points: number | undefined): string => points?.toLocaleString('en-US') ?? '';
