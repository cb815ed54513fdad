import type { Id, RacePriority } from './schedule.records.ts';

export interface RaceBrief {
  id: Id;
  racePlanName: string;
  raceDate: string;
  /** Missing or empty if the race has no priority. Calendars don't mark such a race. */
  racePriority?: RacePriority | '';
}

export interface RaceDeleted {
  confirmationMessage?: string;
}
