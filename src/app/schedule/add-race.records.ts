import type { RaceType } from '#core/constants/races';
import type { DistanceUnit } from '#core/constants/units';
import type { SegmentType } from '#core/profile/profile.records';
import type { Id, RacePriority } from './schedule.records.ts';

/** A "SCHEDULED" race becomes part of the training. A race with "SIMULATION_ONLY" doesn't. */
export type RaceScheduleType = 'SCHEDULED' | 'SIMULATION_ONLY';

export interface RaceDistance {
  id: number;
  /** The name of the distance, such as "Half Marathon", or a message key for it. */
  distanceName: string;
  raceType: RaceType;
  /** The lengths of the race's legs. May be missing or null if the member enters them. */
  raceDistanceSegments?: RaceDistanceSegment[] | null;
}

export interface RaceDistanceSegment {
  /** "swim", "bike" or "run", in upper or lower case. */
  segmentType: string;
  segmentMiles: number;
  segmentMeters: number;
}

/** A race from the back end's list, as opposed to one that the member describes. */
export interface RaceInstance {
  raceInstanceId: number;
  name: string;
  /** The race's date, followed by a time. */
  date: string;
  location: string;
  /** Set if the member has already added this race. */
  racePlanId?: Id | null;
}

export interface RaceInstancePage {
  result?: RaceInstance[] | null;
}

/** One leg of a race that isn't in the back end's list. */
export interface RaceSegmentDetail {
  /** The position of the leg in the race, starting at 1. */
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
  /** Null if the race is only simulated. */
  racePriority: RacePriority | null;
  /** Only set if `hasLongSessionConflict` has found a conflict with the member's long sessions. */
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
  /** This distance and its unit are only sent for an ultra marathon. */
  customDistance?: number;
  customDistanceUnits?: DistanceUnit;
  /** Sent for every other race without a standard distance. */
  segmentDetails?: RaceSegmentDetail[];
}

export type AddRaceRequest = ListedRaceRequest | CustomRaceRequest;

export interface RaceAdded {
  /** The id of the new race plan. */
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
  /** This is always true, even for a race from the back end's list. */
  isCustomRace: true;
  segmentDistances: SegmentDistance[];
}

export type RacePriorityKey = 'SIMULATION_ONLY' | RacePriority;

/**
 * The reasons against one priority: a message for each error code. Codes that begin with "LONG_SESS_FEASIBILITY" mark a
 * conflict with the member's long sessions.
 */
export type RacePriorityErrors = Record<string, string>;

/**
 * For each priority, the reasons why the race can't have it. A priority without reasons can be chosen, unless there is
 * a `generalError`, which rules out all of them.
 */
export type RacePriorityFeasibility = { generalError?: string | null } & {
  [Key in RacePriorityKey as `addRaceErrorPriority${Key}`]?: RacePriorityErrors | null;
};
