import { sameId } from '#core/ids';
import { isTrue } from '#core/flag';
import type { Bike } from '#core/profile/profile.records';
import { formatDuration } from '#core/time/format-duration';
import { TimeUtils } from '#core/time/time-utils';
import { UnitUtils } from '#core/units/unit-utils';
import type { MapPoint, SessionPatch, WeatherOverrides } from '#schedule/schedule-request.records';
import type { ScheduledSession } from '#schedule/schedule.records';
import { isCompleted, secondsOf } from '#schedule/session-rules';
import type { Numeric } from '#session-data/session-data.records';
import { readSessionTime, writeSessionTime } from '#schedule/session-time';
import { isStandard, type Units, type WeatherValues } from '#schedule/weather';

export type CompletionKind = 'open' | 'byHand' | 'byFile';

export interface ChosenPlace {
  name: string;
  point: MapPoint;
}

/** What the member has entered in the completion dialog. */
export interface CompletionDraft extends WeatherValues {
  /** Whether and how the session was completed when the dialog opened. */
  kind: CompletionKind;
  start: Date;
  /** "HH:mm:ss" */
  duration: string;
  /**
   * How the warm-up was completed: a code from the dialog's list, as a string. Empty until the member has chosen one.
   * The next field is the same for the main set.
   */
  wuCompletion: string;
  msCompletion: string;
  indoor: boolean;
  /** Empty until a bike is chosen. */
  bikeId: string;
  place?: ChosenPlace;
}

export const removal = () =>
  ({
    actualTotal: 0,
    wuCompletion: null,
    msCompletion: null,
    interference: [],
    location: 'HOME',
  }) satisfies SessionPatch;

export function kindOf(session: ScheduledSession): CompletionKind {
  if (!isCompleted(session)) return 'open';
  return session.wuCompletion || session.msCompletion ? 'byHand' : 'byFile';
}

const codeText = (stored: Numeric | null | undefined): string => String(Number(stored) || '');

/** Returns the code to send. An unchanged code is sent in the form in which it was received, such as a number. */
const codeToSend = (chosen: string, stored: Numeric | null | undefined) =>
  chosen === codeText(stored) ? stored : chosen;

export function draftOf(session: ScheduledSession, bikes: Bike[], weather: WeatherValues): CompletionDraft {
  const bike =
    bikes.find(({ bikeId }) => sameId(bikeId, session.bikeId)) ?? bikes.find(({ bikeActive }) => isTrue(bikeActive));
  return {
    ...weather,
    kind: kindOf(session),
    start: readSessionTime(session.sessionTime),
    duration: formatDuration(secondsOf(session.actualTotal) || secondsOf(session.plannedTotal), 'HH:mm:ss'),
    wuCompletion: codeText(session.wuCompletion),
    msCompletion: codeText(session.msCompletion),
    indoor: isTrue(session.indoor),
    bikeId: String(bike?.bikeId ?? ''),
  };
}

/** Returns the duration in seconds. 0 can't be saved, since it means "not completed" to the back end. */
export const secondsIn = ({ duration }: Pick<CompletionDraft, 'duration'>): number =>
  TimeUtils.calculateTimeInSecs(duration) || 0;

/** Whether any weather value is known. If not, no weather must be sent, since missing values would be sent as 0. */
export const hasWeather = ({ overrideTemp, overrideHumidity, overrideElevation }: WeatherValues): boolean =>
  (overrideTemp ?? overrideHumidity ?? overrideElevation) != null;

export const overridesOf = (weather: WeatherValues): WeatherOverrides => ({
  overrideTemp: String(weather.overrideTemp ?? 0),
  overrideHumidity: String(weather.overrideHumidity ?? 0),
  overrideElevation: String(weather.overrideElevation ?? 0),
});

function weatherDataOf(weather: WeatherValues, units: Units): SessionPatch['weatherData'] {
  const temperature = Number(weather.overrideTemp ?? 0);
  const elevation = Number(weather.overrideElevation ?? 0);
  return {
    tempF: isStandard(units) ? temperature : UnitUtils.ctof(temperature),
    humidity: Number(weather.overrideHumidity ?? 0),
    elevationFt: isStandard(units) ? elevation : UnitUtils.metersToFeet(elevation),
  };
}

/** Returns the changes to save. If `interference` couldn't be read, it is omitted, so that the stored list stays. */
export function completionUpdate(
  session: ScheduledSession,
  draft: CompletionDraft,
  interference: number[] | undefined,
  profile: Units & { bikes?: Bike[] | null },
): SessionPatch {
  const bike = profile.bikes?.find(({ bikeId }) => sameId(bikeId, draft.bikeId));
  // A file may have been linked or unlinked since the dialog opened. The file's values must neither be replaced with
  // others nor be saved as if they were entered by hand.
  const byHand = draft.kind !== 'byFile' && kindOf(session) !== 'byFile';
  return {
    sessionTime: byHand ? writeSessionTime(draft.start) : session.sessionTime,
    actualTotal: byHand ? secondsIn(draft) : secondsOf(session.actualTotal),
    ...(interference && { interference }),
    location: draft.place?.name || session.location || 'HOME',
    ...(byHand && {
      wuCompletion: codeToSend(draft.wuCompletion, session.wuCompletion),
      msCompletion: codeToSend(draft.msCompletion, session.msCompletion),
    }),
    indoor: draft.indoor ? 'true' : 'false',
    ...(bike && { bikeId: bike.bikeId }),
    weatherData: byHand && hasWeather(draft) ? weatherDataOf(draft, profile) : null,
  };
}
