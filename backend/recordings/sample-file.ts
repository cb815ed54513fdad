import type { Day } from '#core/time/days';
import type { Sport } from '../prescriptions/zones.ts';
import { writeFit } from './write-fit.ts';
import { lapRangesOf, momentOfSample, type Recording } from './recording.ts';
import { type Simulation, simulate } from './simulate.ts';

const SPORTS: Record<Sport, Pick<Simulation, 'fitness'> & { stackId: string; tcxName: string }> = {
  swim: { stackId: 'S.Technique', tcxName: 'Other', fitness: { speed: 0.96, heartRate: 159, kilograms: 62 } },
  bike: { stackId: 'B.Easy', tcxName: 'Biking', fitness: { watts: 228, heartRate: 162, kilograms: 62 } },
  run: { stackId: 'R.Easy', tcxName: 'Running', fitness: { speed: 3.73, watts: 255, heartRate: 171, kilograms: 62 } },
};

/** The UTC offset in summer, in seconds, at the home of Marta, an athlete of the seed. */
const UTC_OFFSET = 2 * 3600;

interface Wishes {
  kind?: 'fit' | 'tcx';
  day?: Day;
  hour?: number;
  minutes?: number;
}

/** Returns a valid file of an easy session for tests, in the form that browser tests pass to a file input. */
export function sampleFile(sport: Sport, { kind = 'fit', day = '2026-05-13', hour = 8, minutes = 20 }: Wishes = {}) {
  const { stackId, tcxName, fitness } = SPORTS[sport];
  const recording = simulate({
    seed: 'sample',
    start: Date.parse(day) + (hour * 3600 - UTC_OFFSET) * 1000,
    utcOffset: UTC_OFFSET,
    recipe: { stackId, level: 1, seconds: minutes * 60, speed: fitness.speed },
    fitness,
    effort: 1,
    share: 1,
    outdoors: sport === 'swim' ? undefined : { latitude: 48, longitude: 7.84, elevationMeters: 278, celsius: 14 },
  });
  const buffer = kind === 'fit' ? writeFit(recording) : Buffer.from(tcxOf(recording, tcxName));
  return { name: `${sport}.${kind}`, mimeType: 'application/octet-stream', buffer };
}

function tcxOf(recording: Recording, sport: string): string {
  const time = (index: number) => momentOfSample(recording, index).toISOString();
  const tag = (name: string, content?: string | number) =>
    content || content === 0 ? `<${name}>${content}</${name}>` : '';
  const point = (index: number) =>
    tag(
      'Trackpoint',
      [
        tag('Time', time(index)),
        tag(
          'Position',
          tag('LatitudeDegrees', recording.latitude?.[index]) + tag('LongitudeDegrees', recording.longitude?.[index]),
        ),
        tag('AltitudeMeters', recording.altitude?.[index]),
        tag('DistanceMeters', recording.meters?.[index]),
        tag('HeartRateBpm', tag('Value', recording.heartRate?.[index])),
        tag('Extensions', tag('TPX', tag('Watts', recording.watts?.[index]))),
      ].join(''),
    );
  const laps = lapRangesOf(recording).map(([from, to]) => {
    const points = Array.from({ length: to - from }, (_, offset) => point(from + offset));
    return `<Lap StartTime="${time(Math.max(0, from - 1))}">${tag('Track', points.join('\n'))}</Lap>`;
  });
  const activity = `<Activity Sport="${sport}">${tag('Id', time(0))}${laps.join('\n')}</Activity>`;
  return `<?xml version="1.0" encoding="UTF-8"?>\n${tag('TrainingCenterDatabase', tag('Activities', activity))}`;
}
