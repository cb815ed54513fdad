export type ScheduleDay = 'MONDAY' | 'TUESDAY' | 'WEDNESDAY' | 'THURSDAY' | 'FRIDAY' | 'SATURDAY' | 'SUNDAY';

/** One weekday of the pattern from which the weeks are planned. Fields not listed here are sent back unchanged. */
export interface DaySchedule {
  day: ScheduleDay;
  /** The day's slots, in the order of display. */
  sessions: ScheduleSlot[];
}

/** A place for one session in the weekly pattern. Fields not listed here are sent back unchanged. */
export interface ScheduleSlot {
  discipline: 'swim' | 'bike' | 'run' | 'strength';
  /** 1 is the most important. For bike and run, 1 is the long session. */
  priority: number;
  /** "HH:mm" or "HH:mm:ss" */
  startTime: string;
  environment: 'OUTDOOR' | 'INDOOR';
  /** Whether the athlete has changed the start time or environment. */
  isEdited?: boolean;
  /** Whether the slot's editor is open. */
  isOpen?: boolean;
}
