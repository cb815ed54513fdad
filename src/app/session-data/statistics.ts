import type { MeasurementSystem } from '#core/constants/units';
import type { ScheduledSession } from '#schedule/schedule.records';
import { disciplineOf } from '#schedule/session-rules';
import {
  clockOf,
  convertedPaceOf,
  degreesOf,
  distanceOf,
  heightOf,
  type Measured,
  numberOf,
  paceOf,
  rounded,
  secondsIn,
  speedOf,
  type Units,
  unitsOf,
} from './measures';
import type { ActivityStats, LegacyActivityStats } from './session-data.records';

/** Returns a session's totals in the member's units, if necessary converted from the older form in `fallbackStats`. */
export function statsOf(
  session: ScheduledSession,
  fallbackStats: LegacyActivityStats | undefined,
  system: MeasurementSystem | undefined,
): ActivityStats | undefined {
  return session.activityStats ?? (fallbackStats && fromLegacy(fallbackStats, unitsOf(system, disciplineOf(session))));
}

/** Formats the average pace over the whole distance. `time` is one of the totals, such as the moving time. */
export const paceOver = (time: string | undefined, { distance }: ActivityStats, units: Units): string =>
  clockOf(paceOf(secondsIn(time), distance, units));

function fromLegacy(legacy: LegacyActivityStats, units: Units): ActivityStats {
  const { avgWatts, totalElevationGainInFeet, totalElevationLossInFeet, ...shared } = legacy;
  const distance = distanceOf(legacy.distance, units);
  const clock = (seconds: Measured) => clockOf(numberOf(seconds));
  const climb = (meters: Measured, feet: Measured) => rounded(numberOf(units.isStandard ? feet : meters), 2);
  return {
    ...shared,
    distance: units.isSwim ? Math.round(distance) : distance,
    time: clock(legacy.time),
    movingTime: clock(legacy.movingTime),
    elapsedTime: clock(legacy.elapsedTime),
    avgSpeed: speedOf(legacy.avgSpeed, units),
    avgMovingSpeed: speedOf(legacy.avgMovingSpeed, units),
    maxSpeed: speedOf(legacy.maxSpeed, units),
    avgPace: clock(paceOf(legacy.time, distance, units)),
    avgMovingPace: clock(paceOf(legacy.movingTime, distance, units)),
    bestPace: clock(convertedPaceOf(legacy.bestPace, units)),
    avgPower: Math.round(numberOf(avgWatts)),
    maxpower: Math.round(numberOf(legacy.maxpower)),
    totalElevationGain: climb(legacy.totalElevationGain, totalElevationGainInFeet),
    totalElevationLoss: climb(legacy.totalElevationLoss, totalElevationLossInFeet),
    minelev: Math.round(heightOf(legacy.minelev, units)),
    maxelev: Math.round(heightOf(legacy.maxelev, units)),
    avgTemperature: degreesOf(legacy.avgTemperature, units),
    minTemperature: degreesOf(legacy.minTemperature, units),
    maxTemperature: degreesOf(legacy.maxTemperature, units),
  };
}
