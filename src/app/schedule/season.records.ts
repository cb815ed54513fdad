import type { Flag, Id, RacePriority } from './schedule.records.ts';

export interface SeasonPlan {
  seasonInternalId: Id;
  seasonName: string;
  /** The live season. */
  isThisPrimarySeason: Flag;
  /** In calendar order. */
  seasonSchedule?: SeasonPlanWeek[];
  phases?: TrainingPhase[];
  /** Laid out on arrival for the calendar: rows of groups, each group the weeks of one phase. */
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
  /** Weeks. */
  phaseDuration: number;
  /** The one of `races` that the phase prepares for. */
  raceId: Id;
  races: PhaseRace[];
}

export interface PhaseRace {
  raceId: Id;
  /** "--" marks a placeholder. */
  raceName: string;
  /** The kind of phase around the race; none in a gap. */
  raceType: 'Development' | 'Race Prep' | '';
  /** "nrp" shows no badge. */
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
  /** Set on arrival on an "A" race: the races of its phase, one per week. */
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
  /** Of strength training: 0 or 2. */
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
