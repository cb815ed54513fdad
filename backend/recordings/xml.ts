import { XMLParser } from 'fast-xml-parser';
import { refuse } from '../kit/answers.ts';
import { fieldsOf } from '../kit/fields.ts';
import type { FileKind } from './data-files.ts';
import { type Activity, type Point, TOO_LARGE } from './points.ts';

const parser = new XMLParser({
  ignoreAttributes: false,
  attributeNamePrefix: '',
  removeNSPrefix: true,
  parseTagValue: false,
  // No number needs an entity, and expanding them is a way to exhaust a server.
  processEntities: false,
});

/** Every element at the end of a path, however often each step occurs. */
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

function tcxPoint(point: unknown): Point {
  return {
    time: Date.parse(textAt(point, 'Time')),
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
    time: Date.parse(textAt(point, 'time')),
    heartRate: numberAt(point, 'extensions/TrackPointExtension/hr', 'extensions/hr', 'extensions/heartrate'),
    watts: numberAt(point, 'extensions/power', 'extensions/PowerInWatts', 'extensions/PowerExtension/PowerInWatts'),
    cadence: numberAt(point, 'extensions/TrackPointExtension/cad', 'extensions/cadence'),
    altitude: numberAt(point, 'ele'),
    latitude: numberAt(point, 'lat'),
    longitude: numberAt(point, 'lon'),
    celsius: numberAt(point, 'extensions/TrackPointExtension/atemp'),
  };
}

const ROOT = /<(\w+:)?(TrainingCenterDatabase|gpx)\b/;
const PROLOGUE_BYTES = 8192;
/** The longest race, second by second. Nothing else is answered while a file is parsed. */
const MOST_TAGS = 1_700_000;

function parsed(bytes: Buffer): unknown {
  if (!ROOT.test(bytes.toString('utf8', 0, PROLOGUE_BYTES))) return undefined;
  let tags = 0;
  for (let at = bytes.indexOf('<'); at >= 0; at = bytes.indexOf('<', at + 1)) if (++tags > MOST_TAGS) refuse(TOO_LARGE);
  try {
    return parser.parse(bytes);
  } catch {
    return undefined;
  }
}

/** Nothing when it is neither TCX nor GPX. */
export function readXml(bytes: Buffer): { kind: FileKind; activity: Activity } | undefined {
  const document = parsed(bytes);
  const [tcx] = all(document, 'TrainingCenterDatabase');
  if (tcx !== undefined) {
    const [activity] = all(tcx, 'Activities/Activity');
    const legs = ['FirstSport', 'NextSport'].flatMap((leg) => all(tcx, `Activities/MultiSportSession/${leg}/Activity`));
    const laps = all(activity ? [activity] : legs, 'Lap');
    const points = all(laps, 'Track/Trackpoint').map(tcxPoint);
    const lapTimes = laps.map((lap) => Date.parse(textAt(lap, 'StartTime')));
    return { kind: 'tcx', activity: { sport: textAt(activity, 'Sport'), points, lapTimes } };
  }
  const [gpx] = all(document, 'gpx');
  if (gpx === undefined) return undefined;
  const points = all(gpx, 'trk/trkseg/trkpt').map(gpxPoint);
  // Some services write a number for the type.
  const sport = `${textAt(gpx, 'trk/type')} ${textAt(gpx, 'trk/name')}`;
  return { kind: 'gpx', activity: { sport, points, lapTimes: [] } };
}
