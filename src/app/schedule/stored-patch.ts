import { holds } from '#core/edits';
import { isTrue } from '#core/flag';
import { sameId } from '#core/ids';
import type { SessionPatch } from './schedule-request.records';
import type { ScheduledSession } from './schedule.records';
import { disciplineOf, isRace, secondsOf } from './session-rules';

const isNear = (stored: unknown, sent: unknown, most: number) => Math.abs(Number(stored ?? NaN) - Number(sent)) <= most;

/**
 * Whether the stored weather has the values that were sent. Differences of up to 0.5 are ignored, since the back end
 * rounds the values. Both objects must use the same units.
 */
export function isSameWeather(stored: object | null | undefined, sent: object): boolean {
  const values: Record<string, unknown> = { ...stored };
  return Object.entries(sent).every(([name, value]) => isNear(values[name], value, 0.5));
}

/** Whether the stored list equals the one sent. The back end may store an empty list as `[0]`, which means the same. */
function isSameInterference(stored: number[] | null | undefined, sent: number[]): boolean {
  const textOf = (codes: number[]) => codes.map(Number).sort().join();
  return [textOf(sent), !sent.length && '0'].includes(textOf(stored ?? []));
}

/**
 * Whether a stored session has all values of a patch. If so, the patch was saved, even if its answer was lost. The
 * comparison allows for values that the back end stores in another form.
 */
export function holdsPatch(session: ScheduledSession, patch: SessionPatch): boolean {
  const { actualTotal, bikeId, indoor, interference, latitude, location, longitude, weatherData, ...others } = patch;
  /** Whether a value is stored. Undefined and null change nothing, so they always count as stored. */
  const has = <Value>(sent: Value | null | undefined, isStored: (sent: Value) => boolean) =>
    sent == null || isStored(sent);
  return (
    holds(session, others) &&
    has(actualTotal, (total) => secondsOf(session.actualTotal) === secondsOf(total)) &&
    // The request that completes a session names a bike for every discipline, but the back end only stores it for a
    // ride.
    has(bikeId, (id) => disciplineOf(session) !== 'bike' || sameId(session.bikeId, id)) &&
    has(indoor, (flag) => isTrue(session.indoor) === isTrue(flag)) &&
    has(interference, (codes) => isSameInterference(session.interference, codes)) &&
    // The request that removes a completion resets the place, but the back end may leave a race where it takes place.
    has(location, (place) => session.location === place || (actualTotal === 0 && isRace(session))) &&
    // 0.001 degrees are about 100 metres.
    has(latitude, (degrees) => isNear(session.latitude, degrees, 0.001)) &&
    has(longitude, (degrees) => isNear(session.longitude, degrees, 0.001)) &&
    has(weatherData, (weather) => isSameWeather(session.weatherData, weather))
  );
}
