import type { Flag, Id, RacePriority } from './schedule.records.ts';

export interface SeasonPlan {
  seasonInternalId: Id;
  seasonName: string;
  /** Whether this is the live season. */
  isThisPrimarySeason: Flag;
  /** In calendar order. */
  seasonSchedule?: SeasonPlanWeek[];
  phases?: TrainingPhase[];
  /** The weeks as the calendar shows them, added by `parsePlan`: rows of groups, each with the weeks of one phase. */
  rowData?: SeasonPlanWeek[][][];
}

export interface SeasonPlanWeek {
  phaseId: number;
  /** The Monday, "MM/DD/YYYY". */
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
  /** "--" marks a placeholder. */
  raceName: string;
  /** The kind of phase in which the race takes place; empty in a gap. */
  raceType: 'Development' | 'Race Prep' | '';
  /** A race with "nrp" has no badge. */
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
  /** Added to an "A" race by `parsePlan`: the races of its phase, one per week. */
  childRaces?: WeekRaceData[];
}

/** Empty for a discipline that the phase does not train. */
export type VolumePreference = 'standard' | 'high' | 'low' | '';

export interface PhasePreferences {
  phaseId: Id;
  raceId: Id;
  seasonPlanId: Id;
  athleteId?: Id;
  /** Swim, bike and run; bike and run; run only. */
  phaseTrainingPreferences: 'sbr' | 'br' | 'r';
  /** The number of days with strength training: 0 or 2. */
  trainingDaysPerWeek: number;
  /** Whether the bike-to-run factor applies. */
  k2vFactor: Flag;
  dayOff: string;
  bikeLongSessionDay: string;
  runLongSessionDay: string;
  swimVolumePreference: VolumePreference;
  bikeVolumnPreferece: VolumePreference;
  runVolumePreference: VolumePreference;
}

export interface CalendarPhase {
  /** Development, race preparation (custom or planned in Vantrix), or the gap between two phases. */
  phaseType: 'devel' | 'custom' | 'vantrix' | 'gap';
  /** The phase's first and last day. */
  raceStartDate: string;
  raceEndDate: string;
  duration: number;
}
