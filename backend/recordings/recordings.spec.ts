import { CrcCalculator, Encoder, Profile } from '@garmin/fitsdk';
import { expect, it } from 'vitest';
import { analyse, summarise } from './analysis.ts';
import { readUpload } from './file-contents.ts';
import { sampleFile } from './sample-file.ts';

function read(bytes: Buffer | string) {
  const { kind, recording } = readUpload(Buffer.from(bytes));
  return { kind, discipline: recording.discipline, laps: recording.laps.length, ...summarise(analyse(recording), 62) };
}

const at = (second: number) => new Date(Date.UTC(2026, 4, 13, 6, 0, second));

it('reads the same ride from FIT and TCX', () => {
  const { seconds, elapsedSeconds, heartRate, watts, laps } = read(sampleFile('bike').buffer);
  expect([seconds, elapsedSeconds, laps]).toEqual([1199, 1245, 9]);
  const tcx = read(sampleFile('bike', { kind: 'tcx' }).buffer);
  expect(tcx).toMatchObject({ kind: 'tcx', discipline: 'bike', seconds, elapsedSeconds, heartRate, watts, laps });
});

it('works out the distance of a GPX track, across a lost fix and a pause', () => {
  const points = Array.from({ length: 101 }, (_, index) => {
    const position = index === 50 ? '' : `lat="${48 + (index * 3) / 111_320}" lon="7.8"`;
    const sensors = '<x:TrackPointExtension><x:hr>150</x:hr><x:cad>88</x:cad></x:TrackPointExtension>';
    const time = at(index + (index > 70 ? 600 : 0)).toISOString();
    return `<trkpt ${position}><ele>${index / 10}</ele><time>${time}</time><extensions>${sensors}</extensions></trkpt>`;
  });
  expect(read(`<gpx><trk><type>running</type><trkseg>${points.join('')}</trkseg></trk></gpx>`)).toMatchObject({
    kind: 'gpx',
    discipline: 'run',
    meters: 300,
    seconds: 99,
    elapsedSeconds: 700,
    heartRate: 150,
    cadence: 176,
    ascent: 10,
    watts: undefined,
  });
});

it('takes the pace of a pool swim from its lengths', () => {
  const encoder = new Encoder();
  const write = (kind: 'RECORD' | 'LENGTH' | 'SESSION', fields: object) =>
    encoder.onMesg(Profile.MesgNum[kind]!, fields);
  for (let second = 0; second <= 70; second++) write('RECORD', { timestamp: at(second), heartRate: 130 });
  write('LENGTH', { startTime: at(0), totalTimerTime: 25, lengthType: 'active', avgSwimmingCadence: 30 });
  write('LENGTH', { startTime: at(25), totalTimerTime: 20, lengthType: 'idle' });
  write('LENGTH', { startTime: at(45), totalTimerTime: 25, lengthType: 'active', avgSwimmingCadence: 30 });
  write('SESSION', { sport: 'swimming', poolLength: 25 });
  expect(read(Buffer.from(encoder.close()))).toMatchObject({
    discipline: 'swim',
    meters: 50,
    movingSeconds: 50,
    cadence: 30,
  });
});

it('reads times that are packed into the headers of a FIT file', () => {
  const heartRateField = [3, 1, 2];
  const first = [0x40, 0, 0, 20, 0, 2, 253, 4, 0x86, ...heartRateField, 0, 30, 0, 0, 0x44, 140];
  const packed = [2, 6, 16, 31, 9].flatMap((offset) => [0xa0 | offset, 140]);
  const records = [...first, 0x41, 0, 0, 20, 0, 1, ...heartRateField, ...packed];
  const file = [12, 16, 0, 0, records.length, 0, 0, 0, ...Buffer.from('.FIT'), ...records];
  const checksum = CrcCalculator.calculateCRC(Uint8Array.from(file), 0, file.length);
  expect(read(Buffer.from([...file, checksum & 255, checksum >> 8]))).toMatchObject({ seconds: 43, heartRate: 140 });
});

it.each([
  ['<type>9</type><name>Morning Run</name>', 'run'],
  ['<name>Run off the bike, with strides</name>', 'run'],
  ['<type>VirtualRide</type>', 'bike'],
  ['<type>open_water_swimming</type>', 'swim'],
  ['<name>Walk to brunch</name>', 'other'],
])('takes %s for %s, and no position from before the first fix', (head, discipline) => {
  const points = [0, 48, 48.0001].map(
    (lat, second) => `<trkpt lat="${lat}" lon="${lat && 7}"><time>${at(second).toISOString()}</time></trkpt>`,
  );
  const file = `<gpx><trk>${head}<trkseg>${points.join('')}</trkseg></trk></gpx>`;
  expect(read(file)).toMatchObject({ discipline, meters: 11.1 });
});

it('adds up the legs of a multisport file, each of which counts from zero', () => {
  const point = (second: number) =>
    `<Trackpoint><Time>${at(second).toISOString()}</Time><DistanceMeters>${(second % 10) * 5}</DistanceMeters></Trackpoint>`;
  const leg = (sport: string, from: number) =>
    `<Activity Sport="${sport}"><Lap><Track>${[0, 1, 8].map((step) => point(from + step)).join('')}</Track></Lap></Activity>`;
  const legs = `<FirstSport>${leg('Biking', 0)}</FirstSport><NextSport>${leg('Running', 10)}</NextSport>`;
  const file = `<TrainingCenterDatabase><Activities><MultiSportSession>${legs}</MultiSportSession></Activities></TrainingCenterDatabase>`;
  expect(read(file)).toMatchObject({ discipline: 'other', seconds: 18, meters: 80 });
});

it.each([
  ['a flood of tags', `<gpx>${'<a/>'.repeat(2_000_000)}</gpx>`, 'too large'],
  ['a text', 'Dear diary', 'no FIT, TCX or GPX'],
  ['broken markup', '<gpx <<', 'no FIT, TCX or GPX'],
  ['a route without times', '<gpx><trk><trkseg><trkpt lat="1" lon="1"/></trkseg></trk></gpx>', 'no recorded activity'],
  ['half a FIT file', sampleFile('run').buffer.subarray(0, 5000), 'damaged'],
])('refuses %s', (_name, bytes, reason) => {
  expect(() => read(bytes)).toThrow(reason);
});
