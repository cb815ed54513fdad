const LONGEST_SECONDS = 23 * 3600 + 59 * 60;

/** The seconds of "HH:MM", where minutes may pass 59. Null for any other text, and for a day or more. */
export function plannedSecondsOf(text: string): number | null {
  const [, hours, minutes] = /^(\d+):(\d+)$/.exec(text) ?? [];
  const seconds = Number(hours) * 3600 + Number(minutes) * 60;
  return seconds <= LONGEST_SECONDS ? seconds : null;
}

export const plannedTimeFault = (text: string): string | undefined =>
  text && plannedSecondsOf(text) === null ? 'validation.plannedTimeRange' : undefined;
