import type { RaceType } from '#core/constants/races';
import type { DistanceUnit } from '#core/constants/units';
import type { SegmentType } from '#core/profile/profile.records';
import type { Id, RacePriority } from './schedule.records.ts';

/** A simulated race is not added to the training. */
export type RaceScheduleType = 'SCHEDULED' | 'SIMULATION_ONLY';

export interface RaceDistance {
  id: number;
  /** A message key or a plain name. */
  distanceName: string;
  raceType: RaceType;
  /** None where the member enters the distance. */
  raceDistanceSegments?: RaceDistanceSegment[] | null;
}

export interface RaceDistanceSegment {
  /** Swim, bike or run, in any case. */
  segmentType: string;
  segmentMiles: number;
  segmentMeters: number;
}

/** A listed race. */
export interface RaceInstance {
  raceInstanceId: number;
  name: string;
  /** A date and a time. */
  date: string;
  location: string;
  /** Set when the member has this race already. */
  racePlanId?: Id | null;
}

export interface RaceInstancePage {
  result?: RaceInstance[] | null;
}

/** One leg of a race of the member's own. */
export interface RaceSegmentDetail {
  /** From 1. */
  segmentNumber: number;
  segmentType: SegmentType;
  segmentDistance: number;
  segmentUnits: DistanceUnit;
}

interface AnyRaceRequest {
  memberId: Id;
  /** The calendar day at 00:00 UTC, as "2026-06-14T00:00:00.000Z". */
  raceDate: string;
  raceDistanceId: number;
  scheduleType: RaceScheduleType;
  /** Null unless the race is scheduled. */
  racePriority: RacePriority | null;
  /** Present only after a conflict with the long sessions. */
  overrideAdded?: true;
}

export interface ListedRaceRequest extends AnyRaceRequest {
  instanceId: number;
}

export interface CustomRaceRequest extends AnyRaceRequest {
  instanceId: '';
  raceName: string;
  city: string;
  state: string;
  country: string;
  latitude: string;
  logitude: string;
  /** An ultra marathon has these two. */
  customDistance?: number;
  customDistanceUnits?: DistanceUnit;
  /** Every other race without a standard distance has these. */
  segmentDetails?: RaceSegmentDetail[];
}

export type AddRaceRequest = ListedRaceRequest | CustomRaceRequest;

export interface RaceAdded {
  /** Of the new race plan. */
  id: Id;
}

export interface SegmentDistance {
  segmentType: SegmentType;
  distance: number;
  distanceUnits: DistanceUnit;
}

export interface RacePriorityFeasibilityRequest {
  /** "YYYY-MM-DD" */
  raceDate: string;
  distanceId: number;
  /** For a listed race too. */
  isCustomRace: true;
  segmentDistances: SegmentDistance[];
}

export type RacePriorityKey = 'SIMULATION_ONLY' | RacePriority;

/** Texts by their codes. Codes that begin with "LONG_SESS_FEASIBILITY" mark a conflict with the long sessions. */
export type RacePriorityErrors = Record<string, string>;

/** A priority that has reasons against it cannot be chosen; with `generalError`, none can. */
export type RacePriorityFeasibility = { generalError?: string | null } & {
  [Key in RacePriorityKey as `addRaceErrorPriority${Key}`]?: RacePriorityErrors | null;
};
