import { KM_TO_MILE, METER_TO_FEET, YARD_TO_METER } from '#core/constants/units';
import type { ActivitySplit, ActivityStats, LegacyActivityStats } from '#session-data/session-data.records';
import { durationText } from '../kit/clock.ts';
import { toFahrenheit } from '../places/weather.ts';
import type { Summary } from './recording.ts';

/** The discipline and the athlete's weight, on which the figures depend. */
export interface Subject {
  discipline: string;
  kilograms: number;
}

/** Scales and rounds a value. Returns undefined if it is missing, or after a division by zero. */
export function figure(value: number | undefined, factor = 1, digits = 0): number | undefined {
  const scaled = Number(value) * factor;
  return Number.isFinite(scaled) ? Math.round(scaled * 10 ** digits) / 10 ** digits : undefined;
}

/** Estimates a run's power from its grade-adjusted speed: about one watt for each kilogram and metre per second. */
export const runPowerOf = (levelSpeed: number | undefined, kilograms: number) => figure(levelSpeed, kilograms * 1.06);

const fahrenheit = (celsius?: number) => (celsius === undefined ? undefined : figure(toFahrenheit(celsius)));

function speedsOf({ meters = NaN, levelMeters = NaN, seconds, movingSeconds, maxSpeed, maxLevelSpeed }: Summary) {
  return {
    mean: meters / seconds,
    moving: meters / movingSeconds,
    max: maxSpeed ?? NaN,
    level: levelMeters / seconds,
    movingLevel: levelMeters / movingSeconds,
    maxLevel: maxLevelSpeed ?? NaN,
  };
}

const lengthsOf = ({ meters = NaN, pool }: Summary) => Math.round(meters / Number(pool?.meters));
const movingWattsOf = ({ watts, seconds, movingSeconds }: Summary) => figure(watts, seconds / movingSeconds);
const paceMetersOf = (discipline: string) => (discipline === 'swim' ? 100 : 1000);

function unitlessStats(summary: Summary, discipline: string) {
  const { pool, cadence, maxCadence } = summary;
  return {
    avgHeartRate: summary.heartRate,
    maxhr: summary.maxHeartRate,
    maxpower: summary.maxWatts,
    calories: summary.calories,
    poolLength: figure(pool?.meters, pool?.inYards ? 1 / YARD_TO_METER : 1),
    poolLengthUnits: pool && (pool.inYards ? 'yards' : 'meters'),
    ...(discipline === 'swim'
      ? {
          avgStrokeRate: cadence,
          maxStrokeRate: maxCadence,
          avgStrokes: figure(summary.strokes, 1 / lengthsOf(summary)),
        }
      : { avgcadence: cadence, maxcadence: maxCadence }),
  };
}

export function activityStatsOf(
  summary: Summary,
  { discipline, kilograms }: Subject,
  isMetric: boolean,
): ActivityStats {
  const isSwim = discipline === 'swim';
  const speeds = speedsOf(summary);
  const roadUnit = isMetric ? 1000 : 1000 / KM_TO_MILE;
  const poolUnit = isMetric ? 1 : YARD_TO_METER;
  const perHour = (speed: number) => figure(speed, 3600 / roadUnit, 1);
  const paceMeters = isSwim ? 100 * poolUnit : roadUnit;
  // Round down to whole seconds, as the client does with the paces that it calculates itself. Both must agree.
  const pace = (speed: number) => (speed > 0 ? durationText(Math.floor(figure(paceMeters / speed, 1, 6)!)) : undefined);
  const height = (meters?: number) => figure(meters, isMetric ? 1 : METER_TO_FEET);
  const degrees = (celsius?: number) => (isMetric ? celsius : fahrenheit(celsius));
  return {
    ...unitlessStats(summary, discipline),
    distance: isSwim ? figure(summary.meters, 1 / poolUnit) : figure(summary.meters, 1 / roadUnit, 4),
    time: durationText(summary.seconds),
    movingTime: durationText(summary.movingSeconds),
    elapsedTime: durationText(summary.elapsedSeconds),
    avgSpeed: perHour(speeds.mean),
    avgMovingSpeed: perHour(speeds.moving),
    maxSpeed: perHour(speeds.max),
    avgPace: pace(speeds.mean),
    avgMovingPace: pace(speeds.moving),
    bestPace: pace(speeds.max),
    avgGAPace: pace(speeds.level),
    avgMovingGAPace: pace(speeds.movingLevel),
    bestGAPace: pace(speeds.maxLevel),
    avgPower: summary.watts,
    avgMovingPower: movingWattsOf(summary),
    avgGAPower: runPowerOf(speeds.level, kilograms),
    avgMovingGAPower: runPowerOf(speeds.movingLevel, kilograms),
    maxGAPower: runPowerOf(speeds.maxLevel, kilograms),
    totalElevationGain: height(summary.ascent),
    totalElevationLoss: height(summary.descent),
    minelev: height(summary.minAltitude),
    maxelev: height(summary.maxAltitude),
    avgTemperature: degrees(summary.celsius),
    minTemperature: degrees(summary.minCelsius),
    maxTemperature: degrees(summary.maxCelsius),
  };
}

/** Returns the fields that laps have in common with the older form of the totals, mostly in metres and seconds. */
function plainStats(summary: Summary, discipline: string) {
  const { mean, moving, max } = speedsOf(summary);
  return {
    time: summary.seconds,
    movingTime: summary.movingSeconds,
    avgSpeed: figure(mean, 1, 3),
    avgMovingSpeed: figure(moving, 1, 3),
    bestPace: figure(paceMetersOf(discipline) / max),
    avgWatts: summary.watts,
    totalElevationGain: summary.ascent,
    totalElevationLoss: summary.descent,
    totalElevationGainInFeet: figure(summary.ascent, METER_TO_FEET),
    totalElevationLossInFeet: figure(summary.descent, METER_TO_FEET),
    minelev: summary.minAltitude,
    maxelev: summary.maxAltitude,
    calories: summary.calories,
  };
}

export function legacyStatsOf(summary: Summary, discipline: string): LegacyActivityStats {
  return {
    ...unitlessStats(summary, discipline),
    ...plainStats(summary, discipline),
    distance: summary.meters,
    elapsedTime: summary.elapsedSeconds,
    maxSpeed: summary.maxSpeed,
    avgTemperature: fahrenheit(summary.celsius),
    minTemperature: fahrenheit(summary.minCelsius),
    maxTemperature: fahrenheit(summary.maxCelsius),
  };
}

const STROKE_NAMES: Record<string, string> = {
  freestyle: 'Freestyle',
  backstroke: 'Backstroke',
  breaststroke: 'Breaststroke',
  butterfly: 'Butterfly',
  drill: 'Drill',
  im: 'IM',
};

export function splitOf(summary: Summary, { discipline, kilograms }: Subject, start: Date): ActivitySplit {
  const { level, movingLevel, maxLevel } = speedsOf(summary);
  const strokes = Number(summary.strokes);
  const lengths = lengthsOf(summary);
  // A run's power columns only show the grade-adjusted fields, so power that the watch has measured goes there too.
  const measured = discipline === 'run' ? summary : undefined;
  return {
    ...plainStats(summary, discipline),
    startTime: start.toISOString(),
    distanceMeters: summary.meters,
    maximumSpeed: summary.maxSpeed,
    avgGAPace: figure(1000 / level),
    avgMovingGAPace: figure(1000 / movingLevel),
    bestGAPace: figure(1000 / maxLevel),
    averageHeartRateBpm: summary.heartRate,
    maxHeartRateBpm: summary.maxHeartRate,
    maxWatts: summary.maxWatts,
    avgMovingPower: movingWattsOf(summary),
    avgGAPower: measured?.watts ?? runPowerOf(level, kilograms),
    avgMovingGAPower: (measured && movingWattsOf(measured)) ?? runPowerOf(movingLevel, kilograms),
    bestGAPower: measured?.maxWatts ?? runPowerOf(maxLevel, kilograms),
    averageTemperature: fahrenheit(summary.celsius) ?? null,
    ...(discipline === 'swim'
      ? {
          length: figure(lengths),
          totalStrokes: figure(strokes),
          swimStroke: summary.stroke && (STROKE_NAMES[summary.stroke] ?? 'Mixed'),
          avgStrokes: summary.cadence,
          maxStrokeRate: summary.maxCadence,
          avgSwolf: figure((strokes + summary.movingSeconds) / lengths),
          avgDistancePerStroke: figure(summary.meters, 1 / strokes, 2),
        }
      : { avgCadence: summary.cadence, maxCadence: summary.maxCadence }),
  };
}
