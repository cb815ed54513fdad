import { METER_TO_FEET } from '#core/constants/units';
import type { LinkedSessionData, Trackpoint } from '#session-data/session-data.records';
import { analyse, type Analysis } from './analysis.ts';
import { momentOfSample, type Recording, startOfLap } from './recording.ts';
import { figure, runPowerOf, splitOf } from './stats-wire.ts';
import { summarise } from './summaries.ts';

/** Returns the samples and laps of all legs, such as the two runs of a duathlon, as one record. */
export function linkedDataOf(legs: Recording[], kilograms: number): LinkedSessionData {
  const data: LinkedSessionData = { trackpoints: [], activitySplits: [] };
  let metersBefore = 0;
  for (const leg of legs.map(analyse)) {
    const subject = { discipline: leg.discipline, kilograms };
    leg.seconds.forEach((_, index) => data.trackpoints.push(trackpointOf(leg, index, metersBefore, kilograms)));
    summarise(leg, kilograms).laps.forEach((lap, index) =>
      data.activitySplits.push(splitOf(lap, subject, startOfLap(leg, leg.laps[index]!))),
    );
    metersBefore += leg.meters?.at(-1) ?? 0;
  }
  return data;
}

function trackpointOf(analysis: Analysis, index: number, metersBefore: number, kilograms: number): Trackpoint {
  const speed = figure(analysis.speed?.[index], 1, 3);
  const cadence = figure(analysis.cadence?.[index]);
  const movingTime = speed ? analysis.durations[index]! : 0;
  return {
    // A sample's time is sent in UTC without the final "Z", unlike the start of a lap.
    dateTime: momentOfSample(analysis, index).toISOString().slice(0, 19),
    latitude: figure(analysis.latitude?.[index], 1, 6),
    longitude: figure(analysis.longitude?.[index], 1, 6),
    distanceMeters: figure(metersBefore + Number(analysis.meters?.[index]), 1, 1),
    altitudeMeters: figure(analysis.altitude?.[index], 1, 1),
    altitudeFeet: figure(analysis.altitude?.[index], METER_TO_FEET, 1),
    speed,
    doubleValueOfSpeed: speed,
    gaSpeed: figure(analysis.levelSpeed?.[index], 1, 3),
    gaPower: runPowerOf(analysis.levelSpeed?.[index], kilograms),
    heartRateBpm: figure(analysis.heartRate?.[index]),
    watts: figure(analysis.watts?.[index]),
    ...(analysis.discipline === 'swim'
      ? { movingTime, totalStrokes: figure(cadence, movingTime / 60, 3) }
      : { cadence }),
  };
}
