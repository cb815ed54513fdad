import { refuse } from '../../kit/answers.ts';
import { sum } from '../../kit/sum.ts';
import type { Discipline } from '../../prescriptions/zones.ts';
import type { Channel, Lap, Recording, Totals } from '../recording.ts';
import { type Activity, LONGEST_SECONDS, median, type Pause, type Span } from './activity.ts';
import {
  followCount,
  followTrack,
  metersFromSpeed,
  speedFromLaps,
  speedFromMeters,
  usualSpeedOf,
  withoutHoles,
} from './distances.ts';
import { channelsOf, FASTEST, possibleTotals, withoutFalseHeights } from './noise.ts';
import { durationsOf } from './pauses.ts';
import { channelsOfLengths, lapTotalsOfLengths, lengthsInOrder, looksLikePoolSwim } from './pool.ts';
import { timerOf } from './spans.ts';
import { timelineOf } from './timeline.ts';
import { inOrder, withPointsAt } from './times.ts';

const WORDS: [RegExp, Discipline][] = [
  [/^swim/i, 'swim'],
  [/^(cycl|bicycl|bik|rid(e|ing))/i, 'bike'],
  [/^run/i, 'run'],
  [/^strength/i, 'strength'],
];

/** Returns the discipline that the first matching word names: "Run off the bike" is a run, "VirtualRide" a ride. */
function disciplineOf(activity: Activity): Discipline {
  const words = activity.sport.split(/[^a-zA-Z]+|(?<=[a-z])(?=[A-Z])/);
  const named = words.map((word) => WORDS.find(([name]) => name.test(word))?.[1]).find(Boolean);
  return named ?? (words[0] === 'Other' && looksLikePoolSwim(activity) ? 'swim' : 'other');
}

/** Most files count only the steps of one foot. A cadence above this limit must be the steps of both feet. */
const MOST_STRIDES_A_MINUTE = 125;
const stepsPerCount = (usualCadence: number) => (usualCadence > MOST_STRIDES_A_MINUTE ? 1 : 2);

/** Returns the activity without implausible values, and with its points in order. */
function checked(activity: Activity, discipline: Discipline): Activity {
  const spans = [activity, ...activity.laps];
  // A device that doesn't measure a value writes 0 for all laps. Zeros therefore count only if another lap has a value.
  const isTold = (name: 'meters' | 'calories') => activity.laps.some(({ totals }) => totals[name]);
  const toldOfLaps = { meters: isTold('meters'), calories: isTold('calories') };
  const steps = discipline === 'run' ? stepsPerCount(median(spans.flatMap(({ totals }) => totals.cadence || []))) : 1;
  function check({ start, totals }: Span, told: { meters?: unknown; calories?: unknown } = toldOfLaps): Span {
    const [meters, calories] = [told.meters ? totals.meters : NaN, told.calories ? totals.calories : NaN];
    const [cadence, maxCadence] = [steps * Number(totals.cadence), steps * Number(totals.maxCadence)];
    return { start, totals: possibleTotals({ ...totals, meters, calories, cadence, maxCadence }, discipline) };
  }

  const { totals } = activity;
  return {
    ...activity,
    ...check({ ...activity, totals: { ...totals, seconds: totals.seconds || NaN } }, totals),
    laps: activity.laps.map((lap) => check(lap)),
    lengths: discipline === 'swim' ? activity.lengths?.map((length) => check(length)) : undefined,
    pool: discipline === 'swim' ? activity.pool : undefined,
    points: inOrder(activity.points),
  };
}

/** Returns the distances that the device counted. If it counted none, calculates them from the positions. */
function measuredMeters({ seconds, meters, latitude, longitude }: Samples, fastest: number): Channel | undefined {
  const track = latitude && longitude && followTrack(seconds, latitude, longitude, fastest);
  const best = meters ? followCount(seconds, meters, fastest) : track;
  return best?.some(Boolean) ? withoutHoles(seconds, best) : undefined;
}

type Samples = Omit<Recording, 'discipline' | 'start' | 'utcOffset' | 'durations' | 'laps'>;

/**
 * Returns speed and distance, each calculated from the other if it is missing. The distances are scaled to the device's
 * total, unless that differs too much.
 */
function motionOf({ seconds, durations, meters, speed, laps, totals }: Recording, fastest: number) {
  const lapMeters = sum(laps.map((lap) => Number(lap.totals?.meters)));
  const possible = (values: Channel) => values.map((value) => (value <= fastest ? value : NaN));
  speed &&= possible(speed);
  if (!meters && !speed && lapMeters) speed = speedFromLaps(durations, laps);
  meters ??= speed && metersFromSpeed(durations, speed);
  if (!meters) return {};

  const factor = (totals?.meters ?? lapMeters) / meters.at(-1)!;
  if (factor > 0.5 && factor < 2) meters = meters.map((value) => value * factor);
  const derived = possible(speedFromMeters(seconds, durations, meters));
  return { meters, speed: speed?.map((value, at) => (value >= 0 ? value : derived[at]!)) ?? derived };
}

function lapsOf(spans: Span[], times: number[], implied: Totals[]): Lap[] {
  let at = 0;
  return spans.map(({ start, totals }, index) => {
    while (index > 0 && times[at]! <= start) at++;
    return { from: at, totals: { ...implied[index], ...totals } };
  });
}

const LONGEST_POOL_SWIM_SECONDS = 12 * 3600;

/** Converts an activity to a recording, or returns undefined if it has no duration. Without a UTC offset, uses 0. */
export function recordingFrom(read: Activity): Recording | undefined {
  const discipline = disciplineOf(read);
  const activity = checked(read, discipline);
  const { totals, pool } = activity;
  const { start, end, laps } = timelineOf(activity);
  if (!(end > start)) return undefined;
  if (end - start > LONGEST_SECONDS) refuse('This file spans more than a week.');

  // A pool swim gets a sample each second. Some watches write only one for each length, which is too few for the
  // charts, as these skip most samples.
  const lengths = pool && end - start <= LONGEST_POOL_SWIM_SECONDS ? lengthsInOrder(activity.lengths ?? [], start) : [];
  const marks =
    lengths.length > 0 ? Array.from({ length: end - start }, (_, at) => start + at) : laps.map((lap) => lap.start);
  const points = withPointsAt(
    activity.points.filter(({ time }) => time >= start),
    [...marks, end],
  );
  const times = points.map(({ time }) => time);
  const seconds = Float64Array.from(times, (time) => time - start);
  const samples: Samples = { seconds, ...channelsOf(points) };

  // A ride may be labelled as a run, so speeds that are usual in this file are plausible too.
  const usualSpeed = usualSpeedOf(seconds, measuredMeters(structuredClone(samples), FASTEST.other));
  const fastest = Math.max(FASTEST[discipline], 2.5 * usualSpeed);
  samples.meters = measuredMeters(samples, fastest);
  samples.altitude &&= withoutFalseHeights(samples.altitude, seconds);
  if (discipline === 'run' && samples.cadence) {
    const steps = stepsPerCount(median(samples.cadence.filter((count) => count > 0)));
    samples.cadence = samples.cadence.map((count) => count * steps);
  }

  const pauses = activity.pauses?.map(([from, to]): Pause => [from - start, to - start]);
  const timer = totals.seconds ?? (laps.every(timerOf) ? sum(laps.map(timerOf)) : 0);
  const swum = pool && lengths.length > 0 ? lapTotalsOfLengths(laps, lengths, pool) : [];
  const recording: Recording = {
    ...samples,
    discipline,
    start: start * 1000,
    utcOffset: activity.utcOffset ?? 0,
    durations: durationsOf(seconds, { meters: samples.meters, usualSpeed, pauses, timer }),
    laps: lapsOf(
      laps,
      times,
      swum.map((each) => possibleTotals(each, discipline)),
    ),
    totals,
    pool,
  };
  return {
    ...recording,
    ...(pool && lengths.length > 0 ? channelsOfLengths(times, lengths, pool) : motionOf(recording, fastest)),
  };
}
