import type { Id, RacePriority } from './schedule.records.ts';

export interface RaceBrief {
  id: Id;
  racePlanName: string;
  raceDate: string;
  /** Calendars mark only races that have one. */
  racePriority?: RacePriority | '';
}

export interface RaceDeleted {
  confirmationMessage?: string;
}
