const LONGEST_SECONDS = 23 * 3600 + 59 * 60;

/** Converts "HH:MM" to seconds. The minutes may exceed 59. Returns null for 24 hours or more, and for other strings. */
export function plannedSecondsOf(text: string): number | null {
  const [, hours, minutes] = /^(\d+):(\d+)$/.exec(text) ?? [];
  const seconds = Number(hours) * 3600 + Number(minutes) * 60;
  return seconds <= LONGEST_SECONDS ? seconds : null;
}

export const plannedTimeFault = (text: string): string | undefined =>
  text && plannedSecondsOf(text) === null ? 'validation.plannedTimeRange' : undefined;
