import { Encoder, Profile } from '@garmin/fitsdk';
import type { Discipline } from '../prescriptions/zones.ts';
import { FIT_EPOCH, SEMICIRCLES_PER_DEGREE } from './fit-format.ts';
import { lapRangesOf, momentOfSample, type Recording } from './recording.ts';

const SPORTS: Record<Discipline, string> = {
  swim: 'swimming',
  bike: 'cycling',
  run: 'running',
  strength: 'training',
  other: 'generic',
};

export function writeFit(recording: Recording): Buffer {
  const { discipline, seconds, durations, meters, laps, pool } = recording;
  const encoder = new Encoder();
  const write = (kind: keyof typeof Profile.MesgNum, fields: Record<string, unknown>) => {
    const known = Object.entries(fields).filter(([, value]) => value !== undefined && !Number.isNaN(value));
    encoder.onMesg(Profile.MesgNum[kind]!, Object.fromEntries(known));
  };
  const spanOf = (from: number, to: number) => {
    const [first, last] = [Math.max(0, from - 1), to - 1];
    return {
      startTime: momentOfSample(recording, first),
      timestamp: momentOfSample(recording, last),
      totalElapsedTime: seconds[last]! - seconds[first]!,
      totalTimerTime: durations.subarray(from, to).reduce((a, b) => a + b, 0),
      totalDistance: meters && meters[last]! - meters[first]!,
    };
  };

  const whole = spanOf(0, seconds.length);
  write('FILE_ID', { type: 'activity', manufacturer: 'development', product: 1, timeCreated: whole.startTime });
  const press = (eventType: string, index: number) =>
    write('EVENT', { timestamp: momentOfSample(recording, index), event: 'timer', eventType });
  seconds.forEach((_, index) => {
    if (!durations[index]) press('start', index);
    const cadence = Number(recording.cadence?.[index]) / (discipline === 'run' ? 2 : 1);
    write('RECORD', {
      timestamp: momentOfSample(recording, index),
      positionLat: Math.round(Number(recording.latitude?.[index]) * SEMICIRCLES_PER_DEGREE),
      positionLong: Math.round(Number(recording.longitude?.[index]) * SEMICIRCLES_PER_DEGREE),
      distance: meters?.[index],
      enhancedSpeed: recording.speed?.[index],
      enhancedAltitude: recording.altitude?.[index],
      heartRate: recording.heartRate?.[index],
      power: recording.watts?.[index],
      cadence: Math.round(cadence),
      temperature: recording.celsius?.[index],
    });
    if (!durations[index + 1]) press('stopAll', index);
  });
  lapRangesOf(recording).forEach(([from, to], messageIndex) =>
    write('LAP', { messageIndex, ...spanOf(from, to), swimStroke: laps[messageIndex]?.totals?.stroke }),
  );
  write('SESSION', {
    ...whole,
    sport: SPORTS[discipline],
    firstLapIndex: 0,
    numLaps: laps.length,
    ...(pool && {
      subSport: 'lapSwimming',
      poolLength: pool.meters,
      poolLengthUnit: pool.inYards ? 'statute' : 'metric',
    }),
  });
  write('ACTIVITY', {
    timestamp: whole.timestamp,
    localTimestamp: Math.floor(whole.timestamp.getTime() / 1000) - FIT_EPOCH + recording.utcOffset,
    totalTimerTime: whole.totalTimerTime,
    numSessions: 1,
  });
  return Buffer.from(encoder.close());
}
