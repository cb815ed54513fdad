import { createGraph } from './graph.component';
import { SampleFitMessageDump } from './sample-fit-message-dump';
import { SampleSwimWorkout } from './sample-swim-workout';

const [workout] = SampleSwimWorkout;
const lap = workout!.laps[0]!;
const points = lap.tracks[0]!.trackPoints;

it("the sample swim's points bear out its totals", () => {
  const speeds = points.map(({ doubleValueOfSpeed }) => doubleValueOfSpeed);
  expect([points.length, points.filter(({ cadence }) => cadence === '0').length]).toEqual([104, 18]);
  expect([Math.min(...speeds), Math.max(...speeds)]).toEqual([0.331, 1.153]);
  expect(lap.lapStartTime.timestamp).toBe(905167652);
  expect(points[0]).toMatchObject({ dateTime: '2018-09-06T11:28:07.000Z', distanceMeters: '25.0', movingTime: 0 });
  expect(points.at(-1)).toMatchObject({
    dateTime: new Date(lap.lapEndTime.date).toISOString(),
    distanceMeters: workout!.distance,
    movingTime: 2511,
    cadence: '0',
  });
});

it('the dump has a record for each point', () => {
  const records = SampleFitMessageDump.data_records.flatMap(({ record }) =>
    record ? [Object.fromEntries(record)] : [],
  );
  expect(records).toEqual(
    points.map((point) => ({
      timestamp: (Date.parse(point.dateTime) - Date.UTC(1989, 11, 31)) / 1000,
      distance: point.doubleValueOfDistanceMeters * 100,
      speed: point.integerValueOfCadence ? Math.round(point.doubleValueOfSpeed * 1000) : 65535,
      cadence: point.integerValueOfCadence || 255,
    })),
  );
});

it('a lap without points has an average but no series', () => {
  const { single, multi } = createGraph([{ ...workout!, laps: [{ ...lap, tracks: [] }, lap] }]);
  expect(single.map(({ name }) => name)).toEqual(['Lap 1', 'Lap 2']);
  expect(multi.map(({ name, series }) => [name, series[0]!.value])).toEqual([['Lap 2', 0.714]]);
});
