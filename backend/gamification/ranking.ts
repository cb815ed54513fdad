const MOST_LINES = 100;

export interface Place {
  rank: number;
  percentile: number;
}

/** The best first. Equal scores share a rank. */
export function ranked<Entry>(entries: Entry[], scoreOf: (entry: Entry) => number): (Entry & Place)[] {
  const sorted = entries.toSorted((a, b) => scoreOf(b) - scoreOf(a));
  return sorted.map((entry) => {
    const ahead = sorted.findIndex((other) => scoreOf(other) === scoreOf(entry));
    return { ...entry, rank: ahead + 1, percentile: Math.round(100 * (1 - ahead / sorted.length)) };
  });
}

/** What a board sends of its ranking. */
export const firstLines = <Line>(lines: Line[]): Line[] => lines.slice(0, MOST_LINES);
