export type ScheduleDay = 'MONDAY' | 'TUESDAY' | 'WEDNESDAY' | 'THURSDAY' | 'FRIDAY' | 'SATURDAY' | 'SUNDAY';

/** One weekday of the pattern from which the weeks are planned. Fields not listed here travel back unchanged. */
export interface DaySchedule {
  day: ScheduleDay;
  /** In the order of display. */
  sessions: ScheduleSlot[];
}

/** Fields not listed here travel back unchanged. */
export interface ScheduleSlot {
  discipline: 'swim' | 'bike' | 'run' | 'strength';
  /** 1 is the most important; of bike and run it is the long session. */
  priority: number;
  /** "HH:mm" or "HH:mm:ss" */
  startTime: string;
  environment: 'OUTDOOR' | 'INDOOR';
  /** The athlete has changed its time or environment. */
  isEdited?: boolean;
  /** Its editor is expanded. */
  isOpen?: boolean;
}
