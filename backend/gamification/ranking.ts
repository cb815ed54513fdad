const MOST_LINES = 100;

export interface Place {
  rank: number;
  percentile: number;
}

/** Sorts entries by score, highest first, and adds their ranks and percentiles. Equal scores share a rank. */
export function ranked<Entry>(entries: Entry[], scoreOf: (entry: Entry) => number): (Entry & Place)[] {
  const sorted = entries.toSorted((a, b) => scoreOf(b) - scoreOf(a));
  return sorted.map((entry) => {
    const ahead = sorted.findIndex((other) => scoreOf(other) === scoreOf(entry));
    return { ...entry, rank: ahead + 1, percentile: Math.round(100 * (1 - ahead / sorted.length)) };
  });
}

/** Returns the part of a ranking that is sent to clients. */
export const firstLines = <Line>(lines: Line[]): Line[] => lines.slice(0, MOST_LINES);
