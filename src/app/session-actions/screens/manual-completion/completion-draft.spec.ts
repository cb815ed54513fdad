import type { ScheduledSession } from '#schedule/schedule.records';
import { aSession } from '#schedule/testing';
import { toggleInterference } from './completion-codes';
import { type CompletionDraft, completionUpdate, draftOf } from './completion-draft';

const WEATHER = { overrideTemp: 20, overrideHumidity: 55, overrideElevation: 300 };
const BIKES = [
  { bikeId: 7, bikeName: 'Old' },
  { bikeId: 8, bikeName: 'New', bikeActive: true },
];
const BY_HAND = { actualTotal: '3600', wuCompletion: 1, msCompletion: 4 };

function updateFor(stored: Partial<ScheduledSession>, edits: Partial<CompletionDraft> = {}) {
  const session = aSession({ sessionTime: '06:05PM', plannedTotal: '5400', ...stored });
  return completionUpdate(session, { ...draftOf(session, BIKES, WEATHER), ...edits }, [1], {
    bikes: BIKES,
    measurementSystem: 'metric',
  });
}

describe('the update of a completion', () => {
  it('starts from the plan and the active bike, and sends the weather in standard units', () => {
    expect(updateFor({ location: undefined }, { wuCompletion: '2', msCompletion: '3' })).toEqual({
      sessionTime: '06:05PM',
      actualTotal: 5400,
      interference: [1],
      location: 'HOME',
      wuCompletion: '2',
      msCompletion: '3',
      indoor: 'false',
      bikeId: 8,
      weatherData: { tempF: 68, humidity: 55, elevationFt: 984 },
    });
  });

  it.each<Partial<ScheduledSession>>([
    { location: 'Austin, TX' },
    { location: 'CURRENT' },
    { actualTotal: 25 * 3600 + 61 },
    { sessionTime: '12:10AM' },
    { bikeId: 7 },
    { indoor: 'true' },
    { wuCompletion: 3, msCompletion: 14 },
  ])('keeps %j when it was not touched', (stored) => {
    expect(updateFor({ ...BY_HAND, ...stored })).toMatchObject(stored);
  });

  it('leaves time, codes and weather of a session from a file to that file', () => {
    const update = updateFor({ actualTotal: '2712' }, { duration: '00:10:00', start: new Date() });
    expect(update).toMatchObject({ sessionTime: '06:05PM', actualTotal: 2712, weatherData: null });
    expect(update).not.toHaveProperty('wuCompletion');
  });

  it('completes nothing with what a file had said, when that was unlinked meanwhile', () => {
    const update = updateFor({ sessionTime: '05:30PM' }, { kind: 'byFile', duration: '00:45:12' });
    expect(update).toMatchObject({ sessionTime: '05:30PM', actualTotal: 0, weatherData: null });
  });

  it('makes up neither weather nor interference nor a bike', () => {
    const session = aSession(BY_HAND);
    const update = completionUpdate(session, draftOf(session, [], {}), undefined, {});
    expect(update.weatherData).toBeNull();
    expect(update).not.toHaveProperty('interference');
    expect(update).not.toHaveProperty('bikeId');
  });
});

it.each([
  [[1, 7], 0, [0]],
  [[0], 0, [0]],
  [[0], 1, [1]],
  [[1], 1, []],
  [[7], 2, [7, 2]],
])('interference %j with %i pressed becomes %j', (codes, pressed, expected) => {
  expect(toggleInterference(codes, pressed)).toEqual(expected);
});
