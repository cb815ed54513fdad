import type { RaceType } from '#core/constants/races';
import type { DistanceUnit } from '#core/constants/units';
import type { SegmentType } from '#core/profile/profile.records';
import type { Id, RacePriority } from './schedule.records.ts';

/** A race that is only simulated isn't added to the training. */
export type RaceScheduleType = 'SCHEDULED' | 'SIMULATION_ONLY';

export interface RaceDistance {
  id: number;
  /** A message key or a plain name. */
  distanceName: string;
  raceType: RaceType;
  /** Missing or null if the member enters the distance. */
  raceDistanceSegments?: RaceDistanceSegment[] | null;
}

export interface RaceDistanceSegment {
  /** Swim, bike or run, in any case. */
  segmentType: string;
  segmentMiles: number;
  segmentMeters: number;
}

/** A race from the back end's list, as opposed to one that the member describes. */
export interface RaceInstance {
  raceInstanceId: number;
  name: string;
  /** A date and a time. */
  date: string;
  location: string;
  /** Set if the member has already added this race. */
  racePlanId?: Id | null;
}

export interface RaceInstancePage {
  result?: RaceInstance[] | null;
}

/** One leg of a race that isn't listed. */
export interface RaceSegmentDetail {
  /** Starts at 1. */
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
  /** Only set if the race conflicts with the member's long sessions. */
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
  /** These two are sent for an ultra marathon. */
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
  /** Also true for a listed race. */
  isCustomRace: true;
  segmentDistances: SegmentDistance[];
}

export type RacePriorityKey = 'SIMULATION_ONLY' | RacePriority;

/** Messages by error code. Codes that begin with "LONG_SESS_FEASIBILITY" mark a conflict with the long sessions. */
export type RacePriorityErrors = Record<string, string>;

/** The reasons against each priority. One that has any can't be chosen; with `generalError`, none can. */
export type RacePriorityFeasibility = { generalError?: string | null } & {
  [Key in RacePriorityKey as `addRaceErrorPriority${Key}`]?: RacePriorityErrors | null;
};
