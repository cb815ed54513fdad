import { RaceDistanceId, type RaceType } from '#core/constants/races';
import type { DistanceUnit } from '#core/constants/units';
import { type Day, weekdayOf } from '#core/time/days';
import type { GeoPlace } from '#library/geo-autocomplete/geo-settings';
import type {
  AddRaceRequest,
  CustomRaceRequest,
  RaceInstance,
  RacePriorityFeasibility,
  RacePriorityKey,
  RaceScheduleType,
  RaceSegmentDetail,
  SegmentDistance,
} from '../../add-race.records';
import type { Id, RacePriority } from '../../schedule.records';

/** The wizard's state. Each step adds its own fields and passes the state on to the next. */
export interface AddRaceWizardState {
  memberId: Id;
  raceType?: RaceType;
  raceDistanceId?: number | null;
  raceDistanceName?: string;
  isListedRace?: boolean;
  listedRacesResponse?: RaceInstance[];
  instanceId?: number;
  raceName?: string;
  raceDate?: Day;
  location?: string;
  /** The chosen place, shown again when the member goes back a step. `city` to `logitude` are taken from it. */
  place?: GeoPlace;
  city?: string;
  state?: string;
  country?: string;
  latitude?: string;
  logitude?: string;
  customDistance?: number;
  customDistanceUnits?: DistanceUnit;
  segmentDetails?: RaceSegmentDetail[];
  scheduleType?: RaceScheduleType;
  racePriority?: RacePriority;
  feasibilityResponse?: RacePriorityFeasibility;
  isLongSessionError?: boolean;
}

const { ULTRA_MARATHON, CUSTOM_RUN, CUSTOM_BIKE, AQUABIKE, AQUARUN, AQUATHLON, DUATHLON } = RaceDistanceId;

/** Whether a race of this distance has a single leg whose length the member enters, such as an ultra marathon. */
export const hasOwnDistance = (id: number | null | undefined): boolean =>
  id === ULTRA_MARATHON || id === CUSTOM_RUN || id === CUSTOM_BIKE;

function onlyLeg(state: AddRaceWizardState, segmentType: 'RUN' | 'BIKE'): RaceSegmentDetail[] {
  return [
    { segmentNumber: 1, segmentType, segmentDistance: state.customDistance!, segmentUnits: state.customDistanceUnits! },
  ];
}

function distanceFieldsOf(state: AddRaceWizardState): Partial<CustomRaceRequest> {
  const { customDistance, customDistanceUnits, segmentDetails } = state;
  switch (state.raceDistanceId) {
    case ULTRA_MARATHON:
      return { customDistance, customDistanceUnits };
    case CUSTOM_RUN:
      return { segmentDetails: onlyLeg(state, 'RUN') };
    case CUSTOM_BIKE:
      return { segmentDetails: onlyLeg(state, 'BIKE') };
    case AQUABIKE:
    case AQUARUN:
    case AQUATHLON:
    case DUATHLON:
      return { segmentDetails };
    default:
      return {};
  }
}

/** Returns the race's legs for the request that checks which priorities the race can have. */
export function segmentDistancesOf(state: AddRaceWizardState): SegmentDistance[] {
  const legs = state.raceDistanceId === CUSTOM_RUN ? onlyLeg(state, 'RUN') : (state.segmentDetails ?? []);
  return legs.map((leg) => ({
    segmentType: leg.segmentType,
    distance: leg.segmentDistance,
    distanceUnits: leg.segmentUnits,
  }));
}

/** The priorities, in the order in which they are shown. `hasLongSessionConflict` depends on this order. */
export const PRIORITY_KEYS: readonly RacePriorityKey[] = ['SIMULATION_ONLY', 'A', 'B', 'C'];

/** Returns the reasons why the race can't have this priority, as plain text. */
export function reasonsAgainst(key: RacePriorityKey, answer: RacePriorityFeasibility): string[] {
  return answer.generalError
    ? [answer.generalError]
    : Object.values(answer[`addRaceErrorPriority${key}`] ?? {}).filter(Boolean);
}

/**
 * Whether the request must report a conflict with the member's long sessions. The back end expects this to depend on
 * only one priority, whichever the member chooses: the last one that has reasons against it.
 */
export function hasLongSessionConflict(answer: RacePriorityFeasibility): boolean {
  const reasons = PRIORITY_KEYS.map((key) => answer[`addRaceErrorPriority${key}`]).findLast(Boolean);
  return Object.keys(reasons ?? {}).some((code) => code.startsWith('LONG_SESS_FEASIBILITY'));
}

export const scheduledPriorityOf = ({ scheduleType, racePriority }: AddRaceWizardState): RacePriority | null =>
  (scheduleType === 'SCHEDULED' && racePriority) || null;

export const isOwnBRaceOnMonday = (state: AddRaceWizardState): boolean =>
  !state.isListedRace && scheduledPriorityOf(state) === 'B' && weekdayOf(state.raceDate!) === 0;

/** Builds the request from a state that has passed every step. */
export function addRaceRequestOf(state: AddRaceWizardState): AddRaceRequest {
  const common = {
    memberId: state.memberId,
    raceDate: `${state.raceDate}T00:00:00.000Z`,
    raceDistanceId: state.raceDistanceId!,
    scheduleType: state.scheduleType!,
    racePriority: scheduledPriorityOf(state),
    ...(state.isLongSessionError && { overrideAdded: true as const }),
  };
  if (state.isListedRace) return { ...common, instanceId: state.instanceId! };

  const { raceName = '', city = '', state: region = '', country = '', latitude = '', logitude = '' } = state;
  const place = { city, state: region, country, latitude, logitude };
  return { ...common, instanceId: '', raceName, ...place, ...distanceFieldsOf(state) };
}
