import { XMLParser } from 'fast-xml-parser';
import { refuse } from '../../kit/answers.ts';
import { fieldsOf } from '../../kit/fields.ts';
import type { FileKind } from '../data-files.ts';
import { type Activity, isKnown, MOST_LEGS, type Point, type Span, TOO_LARGE } from './activity.ts';
import { endOf, SLACK_SECONDS } from './spans.ts';

const parser = new XMLParser({
  ignoreAttributes: false,
  attributeNamePrefix: '',
  removeNSPrefix: true,
  parseTagValue: false,
  // Numbers need no entities, and expanding entities can be abused to overload a server.
  processEntities: false,
});

/** Returns all elements at a path, even if elements on the way to them occur several times. */
function all(node: unknown, path: string): unknown[] {
  return path
    .split('/')
    .reduce<unknown[]>((nodes, name) => nodes.flatMap((each) => fieldsOf(each)[name] ?? []), [node].flat());
}

function textAt(node: unknown, ...paths: string[]): string {
  const [found] = paths.flatMap((path) => all(node, path));
  const text = typeof found === 'string' ? found : fieldsOf(found)['#text'];
  return typeof text === 'string' ? text : '';
}

const numberAt = (node: unknown, ...paths: string[]) => Number.parseFloat(textAt(node, ...paths));

const ZONELESS = /^\d{4}-\d\d-\d\d[T ][\d:.]+$/;

/**
 * Returns seconds since 1970. A time without a time zone is the watch's local time. It is read as if it were UTC, since
 * `Date.parse` alone would use the server's time zone.
 */
function timeAt(node: unknown, path: string): number {
  const text = textAt(node, path);
  return Date.parse(ZONELESS.test(text) ? `${text}Z` : text) / 1000;
}

const utcOffsetOf = (time: string) => (ZONELESS.test(time) ? 0 : undefined);

function tcxPoint(point: unknown): Point {
  return {
    time: timeAt(point, 'Time'),
    meters: numberAt(point, 'DistanceMeters'),
    speed: numberAt(point, 'Extensions/TPX/Speed'),
    heartRate: numberAt(point, 'HeartRateBpm/Value'),
    watts: numberAt(point, 'Extensions/TPX/Watts'),
    cadence: numberAt(point, 'Cadence', 'Extensions/TPX/RunCadence'),
    altitude: numberAt(point, 'AltitudeMeters'),
    latitude: numberAt(point, 'Position/LatitudeDegrees'),
    longitude: numberAt(point, 'Position/LongitudeDegrees'),
  };
}

function gpxPoint(point: unknown): Point {
  return {
    time: timeAt(point, 'time'),
    heartRate: numberAt(point, 'extensions/TrackPointExtension/hr', 'extensions/hr', 'extensions/heartrate'),
    watts: numberAt(
      point,
      'extensions/power',
      'extensions/TrackPointExtension/power',
      'extensions/PowerInWatts',
      'extensions/PowerExtension/PowerInWatts',
    ),
    cadence: numberAt(point, 'extensions/TrackPointExtension/cad', 'extensions/cadence'),
    altitude: numberAt(point, 'ele'),
    latitude: numberAt(point, 'lat'),
    longitude: numberAt(point, 'lon'),
    celsius: numberAt(point, 'extensions/TrackPointExtension/atemp', 'extensions/temp'),
  };
}

function tcxLap(lap: unknown): Span {
  return {
    start: timeAt(lap, 'StartTime'),
    totals: {
      seconds: numberAt(lap, 'TotalTimeSeconds'),
      meters: numberAt(lap, 'DistanceMeters'),
      maxSpeed: numberAt(lap, 'MaximumSpeed'),
      calories: numberAt(lap, 'Calories'),
      heartRate: numberAt(lap, 'AverageHeartRateBpm/Value'),
      maxHeartRate: numberAt(lap, 'MaximumHeartRateBpm/Value'),
      // Read only for runs. The fields for rides hold the mean in some exports and the maximum in others, so a ride's
      // cadence is calculated from the samples.
      cadence: numberAt(lap, 'Extensions/LX/AvgRunCadence'),
      maxCadence: numberAt(lap, 'Extensions/LX/MaxRunCadence'),
      watts: numberAt(lap, 'Extensions/LX/AvgWatts'),
      maxWatts: numberAt(lap, 'Extensions/LX/MaxWatts'),
    },
  };
}

/**
 * Joins laps or segments in chronological order, as a file may have them in any order. The points of each keep their
 * order, which is that of the route.
 */
function joinedTracks(tracks: Point[][]): Point[] {
  const timeOf = (track: Point[]) => track.find(({ time }) => isKnown(time))?.time ?? NaN;
  return tracks
    .filter((track) => isKnown(timeOf(track)))
    .sort((a, b) => timeOf(a) - timeOf(b))
    .flat();
}

/** If a lap's first sample comes more than this many seconds after the lap's start, that start may be wrong. */
const LONGEST_WAIT = 15;

/**
 * Corrects the starts of laps that an export has calculated without the pauses. Such a start lies before the end of an
 * earlier lap. It is moved to the lap's first sample or, if the lap has none, to the end of the laps before it.
 */
function withPausesBefore(laps: { span: Span; tracks: Point[][] }[]): Span[] {
  // Some files have all samples in the first lap. The starts of their other laps are right.
  if (!laps.slice(1).some(({ tracks }) => tracks.flat().length > 0)) return laps.map(({ span }) => span);
  let end = -Infinity;
  return laps.map(({ span, tracks }) => {
    const times = joinedTracks(tracks).flatMap(({ time }) => (isKnown(time) ? time : []));
    const first = times[0] ?? end;
    const isWrong = first > span.start + LONGEST_WAIT && end > span.start + SLACK_SECONDS;
    const lap = isWrong ? { ...span, start: first } : span;
    end = Math.max(end, times.at(-1) ?? (endOf(lap) || end));
    return lap;
  });
}

function tcxActivity(sport: string, laps: unknown[]): Activity {
  const tracksOf = (lap: unknown) => all(lap, 'Track').map((track) => all(track, 'Trackpoint').map(tcxPoint));
  const read = laps.map((lap) => ({ span: tcxLap(lap), tracks: tracksOf(lap) }));
  return {
    sport,
    start: NaN,
    totals: {},
    points: joinedTracks(read.flatMap(({ tracks }) => tracks)),
    laps: withPausesBefore(read.toSorted((a, b) => a.span.start - b.span.start)),
    utcOffset: utcOffsetOf(textAt(laps[0], 'Track/Trackpoint/Time', 'StartTime')),
  };
}

function tcxActivities(tcx: unknown): Activity[] {
  const legs = ['FirstSport', 'NextSport'].flatMap((leg) => all(tcx, `Activities/MultiSportSession/${leg}`));
  const activities = [...all(tcx, 'Activities/Activity'), ...all(legs, 'Activity')];
  return [
    ...activities.map((activity) => tcxActivity(textAt(activity, 'Sport'), all(activity, 'Lap'))),
    ...all(legs, 'Transition').map((lap) => tcxActivity('Transition', [lap])),
  ];
}

/** Returns one activity for each group of consecutive tracks that have the same type. */
function gpxActivities(gpx: unknown): Activity[] {
  const groups: unknown[][] = [];
  for (const track of all(gpx, 'trk')) {
    const group = groups.at(-1);
    if (group && textAt(group[0], 'type') === textAt(track, 'type')) group.push(track);
    else groups.push([track]);
  }
  return groups.map((tracks) => ({
    // Add the track's name, which may contain the sport: some services write a number as the type.
    sport: `${textAt(tracks[0], 'type')} ${textAt(tracks[0], 'name')}`,
    start: NaN,
    totals: {},
    points: joinedTracks(all(tracks, 'trkseg').map((segment) => all(segment, 'trkpt').map(gpxPoint))),
    laps: [],
    utcOffset: utcOffsetOf(textAt(all(tracks, 'trkseg/trkpt')[0], 'time')),
  }));
}

const ROOT = /<(\w+:)?(TrainingCenterDatabase|gpx)\b/;
const PROLOGUE_LETTERS = 8192;
/** More than the file of a whole day contains, with a sample each second. */
const MOST_TAGS = 3_000_000;
const UTF_16_MARK = Buffer.of(0xff, 0xfe);

function parsed(bytes: Buffer): unknown {
  const text = bytes.toString(UTF_16_MARK.equals(bytes.subarray(0, 2)) ? 'utf16le' : 'utf8');
  if (!ROOT.test(text.slice(0, PROLOGUE_LETTERS))) return undefined;
  let tags = 0;
  for (let at = text.indexOf('<'); at >= 0; at = text.indexOf('<', at + 1)) if (++tags > MOST_TAGS) refuse(TOO_LARGE);
  try {
    // If the file is truncated, the parser reads everything before the incomplete tag.
    return parser.parse(text.slice(0, text.lastIndexOf('>') + 1));
  } catch {
    return undefined;
  }
}

/** Returns undefined if the file is neither TCX nor GPX. */
export function readXml(bytes: Buffer): { kind: FileKind; activities: Activity[] } | undefined {
  const document = parsed(bytes);
  const [[tcx], [gpx]] = [all(document, 'TrainingCenterDatabase'), all(document, 'gpx')];
  if (tcx === undefined && gpx === undefined) return undefined;
  const activities = tcx === undefined ? gpxActivities(gpx) : tcxActivities(tcx);
  if (activities.length > MOST_LEGS) refuse(TOO_LARGE);
  return { kind: tcx === undefined ? 'gpx' : 'tcx', activities };
}
