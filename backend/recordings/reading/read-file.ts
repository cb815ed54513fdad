import { refuse } from '../../kit/answers.ts';
import { type TimeZone, timeZoneAt, utcOffsetIn } from '../../places/time-zones.ts';
import type { Position } from '../../places/weather.ts';
import type { FileKind } from '../data-files.ts';
import type { Recording } from '../recording.ts';
import { type Activity, isKnown, MOST_LAPS, MOST_SAMPLES, NO_ACTIVITY, TOO_LARGE } from './activity.ts';
import { isFit } from './fit-messages.ts';
import { readFit } from './fit.ts';
import { recordingFrom } from './to-recording.ts';
import { readXml } from './xml.ts';

interface Leg {
  activity: Activity;
  recording: Recording;
}

/** Returns the first position of the track. Ignores virtual rides, whose positions are invented. */
function startOfTrack(legs: Leg[]): Position | undefined {
  for (const { activity, recording } of legs) {
    const { latitude, longitude } = recording;
    const at = /virtual/i.test(activity.sport) ? -1 : (latitude?.findIndex(isKnown) ?? -1);
    if (at >= 0) return { latitude: latitude![at]!, longitude: longitude![at]! };
  }
  return undefined;
}

/**
 * Sets the UTC offset to that of `timeZone` at the start of the recording. The file has no offset, or only that at its
 * end, and the clocks may have changed in between. An offset that doesn't fit `timeZone` stays.
 */
function withOffset({ activity, recording }: Leg, timeZone: TimeZone): Recording {
  const { utcOffset, offsetToldAt } = activity;
  const followsZone =
    utcOffset === undefined || (offsetToldAt && utcOffsetIn(timeZone, offsetToldAt * 1000) === utcOffset);
  return followsZone ? { ...recording, utcOffset: utcOffsetIn(timeZone, recording.start) } : recording;
}

/**
 * Reads the legs of a file. Recognises the format by the content, not by the file's name. If the file doesn't contain
 * the local time, the time zone at the start of the track is used or, without a track, that of the athlete's home.
 */
export function readFile(bytes: Buffer, homeZone?: TimeZone): { kind: FileKind; legs: Recording[] } {
  const { kind, activities } = isFit(bytes)
    ? { kind: 'fit' as const, activities: readFit(bytes) }
    : (readXml(bytes) ?? refuse('This is no FIT, TCX or GPX file.'));
  if (activities.some(({ laps }) => laps.length > MOST_LAPS)) refuse(TOO_LARGE);
  const legs: Leg[] = [];
  let samples = 0;
  for (const activity of activities) {
    const recording = recordingFrom(activity);
    if (!recording) continue;
    // Count the samples here, not in the file: a pool swim gets one for each second, however few the file has.
    samples += recording.seconds.length;
    if (samples > MOST_SAMPLES) refuse(TOO_LARGE);
    legs.push({ activity, recording });
  }
  if (legs.length === 0) refuse(NO_ACTIVITY);
  const start = startOfTrack(legs);
  const timeZone = start ? timeZoneAt(start) : homeZone;
  const recordings = legs.map((leg) => (timeZone ? withOffset(leg, timeZone) : leg.recording));
  return { kind, legs: recordings.sort((a, b) => a.start - b.start) };
}
