import { CrcCalculator } from '@garmin/fitsdk';
import { describe, expect, it } from 'vitest';
import type { TimeZone } from '../../places/time-zones.ts';
import { analyse } from '../analysis.ts';
import { FIT_EPOCH } from '../fit-format.ts';
import { linkedDataOf } from '../linked-data.ts';
import { localStartOf } from '../recording.ts';
import { sampleFile } from '../sample-file.ts';
import { summarise, summaryOfAll } from '../summaries.ts';
import { readFile } from './read-file.ts';
import { at, fitFile, gpxFile, type Message, records, tcxFile, tcxLap, upTo } from './test-files.ts';

function read(bytes: Buffer | string, homeZone?: TimeZone) {
  const { kind, legs } = readFile(Buffer.from(bytes), homeZone);
  const total = summaryOfAll(legs.map((leg) => summarise(analyse(leg), 62).total));
  const { activitySplits: splits, trackpoints } = linkedDataOf(legs, 62);
  const discipline = legs.map((leg) => leg.discipline).join();
  return { kind, discipline, laps: splits.length, splits, trackpoints, ...localStartOf(legs[0]!), ...total };
}

const timer = (second: number, eventType: string): Message => [
  'EVENT',
  { timestamp: at(second), event: 'timer', eventType },
];
const lap = (from: number, totalTimerTime: number, more = {}): Message => [
  'LAP',
  { startTime: at(from), totalTimerTime, ...more },
];
const session = (sport: string, more = {}): Message => ['SESSION', { sport, startTime: at(0), ...more }];
const steadyRun = (seconds: number) =>
  records(seconds, (second) => ({ distance: 3 * second, heartRate: 150, cadence: 85 }));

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
  const run = read(`<gpx><trk><type>running</type><trkseg>${points.join('')}</trkseg></trk></gpx>`);
  expect(run.watts).toBeUndefined();
  expect(run).toMatchObject({
    kind: 'gpx',
    discipline: 'run',
    meters: 300,
    seconds: 99,
    elapsedSeconds: 700,
    heartRate: 150,
    cadence: 176,
    ascent: 10,
  });
});

describe('totals and laps', () => {
  it('are those of the device, and the laps share what only the total tells', () => {
    const totals = { totalTimerTime: 200, totalDistance: 660, avgHeartRate: 143, avgCadence: 88, totalAscent: 7 };
    const file = read(
      fitFile([...steadyRun(200), lap(0, 50.5, { totalDistance: 160 }), lap(50, 149.5), session('running', totals)]),
    );
    expect(file).toMatchObject({ seconds: 200, meters: 660, heartRate: 143, cadence: 176, ascent: 7 });
    expect(file.splits).toMatchObject([
      { time: 50.5, distanceMeters: 160, totalElevationGain: 2 },
      { time: 149.5, distanceMeters: 500, totalElevationGain: 5 },
    ]);
    expect(file.trackpoints.at(-1)?.distanceMeters).toBe(660);
  });

  it.each<[string, Message[], number[]]>([
    ['one more lap for the whole', [lap(0, 100), lap(100, 200), lap(0, 300)], [100, 200]],
    ['laps that all have the same start', [lap(0, 100), lap(0, 120), lap(0, 80)], [100, 120, 80]],
    ['laps on another clock', [lap(7200, 100), lap(7300, 200)], [100, 200]],
    ['a last lap that was not closed', [lap(0, 100), lap(100, 120)], [100, 120, 80]],
    ['a lap without any time', [['LAP', { timestamp: at(3), totalDistance: 5 }]], [300]],
  ])('add up with %s', (_name, laps, times) => {
    const { splits } = read(fitFile([...steadyRun(300), ...laps, session('running', { totalTimerTime: 300 })]));
    expect(splits).toMatchObject(times.map((time) => ({ time, distanceMeters: 3 * time })));
  });

  it('have their own samples in a run whose laps start as if it had no pauses', () => {
    const lapAt = (from: number, start: number, heartRate: number) =>
      tcxLap(from, 100, 300, { start, sampleAt: () => `<HeartRateBpm><Value>${heartRate}</Value></HeartRateBpm>` });
    const { splits } = read(tcxFile('Running', [lapAt(0, 0, 130), lapAt(600, 100, 140), lapAt(700, 200, 150)]));
    expect(splits.map((split) => split.averageHeartRateBpm)).toEqual([130, 140, 150]);

    const withoutSamples = lapAt(220, 200, 150).replace(/<Track>.*<.Track>/, '');
    expect(read(tcxFile('Running', [lapAt(20, 0, 130), lapAt(120, 100, 140), withoutSamples])).splits).toHaveLength(3);
  });

  it('take a lap of a run for level where it has no samples', () => {
    const lapAt = (from: number) =>
      tcxLap(from, 100, 300, { sampleAt: (n) => `<DistanceMeters>${3 * (from + n)}</DistanceMeters>` });
    const run = read(tcxFile('Running', [lapAt(0), lapAt(100), lapAt(200).replace(/<Track>.*<.Track>/, '')]));
    expect(run).toMatchObject({ seconds: 300, meters: 900, levelMeters: expect.closeTo(900, 0) });
  });

  it('are right for a ride whose laps tell the highest cadence as the mean, and no calories for one of them', () => {
    const lapWith = (from: number, calories: number) =>
      tcxLap(from, 100, 800, {
        totals: `<Calories>${calories}</Calories><Cadence>109</Cadence><Extensions><LX><MaxBikeCadence>68</MaxBikeCadence></LX></Extensions>`,
        sampleAt: (n) => `<Cadence>${n % 2 ? 60 : 90}</Cadence>`,
      });
    const ride = read(tcxFile('Biking', [lapWith(0, 30), lapWith(100, 0)]));
    expect(ride).toMatchObject({ cadence: 75, maxCadence: 90, calories: 30 });
  });

  it('are enough for a file without samples', () => {
    const file = fitFile([session('running', { totalTimerTime: 1800, totalDistance: 5000 })]);
    expect(read(file)).toMatchObject({ seconds: 1800, meters: 5000, splits: [{ time: 1800, distanceMeters: 5000 }] });
  });
});

describe('a pause', () => {
  it('is where the timer stood still, though the samples go on', () => {
    const samples = records(100, (second) => ({ heartRate: second > 40 && second <= 50 ? 90 : 150 }));
    const file = fitFile([timer(0, 'start'), timer(40, 'stop'), timer(50, 'start'), ...samples]);
    expect(read(file)).toMatchObject({ seconds: 90, elapsedSeconds: 100, heartRate: 150 });
  });

  it.each([
    ['is a gap in which the athlete stayed', 2, 100],
    ['is no gap in which the athlete went on', 180, 160],
  ])('%s', (_name, metersInGap, seconds) => {
    const points = upTo(101).map((n) =>
      n > 50 ? { second: n + 59, north: 3 * n - 3 + metersInGap } : { second: n, north: 3 * n },
    );
    expect(read(gpxFile(points)).seconds).toBe(seconds);
  });
});

describe('the start', () => {
  const [AUSTIN, FREIBURG, AUCKLAND] = ['America/Chicago', 'Europe/Berlin', 'Pacific/Auckland'];
  const shownAhead = (hours: number) => at(60).getTime() / 1000 - FIT_EPOCH + hours * 3600;
  const closed = (localTimestamp: number) =>
    fitFile([...steadyRun(60), ['ACTIVITY', { timestamp: at(60), localTimestamp }]]);
  const track = gpxFile(upTo(9).map((second) => ({ second, north: second })));
  const virtual = gpxFile(
    upTo(9).map((second) => ({ second, north: second })),
    'VirtualRide',
  );
  const [evening, morning] = [new Date('2026-03-28T22:00Z'), new Date('2026-03-29T02:00Z')];
  const throughTheNight = fitFile([
    ['RECORD', { timestamp: evening, heartRate: 99 }],
    ['RECORD', { timestamp: morning, heartRate: 99 }],
    ['ACTIVITY', { timestamp: morning, localTimestamp: morning.getTime() / 1000 - FIT_EPOCH + 2 * 3600 }],
  ]);
  const sinceSwitchedOn = fitFile([
    ['RECORD', { timestamp: 1000, heartRate: 99 }],
    ['RECORD', { timestamp: 1060, heartRate: 99 }],
    ['ACTIVITY', { timestamp: 1060, localTimestamp: shownAhead(3) }],
  ]);

  it.each([
    ['the offset in a FIT file', closed(shownAhead(-7)), AUCKLAND, '2026-05-12', 23],
    ['the display of a watch that counts from being switched on', sinceSwitchedOn, AUCKLAND, '2026-05-13', 9],
    ['the home when the offset is nonsense', closed(0), AUCKLAND, '2026-05-13', 18],
    ['the home where there is no track', tcxFile('Running', [tcxLap(0, 60, 200)]), AUSTIN, '2026-05-13', 1],
    ['the track, however far from home', track, AUCKLAND, '2026-05-13', 8],
    ['the home of a virtual ride', virtual, AUSTIN, '2026-05-13', 1],
    ['the clock before it was changed on the way', throughTheNight, FREIBURG, '2026-03-28', 23],
    ['times that have no zone', track.replaceAll('Z<', '<'), AUSTIN, '2026-05-13', 6],
  ])('follows %s', (_name, file, home, day, hour) => {
    expect(read(file, home)).toMatchObject({ day, startMinute: hour * 60 });
  });
});

describe('a pool swim', () => {
  const length = (from: number, totalTimerTime: number, swimStroke: string, totalStrokes: number): Message => [
    'LENGTH',
    { startTime: at(from), totalTimerTime, lengthType: 'active', swimStroke, totalStrokes },
  ];

  it.each([
    ['no samples', []],
    [
      'a sample at the end of each length',
      [24, 54, 104, 134].map((second): Message => ['RECORD', { timestamp: at(second), distance: 25 }]),
    ],
  ])('is read from its lengths, with %s', (_name, samples) => {
    const swim = read(
      fitFile([
        ...samples,
        length(0, 24, 'backstroke', 12),
        length(24, 30.5, 'backstroke', 10),
        ['LENGTH', { startTime: at(54), totalTimerTime: 19.5, lengthType: 'idle' }],
        length(74, 30, 'freestyle', 10),
        length(104, 30, 'butterfly', 10),
        ...[lap(0, 54.5), lap(54, 19.5), lap(74, 60)],
        session('swimming', { poolLength: 25, totalTimerTime: 134 }),
      ]),
    );
    expect(swim).toMatchObject({ discipline: 'swim', meters: 100, seconds: 134, movingSeconds: 115, strokes: 42 });
    expect(swim.splits).toMatchObject([
      { distanceMeters: 50, length: 2, swimStroke: 'Backstroke', totalStrokes: 22, maxStrokeRate: 30 },
      { distanceMeters: 0, length: 0, swimStroke: undefined, totalStrokes: 0, avgStrokes: undefined },
      { distanceMeters: 50, swimStroke: 'Mixed' },
    ]);
  });

  it.each([
    [100, 'swim'],
    [500, 'other'],
  ])('is told in TCX by its laps: %i m in two minutes is %s', (meters, discipline) => {
    const file = read(tcxFile('Other', [tcxLap(0, 120, meters), tcxLap(120, 30, 0), tcxLap(150, 120, meters)]));
    expect(file).toMatchObject({ discipline, seconds: 270, meters: 2 * meters });
    expect(file.trackpoints[135]).toMatchObject({ distanceMeters: meters, speed: 0 });
  });
});

describe('a faulty file keeps what can be read:', () => {
  const ride = fitFile(records(100, (second) => ({ distance: 8 * second })));
  const withoutSize = Buffer.from(ride).fill(0, 4, 8).subarray(0, -2);
  const stray = (days: number): Message => ['RECORD', { timestamp: at(days * 86_400), distance: 0 }];
  const track = gpxFile(upTo(101).map((second) => ({ second, north: 8 * second })));

  it.each([
    [
      'cycles beside their total',
      fitFile(records(100, (second) => ({ distance: 8 * second, cycles: 1, totalCycles: second }))),
      100,
    ],
    ['a torn last message', ride.subarray(0, -5), 99],
    ['a header without the size', withoutSize, 100],
    [
      'samples weeks before and after',
      fitFile([stray(-20), ...records(100, (second) => ({ distance: 8 * second })), stray(20)]),
      100,
    ],
    ['a torn track', track.slice(0, track.lastIndexOf('<trkpt') + 9), 100],
  ])('%s', (_name, file, seconds) => {
    expect(read(file)).toMatchObject({ seconds, meters: expect.closeTo(8 * seconds, 0) });
  });
});

describe('noise', () => {
  const line = upTo(600).map((second) => ({ second, north: 3 * second, height: 500 + second / 6 }));
  type Spoil = (point: (typeof line)[number], index: number) => object;

  it.each<[string, Spoil]>([
    ['heights that jitter', ({ height }, index) => ({ height: height + (index % 2 ? 1.5 : -1.5) })],
    ['an altimeter that settles', ({ height }, index) => ({ height: [0, 0, 0, 200, 420][index] ?? height })],
    ['times that jump', ({ second }, index) => ({ second: index % 7 === 3 ? (second * 37) % 600 : second })],
    ['positions far off', ({ north }, index) => ({ north: index % 100 > 96 ? north + 5000 : north })],
    ['a false first position', ({ north }, index) => ({ north: index ? north : 90_000 })],
  ])('from %s is left out', (_name, spoil) => {
    const run = read(
      gpxFile(
        line.map((point, index) => ({ ...point, ...spoil(point, index) })),
        'running',
      ),
    );
    expect(run.seconds).toBe(600);
    expect(Math.abs(Number(run.meters) - 1800)).toBeLessThan(5);
    expect(Math.abs(Number(run.ascent) - 100)).toBeLessThan(5);
    expect(run.maxSpeed).toBeLessThan(4);
    expect(run.minAltitude).toBeGreaterThan(490);
  });

  it('from a foot pod is left out', () => {
    const samples = records(100, (second) =>
      second === 50
        ? { speed: 40, distance: 90_000, heartRate: 250 }
        : { speed: 3, distance: 3 * second, heartRate: 150 },
    );
    const run = read(fitFile([...samples, session('running', { maxSpeed: 40 })]));
    expect(run).toMatchObject({ maxSpeed: 3, maxHeartRate: 150, meters: 300 });
  });
});

it('finds no best pace where a runner stops on a slope, while his watch still tells a speed', () => {
  const samples = records(200, (second) => {
    const distance = 3 * Math.min(second, 120);
    return { distance, altitude: 100 + distance / 20, speed: second < 130 ? 3 : 0 };
  });
  const run = read(fitFile([...samples, session('running', { maxSpeed: 3.2 })]));
  expect(run).toMatchObject({ maxSpeed: 3, maxLevelSpeed: expect.closeTo(3.56, 1) });
});

it('takes no short spurt for a best pace', () => {
  const wayAt = (second: number) => 3 * second + 4 * Math.min(5, Math.max(0, second - 50));
  const points = upTo(100).map((second) => ({ second, north: wayAt(second) }));
  expect(read(gpxFile(points, 'running'))).toMatchObject({ maxSpeed: expect.closeTo(4, 1) });

  const samples = records(100, (second) => ({ distance: wayAt(second) }));
  const lapOfItsOwn = fitFile([...samples, lap(0, 51), lap(51, 4), lap(55, 46), session('running')]);
  expect(read(lapOfItsOwn)).toMatchObject({ maxSpeed: expect.closeTo(4, 1), maxLevelSpeed: expect.closeTo(4, 1) });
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
  expect(read(file)).toMatchObject({ discipline, meters: 11.13 });
});

it('keeps the legs of a multisport TCX file', () => {
  const point = (second: number) =>
    `<Trackpoint><Time>${at(second).toISOString()}</Time><DistanceMeters>${(second % 10) * 5}</DistanceMeters></Trackpoint>`;
  const leg = (sport: string, from: number) =>
    `<Activity Sport="${sport}"><Lap><Track>${[0, 1, 8].map((step) => point(from + step)).join('')}</Track></Lap></Activity>`;
  const legs = `<FirstSport>${leg('Biking', 0)}</FirstSport><NextSport>${leg('Running', 10)}</NextSport>`;
  const file = `<TrainingCenterDatabase><Activities><MultiSportSession>${legs}</MultiSportSession></Activities></TrainingCenterDatabase>`;
  expect(read(file)).toMatchObject({ discipline: 'bike,run', seconds: 16, meters: 80 });
});

const HALF_DAY = 43_200;
const longSwims = Array.from({ length: 10 }, (_, n) => n * HALF_DAY).flatMap((from): Message[] => [
  ['LENGTH', { startTime: at(from), totalTimerTime: 30, lengthType: 'active' }],
  ['SESSION', { sport: 'swimming', startTime: at(from), totalTimerTime: HALF_DAY, poolLength: 25 }],
]);

it.each([
  ['a flood of tags', `<gpx>${'<a/>'.repeat(3_000_000)}</gpx>`, 'too large'],
  ['a flood of laps', tcxFile('Running', Array(5001).fill(tcxLap(0, 1, 0))), 'too large'],
  ['swims of half a day each', fitFile(longSwims), 'too large'],
  ['a text', 'Dear diary', 'no FIT, TCX or GPX'],
  ['broken markup', '<gpx <<', 'no FIT, TCX or GPX'],
  ['a route without times', '<gpx><trk><trkseg><trkpt lat="1" lon="1"/></trkseg></trk></gpx>', 'no recorded activity'],
  ['the head of a FIT file', sampleFile('run').buffer.subarray(0, 20), 'damaged'],
  ['a course', fitFile([['FILE_ID', { type: 'course' }], ...steadyRun(60)]), 'no recorded activity'],
])('refuses %s', (_name, bytes, reason) => {
  expect(() => read(bytes)).toThrow(reason);
});
