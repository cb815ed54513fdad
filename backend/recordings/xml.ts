import { XMLParser } from 'fast-xml-parser';
import { fieldsOf } from '../kit/fields.ts';
import type { FileKind } from './data-files.ts';
import type { Activity, Point } from './points.ts';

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
    .reduce<unknown[]>((nodes, name) => nodes.flatMap((each) => fieldsOf(each)[name] ?? []), [node]);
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
    heartRate: numberAt(point, 'extensions/TrackPointExtension/hr'),
    watts: numberAt(point, 'extensions/power'),
    cadence: numberAt(point, 'extensions/TrackPointExtension/cad'),
    altitude: numberAt(point, 'ele'),
    latitude: numberAt(point, 'lat'),
    longitude: numberAt(point, 'lon'),
    celsius: numberAt(point, 'extensions/TrackPointExtension/atemp'),
  };
}

function parsed(bytes: Buffer): unknown {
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
    const points = all(activity, 'Lap/Track/Trackpoint').map(tcxPoint);
    const lapTimes = all(activity, 'Lap').map((lap) => Date.parse(textAt(lap, 'StartTime')));
    return { kind: 'tcx', activity: { sport: textAt(activity, 'Sport'), points, lapTimes } };
  }
  const [gpx] = all(document, 'gpx');
  if (gpx === undefined) return undefined;
  const points = all(gpx, 'trk/trkseg/trkpt').map(gpxPoint);
  return { kind: 'gpx', activity: { sport: textAt(gpx, 'trk/type', 'trk/name'), points, lapTimes: [] } };
}
