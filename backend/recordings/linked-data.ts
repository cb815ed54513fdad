import { METER_TO_FEET } from '#core/constants/units';
import type { LinkedSessionData, Trackpoint } from '#session-data/session-data.records';
import { analyse, type Analysis, summarise } from './analysis.ts';
import { lapRangesOf, momentOfSample, type Recording } from './recording.ts';
import { figure, runPowerOf, splitOf } from './stats-wire.ts';

export function linkedDataOf(recording: Recording, kilograms: number): LinkedSessionData {
  const analysis = analyse(recording);
  const subject = { discipline: recording.discipline, kilograms };
  return {
    trackpoints: Array.from(recording.seconds, (_, index) => trackpointOf(analysis, index, kilograms)),
    activitySplits: lapRangesOf(recording).map(([from, to]) =>
      splitOf(summarise(analysis, kilograms, from, to), subject, momentOfSample(recording, from)),
    ),
  };
}

function trackpointOf(analysis: Analysis, index: number, kilograms: number): Trackpoint {
  const speed = figure(analysis.speed?.[index], 1, 3);
  const cadence = figure(analysis.cadence?.[index]);
  const movingTime = speed ? analysis.durations[index]! : 0;
  return {
    // The charts find where a lap starts by its time without the "Z".
    dateTime: momentOfSample(analysis, index).toISOString().slice(0, 19),
    latitude: figure(analysis.latitude?.[index], 1, 6),
    longitude: figure(analysis.longitude?.[index], 1, 6),
    distanceMeters: figure(analysis.meters?.[index], 1, 1),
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
