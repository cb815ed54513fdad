import { Decoder, Encoder, type LengthMesg, Profile, type RecordMesg, Stream } from '@garmin/fitsdk';
import { refuse } from '../kit/answers.ts';
import type { Discipline } from '../prescriptions/zones.ts';
import { withFullTimestamps } from './fit-timestamps.ts';
import { type Activity, type Point, TOO_LARGE } from './points.ts';
import { lapRangesOf, momentOfSample, type Recording } from './recording.ts';

const SEMICIRCLES_PER_DEGREE = 2 ** 31 / 180;

const SPORTS: Record<Discipline, string> = {
  swim: 'swimming',
  bike: 'cycling',
  run: 'running',
  strength: 'training',
  other: 'generic',
};

export const isFit = (bytes: Buffer): boolean => bytes.toString('latin1', 8, 12) === '.FIT';

function pointOf(record: RecordMesg): Point {
  return {
    time: Number(record.timestamp),
    meters: record.distance,
    speed: record.enhancedSpeed ?? record.speed,
    heartRate: record.heartRate,
    watts: record.power,
    cadence: Number(record.cadence) + (record.fractionalCadence ?? 0),
    altitude: record.enhancedAltitude ?? record.altitude,
    latitude: Number(record.positionLat) / SEMICIRCLES_PER_DEGREE,
    longitude: Number(record.positionLong) / SEMICIRCLES_PER_DEGREE,
    celsius: record.temperature,
  };
}

/** In a pool, a watch tells the pace length by length and leaves it out of its samples. */
function withLengths(points: Point[], lengths: LengthMesg[], poolMeters: number): Point[] {
  const swum = lengths
    .filter(({ lengthType, totalTimerTime }) => lengthType === 'active' && totalTimerTime)
    .map((length) => ({ ...length, from: Number(length.startTime), span: length.totalTimerTime! * 1000 }));
  const timed = points.length > 0 ? points : swum.flatMap(({ from, span }) => [{ time: from }, { time: from + span }]);
  let done = 0;
  return timed.map((point) => {
    while (swum[done] && swum[done]!.from + swum[done]!.span < point.time) done++;
    const length = swum[done];
    if (!length || point.time <= length.from) return { ...point, meters: done * poolMeters, speed: 0 };
    return {
      ...point,
      meters: (done + (point.time - length.from) / length.span) * poolMeters,
      speed: (poolMeters * 1000) / length.span,
      cadence: length.avgSwimmingCadence,
    };
  });
}

/** More than two days of samples, with all that a watch writes between them. */
const MOST_MESSAGES = 400_000;

function decode(bytes: Buffer, dataOnly = false) {
  let count = 0;
  const mesgListener = () => {
    if (++count > MOST_MESSAGES) throw new RangeError('Too many messages');
  };
  const { messages, errors } = new Decoder(Stream.fromBuffer(bytes)).read({ mesgListener, dataOnly });
  if (count > MOST_MESSAGES) refuse(TOO_LARGE);
  return errors.length > 0 ? undefined : messages;
}

function decodeCompressed(bytes: Buffer) {
  if (!new Decoder(Stream.fromBuffer(bytes)).checkIntegrity()) return undefined;
  let expanded: Buffer;
  try {
    expanded = withFullTimestamps(bytes, MOST_MESSAGES + 1);
  } catch {
    return undefined;
  }
  return decode(expanded, true);
}

export function readFit(bytes: Buffer): Activity {
  const messages = decode(bytes) ?? decodeCompressed(bytes) ?? refuse('This FIT file is damaged.');
  const [session, ...laterSessions] = messages.sessionMesgs ?? [];
  const { sport, subSport } = session ?? messages.sportMesgs?.[0] ?? {};
  const isMultisport = laterSessions.some((later) => later.sport !== sport);
  const pool =
    session?.poolLength && !isMultisport
      ? { meters: session.poolLength, inYards: session.poolLengthUnit === 'statute' }
      : undefined;
  const points = (messages.recordMesgs ?? []).map(pointOf);
  return {
    sport: isMultisport ? '' : `${sport} ${subSport}`,
    points: pool && messages.lengthMesgs ? withLengths(points, messages.lengthMesgs, pool.meters) : points,
    lapTimes: (messages.lapMesgs ?? []).map(({ startTime }) => Number(startTime)),
    pool,
  };
}

export function writeFit(recording: Recording): Buffer {
  const { discipline, seconds, meters, pool } = recording;
  const encoder = new Encoder();
  const write = (kind: keyof typeof Profile.MesgNum, fields: Record<string, unknown>) => {
    const known = Object.entries(fields).filter(([, value]) => value !== undefined && !Number.isNaN(value));
    encoder.onMesg(Profile.MesgNum[kind]!, Object.fromEntries(known));
  };
  const spanOf = (from: number, to: number) => {
    const [first, last] = [Math.max(0, from - 1), to - 1];
    const time = seconds[last]! - seconds[first]!;
    return {
      startTime: momentOfSample(recording, from),
      timestamp: momentOfSample(recording, last),
      totalElapsedTime: time,
      totalTimerTime: time,
      totalDistance: meters && meters[last]! - meters[first]!,
    };
  };

  const whole = spanOf(0, seconds.length);
  write('FILE_ID', { type: 'activity', manufacturer: 'development', product: 1, timeCreated: whole.startTime });
  seconds.forEach((_, index) => {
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
  });
  lapRangesOf(recording).forEach(([from, to], messageIndex) => write('LAP', { messageIndex, ...spanOf(from, to) }));
  write('SESSION', {
    ...whole,
    sport: SPORTS[discipline],
    firstLapIndex: 0,
    numLaps: recording.laps.length,
    ...(pool && {
      subSport: 'lapSwimming',
      poolLength: pool.meters,
      poolLengthUnit: pool.inYards ? 'statute' : 'metric',
    }),
  });
  write('ACTIVITY', { timestamp: whole.timestamp, totalTimerTime: whole.totalTimerTime, numSessions: 1 });
  return Buffer.from(encoder.close());
}
