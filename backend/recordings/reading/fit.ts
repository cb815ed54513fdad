import type { EventMesg, FitMessages, LapMesg, LengthMesg, RecordMesg, SessionMesg } from '@garmin/fitsdk';
import { refuse } from '../../kit/answers.ts';
import { FIT_EPOCH, SEMICIRCLES_PER_DEGREE } from '../fit-format.ts';
import type { Pool, Totals } from '../recording.ts';
import {
  type Activity,
  isKnown,
  MOST_LEGS,
  NO_ACTIVITY,
  type Pause,
  type Point,
  type Span,
  TOO_LARGE,
} from './activity.ts';
import { fitMessagesOf } from './fit-messages.ts';
import { inSequence } from './spans.ts';

/** Smaller times aren't dates: they count the seconds since the device was switched on. */
const FIRST_DATE = 0x10000000;
const QUARTER_HOUR = 900;
const WIDEST_OFFSET = 14 * 3600;

type TimeOf = (stamp: unknown) => number;
type DeviceClock = { timeOf: TimeOf } & Pick<Activity, 'utcOffset' | 'offsetToldAt'>;

/**
 * Reads the device's clock from the file's final message, which has the same moment twice: as the device counts time,
 * and as the local time on its display.
 */
function deviceClockOf({ activityMesgs = [] }: FitMessages): DeviceClock {
  const [counted, shown] = [Number(activityMesgs[0]?.timestamp), Number(activityMesgs[0]?.localTimestamp)];
  if (counted < FIRST_DATE && shown >= FIRST_DATE) {
    return { timeOf: (stamp) => FIT_EPOCH + Number(stamp) + shown - counted, utcOffset: 0 };
  }
  const offset = Math.round((shown - counted) / QUARTER_HOUR) * QUARTER_HOUR;
  return {
    timeOf: (stamp) => FIT_EPOCH + Number(stamp),
    utcOffset: Math.abs(offset) <= WIDEST_OFFSET ? offset : undefined,
    offsetToldAt: FIT_EPOCH + counted,
  };
}

function pointOf(record: RecordMesg, timeOf: TimeOf): Point {
  return {
    time: timeOf(record.timestamp),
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

const strokeOf = (stroke: unknown) => (typeof stroke === 'string' ? stroke : undefined);

function totalsOf(message: LapMesg | SessionMesg): Totals {
  return {
    seconds: message.totalTimerTime,
    movingSeconds: message.totalMovingTime,
    elapsedSeconds: message.totalElapsedTime,
    meters: message.totalDistance,
    maxSpeed: message.enhancedMaxSpeed ?? message.maxSpeed,
    heartRate: message.avgHeartRate,
    maxHeartRate: message.maxHeartRate,
    watts: message.avgPower,
    maxWatts: message.maxPower,
    cadence: Number(message.avgCadence) + (message.avgFractionalCadence ?? 0),
    maxCadence: Number(message.maxCadence) + (message.maxFractionalCadence ?? 0),
    ascent: message.totalAscent,
    descent: message.totalDescent,
    celsius: message.avgTemperature,
    maxCelsius: message.maxTemperature,
    calories: message.totalCalories,
    strokes: message.totalCycles,
    stroke: strokeOf(message.swimStroke),
  };
}

function startOf({ startTime, timestamp, totalElapsedTime }: LapMesg | SessionMesg | LengthMesg, timeOf: TimeOf) {
  return timeOf(startTime ?? Number(timestamp) - Number(totalElapsedTime));
}

function lengthsOf({ lengthMesgs = [] }: FitMessages, timeOf: TimeOf): Span[] {
  return lengthMesgs
    .filter(({ lengthType, totalStrokes }) => (lengthType ? lengthType === 'active' : totalStrokes))
    .map((length) => ({
      start: startOf(length, timeOf),
      totals: {
        seconds: length.totalTimerTime ?? length.totalElapsedTime,
        strokes: length.totalStrokes,
        cadence: length.avgSwimmingCadence,
        stroke: strokeOf(length.swimStroke),
      },
    }));
}

function pausesOf(events: EventMesg[], timeOf: TimeOf): Pause[] | undefined {
  const presses = events
    .filter(({ event, timestamp }) => event === 'timer' && timestamp !== undefined)
    .map(({ eventType, timestamp }) => ({ type: String(eventType), time: timeOf(timestamp) }))
    .sort((a, b) => a.time - b.time);
  const pauses: Pause[] = [];
  let stoppedAt: number | undefined;
  for (const { type, time } of presses) {
    if (type.startsWith('stop')) stoppedAt ??= time;
    if (type !== 'start' || stoppedAt === undefined) continue;
    pauses.push([stoppedAt, time]);
    stoppedAt = undefined;
  }
  return presses.length > 0 ? pauses : undefined;
}

/** Returns the pool of a pool swim. A truncated file lacks the pool's length, which is then calculated from a lap. */
function poolOf({ subSport, poolLength, poolLengthUnit }: SessionMesg, laps: LapMesg[]): Pool | undefined {
  const lap = laps.find(({ numActiveLengths, totalDistance }) => numActiveLengths && totalDistance);
  const meters = poolLength || Number(lap?.totalDistance) / Number(lap?.numActiveLengths);
  return meters && subSport !== 'openWater' ? { meters, inYards: poolLengthUnit === 'statute' } : undefined;
}

/** Returns one activity for each "session" message of the file, or a single one if it has none. */
export function readFit(bytes: Buffer): Activity[] {
  const messages = fitMessagesOf(bytes);
  if (Object.keys(messages).length === 0) refuse('This FIT file is damaged.');
  // A FIT file can also be a course, a planned route. It has samples and laps too, but with invented times.
  const type = messages.fileIdMesgs?.[0]?.type;
  if (typeof type === 'string' && !type.startsWith('activity')) refuse(NO_ACTIVITY);

  const { timeOf, ...offset } = deviceClockOf(messages);
  const { recordMesgs = [], lapMesgs = [], sessionMesgs = [], sportMesgs = [], eventMesgs = [] } = messages;
  const spanOf = (message: LapMesg | SessionMesg) => ({ start: startOf(message, timeOf), totals: totalsOf(message) });
  const points = recordMesgs.map((record) => pointOf(record, timeOf)).filter(({ time }) => isKnown(time));
  const [laps, lengths, pauses] = [lapMesgs.map(spanOf), lengthsOf(messages, timeOf), pausesOf(eventMesgs, timeOf)];

  const sessions = sessionMesgs.length > 0 ? sessionMesgs : [{}];
  let legs = sessions.map((session: SessionMesg) => ({ ...spanOf(session), session }));
  if (legs.length > 1)
    legs = inSequence(legs, points[0]?.time ?? NaN, Number(points.at(-1)?.time) - Number(points[0]?.time));
  if (legs.length > MOST_LEGS) refuse(TOO_LARGE);

  return legs.map(({ start, totals, session }, index) => {
    const [from, to] = [index > 0 ? start : -Infinity, legs[index + 1]?.start ?? Infinity];
    // Times are rounded down to whole seconds, so a lap may seem to start just before its leg.
    const isInside = (span: Span) => {
      const time = span.start + Math.min(2, (span.totals.seconds ?? 0) / 2);
      return isKnown(time) ? time >= from && time < to : index === 0;
    };
    const named = [session, sportMesgs[0], lapMesgs[0]].find((message) => message?.sport);
    return {
      sport: `${named?.sport} ${named?.subSport}`,
      start,
      totals,
      points: points.filter(({ time }) => time >= from && time <= to),
      laps: laps.filter(isInside),
      lengths: lengths.filter(isInside),
      pool: poolOf(session, lapMesgs),
      isTorn: sessionMesgs.length === 0,
      pauses,
      ...offset,
    };
  });
}
