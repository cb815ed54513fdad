import type { Assessment } from '#assessments/assessment.records';
import { LB_TO_KG, METER_TO_FEET, MILE_TO_KM } from '#core/constants/units';
import type { Athlete } from '../account/members.ts';
import { durationText, minutesAndSeconds, timeOfDay, wireDay } from '../kit/clock.ts';
import { toFahrenheit } from '../places/weather.ts';
import type { Entry } from './entries.ts';
import { POOL_FACTORS, raceSeconds, roadSeconds, roadWatts, TEST_KILOMETERS } from './formulas.ts';
import type { BikeResult, RunResult, SwimResult, Threshold } from './thresholds.ts';

type Of<Sport> = Extract<Threshold, { sport: Sport }>;

function swimToWire(result: SwimResult, { secondsPer100m }: Of<'swim'>): Assessment {
  const isManual = result.test === 'MANUAL';
  const seconds400 = isManual ? 4 * secondsPer100m : result.seconds400 / POOL_FACTORS[result.course];
  const [pace, time400] = [secondsPer100m, seconds400].map((seconds) => minutesAndSeconds(seconds * POOL_FACTORS.lcm));
  return {
    assessmentType: '400/200',
    courseType: result.course,
    ...(isManual
      ? { swim100time: minutesAndSeconds(result.secondsPer100) }
      : { swim200time: minutesAndSeconds(result.seconds200), swim400time: minutesAndSeconds(result.seconds400) }),
    thresholdLcm: pace,
    thresholdLcmCvent: pace,
    swim400timeLcm: time400,
    swim400timeLcmCvent: time400,
  };
}

/**
 * Returns the power from which a ride's times over 15 miles and 25 km are calculated: the threshold or, for a ride
 * without power values, an estimate from its time. The stored threshold of such a ride has a minimum, which would make
 * a slow ride look faster than it was.
 */
function riddenWatts(result: BikeResult, local: Of<'bike'>, kilograms: number): number {
  const isTimeAlone = (result.test === 'tt_15m' || result.test === 'tt_25k') && !result.watts;
  return isTimeAlone ? roadWatts(TEST_KILOMETERS[result.test], result.seconds, kilograms) : local.watts;
}

function bikeToWire(result: BikeResult, local: Of<'bike'>, normalised: Of<'bike'>, kilograms: number): Assessment {
  const share = riddenWatts(result, local, kilograms) / local.watts;
  const timeOver = (test: 'tt_15m' | 'tt_25k', { watts }: Of<'bike'>) =>
    durationText(roadSeconds(TEST_KILOMETERS[test], share * watts, kilograms));
  return {
    assessmentType: result.test,
    ...(result.test === 'MANUAL'
      ? { thresholdValue: result.watts, power: result.watts }
      : { assessmentTime: durationText(result.seconds), power: result.watts }),
    thresholdPower: Math.round(local.watts),
    thresholdPowerCvent: Math.round(normalised.watts),
    bike15miTime: timeOver('tt_15m', local),
    bike15miTimeCvent: timeOver('tt_15m', normalised),
    bike25kTime: timeOver('tt_25k', local),
    bike25kTimeCvent: timeOver('tt_25k', normalised),
  };
}

function enteredRun(result: RunResult, gain: number, isMetric: boolean): Assessment {
  if (result.test !== 'MANUAL') {
    const { test, seconds, watts } = result;
    const power = { runAssessmentPower: watts, runAssessmentPowerEnv: watts && Math.round(watts * gain) };
    return { assessmentType: test, assessmentTime: durationText(seconds), isPace: true, ...power };
  }
  if ('watts' in result) return { thresholdValue: result.watts, isPace: false };
  return { thresholdValue: minutesAndSeconds(result.secondsPerKm * (isMetric ? 1 : MILE_TO_KM)), isPace: true };
}

function runToWire(result: RunResult, local: Of<'run'>, normalised: Of<'run'>, isMetric: boolean): Assessment {
  return {
    ...enteredRun(result, normalised.watts / local.watts, isMetric),
    thresholdPace: minutesAndSeconds(local.secondsPerKm * MILE_TO_KM),
    thresholdPaceEnv: minutesAndSeconds(normalised.secondsPerKm * MILE_TO_KM),
    thresholdPaceKm: minutesAndSeconds(local.secondsPerKm),
    thresholdPaceEnvKm: minutesAndSeconds(normalised.secondsPerKm),
    runThresholdPower: Math.round(local.watts),
    runThresholdPowerEnv: Math.round(normalised.watts),
    run5kTime: durationText(raceSeconds(TEST_KILOMETERS.tt_5k, local.secondsPerKm)),
    run5kTimeCvent: durationText(raceSeconds(TEST_KILOMETERS.tt_5k, normalised.secondsPerKm)),
  };
}

/** The casts are safe: an entry's thresholds are of the same discipline as its result. */
function valuesToWire({ result, local, normalised, kilograms }: Entry, isMetric: boolean): Assessment {
  switch (result.sport) {
    case 'swim':
      return swimToWire(result, local as Of<'swim'>);
    case 'bike':
      return bikeToWire(result, local as Of<'bike'>, normalised as Of<'bike'>, kilograms);
    case 'run':
      return runToWire(result, local as Of<'run'>, normalised as Of<'run'>, isMetric);
  }
}

/** Converts an entry to the record that clients get, in the athlete's units. */
export function entryToWire({ profile }: Athlete, entry: Entry): Assessment {
  const { id, place, weather, isWaiting = false } = entry;
  const isMetric = profile.measurementSystem !== 'standard';
  return {
    id,
    sessionActualAssessmentId: isWaiting ? id : undefined,
    updateFtpRequired: isWaiting,
    assessmentMode: entry.result.test === 'MANUAL' ? 'MANUAL' : 'TEST',
    comments: entry.notes,

    assessmentDate: wireDay(entry.day),
    trainAssessTime: timeOfDay(entry.startMinute).toLowerCase(),
    indoor: entry.indoor,
    city: place?.city,
    state: place?.region,
    country: place?.countryCode,
    latitude: place?.latitude,
    longitude: place?.longitude,
    temperature: Math.round(isMetric ? weather.celsius : toFahrenheit(weather.celsius)),
    humidity: weather.humidity,
    elevation: Math.round(weather.elevationMeters * (isMetric ? 1 : METER_TO_FEET)),
    windSpeedMps: weather.windSpeedMps,
    pressure: weather.pressure,
    currentWeight: Math.round((10 * entry.kilograms) / (isMetric ? 1 : LB_TO_KG)) / 10,

    ahr: entry.heartRate,
    bikeId: entry.bikeId,
    ...valuesToWire(entry, isMetric),
    ...entry.scores,
  };
}
