import type { Flag, Id, RacePriority } from './schedule.records.ts';

export interface SeasonPlan {
  seasonInternalId: Id;
  seasonName: string;
  /** Whether this is the athlete's live season, the only one that the season page shows. */
  isThisPrimarySeason: Flag;
  /** The weeks of the season, in calendar order. */
  seasonSchedule?: SeasonPlanWeek[];
  phases?: TrainingPhase[];
  /** The weeks as the calendar shows them, added by `parsePlan`: rows of groups, each with the weeks of one phase. */
  rowData?: SeasonPlanWeek[][][];
}

export interface SeasonPlanWeek {
  phaseId: number;
  /** The week's Monday, "MM/DD/YYYY". */
  weekdayStartDate: string;
  weekEndDate: string;
  totalSwimHrs: string;
  totalBikeHrs: string;
  totalRunHrs: string;
  totalHrs: string;
  raceData?: WeekRaceData;
}

export interface TrainingPhase {
  phaseId: string;
  phaseStartDate: string;
  phaseEndDate: string;
  /** In weeks. */
  phaseDuration: number;
  /** The race among `races` for which the phase prepares. */
  raceId: Id;
  races: PhaseRace[];
}

export interface PhaseRace {
  raceId: Id;
  /** "--" if this is only a placeholder, in a phase that doesn't prepare for a race. */
  raceName: string;
  /** The type of the phase in which the race takes place. Empty if no phase is active then. */
  raceType: 'Development' | 'Race Prep' | '';
  /** The race's priority, which is shown in a badge. "nrp" stands for no priority, and has no badge. */
  raceCategory: RacePriority | 'nrp';
  raceDistanceId: string;
  raceDistanceName: string;
  raceLocation: string;
  /** "MM/DD/YYYY" */
  raceDate: string;
  raceEventTypeName?: string;
  athleteId?: Id;
}

export interface WeekRaceData extends PhaseRace {
  /** `parsePlan` adds this list to an "A" race: all races of its phase, at most one per week. */
  childRaces?: WeekRaceData[];
}

/** How much the athlete trains one discipline in a phase. Empty for a discipline that the phase doesn't train. */
export type VolumePreference = 'standard' | 'high' | 'low' | '';

export interface PhasePreferences {
  phaseId: Id;
  raceId: Id;
  seasonPlanId: Id;
  athleteId?: Id;
  /** The disciplines that the phase trains: "sbr" is swim, bike and run, "br" is bike and run, and "r" is only run. */
  phaseTrainingPreferences: 'sbr' | 'br' | 'r';
  /** The number of days with strength training: 0 or 2. */
  trainingDaysPerWeek: number;
  /** Whether the athlete's K2V shifts training time between bike and run. */
  k2vFactor: Flag;
  dayOff: string;
  bikeLongSessionDay: string;
  runLongSessionDay: string;
  swimVolumePreference: VolumePreference;
  bikeVolumnPreferece: VolumePreference;
  runVolumePreference: VolumePreference;
}

export interface CalendarPhase {
  /** Development, race preparation ("custom", or "vantrix" if planned in Vantrix), or a gap without an active phase. */
  phaseType: 'devel' | 'custom' | 'vantrix' | 'gap';
  /** This field and the next are the phase's first and last day, in spite of their names. */
  raceStartDate: string;
  raceEndDate: string;
  duration: number;
}
