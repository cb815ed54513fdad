import { Encoder, Profile } from '@garmin/fitsdk';

// Builds test files, each as small as possible, that show a single peculiarity of a device.

export type Message = readonly [kind: keyof typeof Profile.MesgNum, fields: object];

export const at = (second: number): Date => new Date(Date.UTC(2026, 4, 13, 6, 0, second));

export const upTo = (last: number): number[] => Array.from({ length: last + 1 }, (_, index) => index);

export const records = (seconds: number, fieldsAt: (second: number) => object): Message[] =>
  upTo(seconds).map((second) => ['RECORD', { timestamp: at(second), ...fieldsAt(second) }]);

export function fitFile(messages: Message[]): Buffer {
  const encoder = new Encoder();
  for (const [kind, fields] of messages) encoder.onMesg(Profile.MesgNum[kind]!, fields);
  return Buffer.from(encoder.close());
}

/** Returns a track that runs north from a point in Germany. `north` and `height` are in metres. */
export function gpxFile(points: { second: number; north: number; height?: number }[], type = ''): string {
  const tags = points.map(
    ({ second, north, height = '' }) =>
      `<trkpt lat="${48 + north / 111_320}" lon="7.8"><ele>${height}</ele><time>${at(second).toISOString()}</time></trkpt>`,
  );
  return `<gpx><trk><type>${type}</type><trkseg>${tags.join('')}</trkseg></trk></gpx>`;
}

interface TcxExtras {
  start?: number;
  totals?: string;
  sampleAt?: (second: number) => string;
}

/** Returns a lap with a sample each second. Without `sampleAt`, the samples contain only their time. */
export function tcxLap(from: number, seconds: number, meters: number, extras: TcxExtras = {}): string {
  const { start = from, totals = '', sampleAt = () => '' } = extras;
  const points = upTo(seconds - 1).map(
    (n) => `<Trackpoint><Time>${at(from + n).toISOString()}</Time>${sampleAt(n)}</Trackpoint>`,
  );
  const usual = `<TotalTimeSeconds>${seconds}</TotalTimeSeconds><DistanceMeters>${meters}</DistanceMeters>`;
  return `<Lap StartTime="${at(start).toISOString()}">${usual}${totals}<Track>${points.join('')}</Track></Lap>`;
}

export const tcxFile = (sport: string, laps: string[]): string =>
  `<TrainingCenterDatabase><Activities><Activity Sport="${sport}">${laps.join('')}</Activity></Activities></TrainingCenterDatabase>`;
