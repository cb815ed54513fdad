import type { Id, RacePriority } from './schedule.records.ts';

export interface RaceBrief {
  id: Id;
  racePlanName: string;
  raceDate: string;
  /** Missing or empty for a race without a priority, which calendars don't mark. */
  racePriority?: RacePriority | '';
}

export interface RaceDeleted {
  confirmationMessage?: string;
}
