import { refuse } from '../../kit/answers.ts';
import { utcOffsetAt } from '../../places/time-zones.ts';
import type { Position } from '../../places/weather.ts';
import type { FileKind } from '../data-files.ts';
import type { Recording } from '../recording.ts';
import { isKnown, MOST_LAPS, MOST_SAMPLES, NO_ACTIVITY, TOO_LARGE } from './activity.ts';
import { isFit } from './fit-messages.ts';
import { readFit } from './fit.ts';
import { recordingFrom } from './to-recording.ts';
import { readXml } from './xml.ts';

function firstPositionOf({ latitude, longitude }: Recording): Position | undefined {
  const at = latitude?.findIndex(isKnown) ?? -1;
  return at < 0 ? undefined : { latitude: latitude![at]!, longitude: longitude![at]! };
}

/**
 * The kind is told by the content: a file's name proves nothing. Where the file does not say what the watch showed,
 * that is the time at the athlete's home or, without one, at the start of the track.
 */
export function readFile(bytes: Buffer, home?: Position): { kind: FileKind; legs: Recording[] } {
  const { kind, activities } = isFit(bytes)
    ? { kind: 'fit' as const, activities: readFit(bytes) }
    : (readXml(bytes) ?? refuse('This is no FIT, TCX or GPX file.'));
  if (activities.some(({ laps }) => laps.length > MOST_LAPS)) refuse(TOO_LARGE);
  const legs: Recording[] = [];
  let samples = 0;
  for (const activity of activities) {
    const leg = recordingFrom(activity);
    if (!leg) continue;
    // A pool swim gets a sample for each second, however few the file has.
    samples += leg.seconds.length;
    if (samples > MOST_SAMPLES) refuse(TOO_LARGE);
    const place = home ?? firstPositionOf(legs[0] ?? leg);
    legs.push(place && activity.utcOffset === undefined ? { ...leg, utcOffset: utcOffsetAt(place, leg.start) } : leg);
  }
  return legs.length > 0 ? { kind, legs: legs.sort((a, b) => a.start - b.start) } : refuse(NO_ACTIVITY);
}
