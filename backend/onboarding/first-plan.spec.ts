import { expect, it } from 'vitest';
import { addDays } from '#core/time/days';
import type { TrainingDay } from '#schedule/schedule.records';
import { athleteOf } from '../account/members.ts';
import { NORA } from '../account/people.ts';
import { assessments } from '../assessments/entries.ts';
import { plainCircumstances, recordAssessment, removeAssessment } from '../assessments/record.ts';
import type { Result } from '../assessments/thresholds.ts';
import { sum } from '../kit/sum.ts';
import { keepUpload } from '../recordings/file-contents.ts';
import { simulate } from '../recordings/simulate.ts';
import { linkFiles } from '../schedule/linking.ts';
import { listedRaces } from '../schedule/season/listed-races.ts';
import { sessionsBetween } from '../schedule/sessions.ts';
import { startBackend } from '../testing.ts';

const BODY = { gender: 'f', birthDate: '07/04/1990', preferredMeasurementSystem: 'standard', height: 67, weight: 140 };
const AUSTIN = { city: 'Austin', state: 'TX', country: 'US' };
const OSLO = { city: 'Oslo', country: 'NO' };

const thresholdZone = (targets: object): unknown => expect.objectContaining({ zoneType: 'z4', ...targets });

async function onboardNora(town: object) {
  const { as, context } = await startBackend();
  const nora = as(NORA.id);
  const post = (path: string, body = {}) => nora.payloadOf('POST', `/athletesvcs/onboard/user/${path}`, { body });
  await post('save-basic-info', { firstName: 'Nora', lastName: 'Haugen', ...town });
  await post('save-physical-attributes', BODY);
  await post('saveswim', { swimDistance: '100 yards', thresholdValue: '2:05' });
  await post('savebike', { bikeDistance: 'manual', thresholdValue: 150 });
  await post('saverun', { runDistance: '1 mile', thresholdValue: '10:00' });
  await post(`complete-registration/${NORA.id}`);

  const planned = (from: string, to: string) => sessionsBetween(context.store, NORA.id, from, to);
  async function firstOf(sport: string) {
    const { day } = planned('2026-05-13', '2026-05-17').find(({ type }) => type === sport)!;
    const { sessions } = await nora.payloadOf<TrainingDay>(
      'GET',
      `/athletesvcs/athlete/schedule/dayDetails?date=${day}`,
    );
    return sessions.find(({ sessionType }) => sessionType === sport)!;
  }
  return { context, nora, planned, firstOf };
}

it('makes the answers the targets of the threshold zone', async () => {
  const { firstOf } = await onboardNora(OSLO);
  expect((await firstOf('swim')).zones).toContainEqual(thresholdZone({ yardsThenPace: '00:02:05' }));
  expect((await firstOf('bike')).zones).toContainEqual(thresholdZone({ thenPower: '150' }));
  expect((await firstOf('run')).zones).toContainEqual(thresholdZone({ paceThen: '00:10:00' }));
});

it('invents no heart rate, and judges a ride by its time where only the heart was recorded', async () => {
  const { context, planned, firstOf } = await onboardNora(OSLO);
  const { store } = context;
  for (const sport of ['bike', 'run']) expect((await firstOf(sport)).zones).toContainEqual(thresholdZone({ hr: '' }));

  const ride = planned('2026-05-13', '2026-05-17').find(({ type }) => type === 'bike')!;
  function scoreFor(share: number) {
    const fitness = { watts: 150, heartRate: 150, kilograms: 63 };
    const manner = { effort: 1.2, share, heartRateOnly: true };
    const leg = simulate({ seed: 'ride', start: 0, utcOffset: 0, recipe: ride.recipe!, fitness, ...manner });
    const file = keepUpload(store, NORA.id, { kind: 'fit', legs: [leg], zipped: new Uint8Array() });
    return linkFiles(store, ride, [file]).completion!.score;
  }
  expect(scoreFor(0.5)).toBeLessThan(60);
  expect(scoreFor(1)).toBe(100);

  const circumstances = plainCircumstances(athleteOf(store, NORA.id), '2026-05-13', 600);
  const result: Result = { sport: 'bike', test: 'MANUAL', watts: 150 };
  const mistyped = recordAssessment(context, { ...circumstances, result, heartRate: 105 });
  recordAssessment(context, { ...mistyped, heartRate: 150 });
  const { achievement, zones, actualTotal } = await firstOf('bike');
  expect(achievement).toBe(100);
  expect(zones).toContainEqual(thresholdZone({ hr: '143 - 152' }));
  const actual = zones!.map(({ actualHr }) => actualHr!);
  expect(sum(actual)).toBeCloseTo(Number(actualTotal), -1);
  expect(actual).not.toEqual(zones!.map((zone) => Number(zone.actual)));
  // With the mistyped heart rate, most of the ride would be in the last zone.
  expect(actual[5]).toBeLessThan(sum(actual) / 2);

  removeAssessment(context, mistyped);
  expect((await firstOf('bike')).zones).toContainEqual(thresholdZone({ hr: '' }));
});

it('works the answers out anew for a weight that is soon corrected, and not for one that has changed since', async () => {
  const { context, nora } = await onboardNora(OSLO);
  async function resultsAt(weight: number) {
    await nora.payloadOf('POST', '/athletesvcs/athlete/user/saveprofile', { weight });
    const { thresholds, profile } = athleteOf(context.store, NORA.id);
    return [thresholds!.runWatts, profile.equalizedBikeQor];
  }
  const asEntered = await resultsAt(140);
  const [watts, score] = await resultsAt(308);
  expect([watts! / asEntered[0]!, score! < asEntered[1]!]).toEqual([expect.closeTo(2.2, 1), true]);
  expect(await resultsAt(140)).toEqual(asEntered);

  for (const entry of context.store.ownedBy(assessments, NORA.id))
    context.store.put(assessments, { ...entry, day: addDays(entry.day, -60) });
  expect(await resultsAt(130)).toEqual(asEntered);
});

it('lays its first week anew from tomorrow when other days are chosen', async () => {
  const { nora, planned } = await onboardNora(OSLO);
  const daysWithTraining = () => [...new Set(planned('2026-05-13', '2026-05-17').map(({ day }) => day))];
  expect(daysWithTraining()).toContain('2026-05-15');
  const today = planned('2026-05-13', '2026-05-13');
  await nora.payloadOf('POST', '/athletesvcs/athlete/user/saveprofile', {
    body: { dayOff: 'fri', bikeLongSessionDay: 'sat', runLongSessionDay: 'sun' },
  });
  expect(planned('2026-05-13', '2026-05-13')).toEqual(today);
  expect(daysWithTraining()).toEqual(['2026-05-13', '2026-05-14', '2026-05-16', '2026-05-17']);
});

it('gives outdoor sessions the weather of the town, and eases the targets in its heat', async () => {
  const cool = await (await onboardNora(OSLO)).firstOf('bike');
  const hot = await (await onboardNora(AUSTIN)).firstOf('bike');
  expect(cool.weatherData).toMatchObject({ tempC: 9, elevationMeters: 23 });
  expect(hot.weatherData).toMatchObject({ tempC: 27, elevationMeters: 149 });
  expect(hot.zones).toContainEqual(thresholdZone({ thenPower: '147' }));
});

it('tapers the first plan for an added race', async () => {
  const { nora, planned } = await onboardNora(OSLO);
  const { id, day } = listedRaces('2026-05-13').find((race) => race.distance.id === 2 && race.day > '2026-08-01')!;
  const secondsBeforeRace = () =>
    planned(addDays(day, -6), addDays(day, -1)).reduce((sum, { plannedSeconds }) => sum + plannedSeconds, 0);
  const usual = secondsBeforeRace();

  const race = { instanceId: id, scheduleType: 'SCHEDULED', racePriority: 'A' };
  await nora.payloadOf('POST', `/vantrix/race-plan/add/${NORA.id}`, race);
  expect(planned(day, day)).toMatchObject([{ type: 'race' }]);
  expect(secondsBeforeRace()).toBeGreaterThan(0);
  expect(secondsBeforeRace()).toBeLessThan(usual / 2);
});
