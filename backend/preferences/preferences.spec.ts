import { describe, expect, it } from 'vitest';
import type { MemberPreferences } from '#core/profile/profile.records';
import { athleteProfileOf, updateProfile } from '../account/members.ts';
import { MARTA, TOM } from '../account/people.ts';
import { startBackend } from '../testing.ts';
import { deletionRequests } from './preferences.area.ts';

const PREFERENCES = `/athletesvcs/athlete/member-preferences/${MARTA.id}`;
const SCORES = '/athletesvcs/athlete/tavrin-score-preferences';

describe('preferences', () => {
  it('changes the fields that were sent, and nothing when one is wrong', async () => {
    const marta = (await startBackend()).as();
    const before = await marta.payloadOf<MemberPreferences>('GET', PREFERENCES);

    await marta.payloadOf('POST', PREFERENCES, { sessionView: 'SESSION', indoorElevation: 0 });
    const refused = await marta.send('POST', PREFERENCES, { runIntensityMetric: 'Power', indoorHumidity: 101 });

    expect(refused.statusCode).toBe(400);
    expect(await marta.payloadOf('GET', PREFERENCES)).toEqual({
      ...before,
      sessionView: 'SESSION',
      indoorElevation: 0,
    });
  });

  it("converts the profile's lengths and weights with the measurement system", async () => {
    const { as, context } = await startBackend();
    const bikes = [13.5, 8, undefined].map((bikeWeight, bikeId) => ({ bikeName: 'Bike', bikeId, bikeWeight }));
    updateProfile(context.store, MARTA.id, { armSpan: 175, bikes });
    const profileIn = async (measurementSystem: string) => {
      await as().payloadOf('POST', PREFERENCES, { measurementSystem });
      return athleteProfileOf(context.store, MARTA.id);
    };

    const standard = await profileIn('standard');
    expect(standard).toMatchObject({ height: 67, armSpan: 69, weight: 136.7, typicalRaceWeigth: 134.5 });
    expect(standard.bikes?.map(({ bikeWeight }) => bikeWeight)).toEqual([29.8, 17.6, undefined]);

    updateProfile(context.store, MARTA.id, { bikes: [13, 30].map((bikeWeight) => ({ bikeName: 'Bike', bikeWeight })) });
    expect(await profileIn('metric')).toMatchObject({
      height: 171,
      armSpan: 175,
      weight: 62,
      bikes: [{ bikeWeight: 6 }, { bikeWeight: 13.5 }],
    });
  });

  it('keeps the new units when a profile is saved that was read before, and converts what it brings', async () => {
    const { as, context } = await startBackend();
    const profile = () => athleteProfileOf(context.store, MARTA.id);
    const readBefore = profile();
    await as().payloadOf('POST', PREFERENCES, { measurementSystem: 'standard', prefDateFormat: 'MM/DD/YYYY' });
    const stored = profile();
    const save = (changes: object) =>
      as().payloadOf('POST', '/athletesvcs/athlete/user/saveprofile', { body: { ...readBefore, ...changes } });

    await save({ dayOff: 'fri', typicalRaceWeigth: '' });
    expect(profile()).toEqual({ ...stored, dayOff: 'fri', typicalRaceWeigth: undefined });
    await save({ weight: 60 });
    expect(profile()).toMatchObject({ measurementSystem: 'standard', weight: 132.3, height: stored.height });
    expect(profile().bikes).toEqual(stored.bikes);
  });

  it('keeps minimum scores from 60 to 90 per discipline', async () => {
    const marta = (await startBackend()).as();

    await marta.payloadOf('POST', SCORES, { SWIM: 60, RUN: '80.5' });

    expect((await marta.send('POST', SCORES, { SWIM: 70, BIKE: 91 })).statusCode).toBe(400);
    expect((await marta.send('GET', SCORES)).json()).toEqual([
      { segmentTypeEnum: 'SWIM', minimumTavrinScore: 60 },
      { segmentTypeEnum: 'BIKE', minimumTavrinScore: 75 },
      { segmentTypeEnum: 'RUN', minimumTavrinScore: 80.5 },
    ]);
  });

  it("takes a request to delete one's own account only", async () => {
    const { as, context } = await startBackend();
    const ask = (id: number) => as().send('POST', `/korvidSvcs/admin/member/requestAccountDeletion/${id}`);

    expect((await ask(TOM.id)).statusCode).toBe(403);
    expect((await ask(MARTA.id)).json().body.response).toBe('success');
    expect(context.store.all(deletionRequests).map(({ memberId }) => memberId)).toEqual([MARTA.id]);
  });
});
