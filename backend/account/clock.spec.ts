import { expect, it } from 'vitest';
import type { MemberNotification } from '#gamification/notification.records';
import { perDiscipline } from '#preferences/weekly-volume';
import type { WeekWorkload } from '#schedule/schedule.records';
import { sessionsBetween } from '../schedule/sessions.ts';
import { startSchedule } from '../schedule/testing.ts';
import { athleteOf, athletes } from './members.ts';
import { MARTA } from './people.ts';

const PLACES = {
  Honolulu: { latitude: 21.3, longitude: -157.86 },
  Boulder: { latitude: 40.02, longitude: -105.27 },
  Sydney: { latitude: -33.87, longitude: 151.21 },
};

/** Starts a back end in which Marta lives in `city`, and whose clock shows `moment`. */
async function martaIn(city: keyof typeof PLACES, moment: string) {
  const { marta, context } = await startSchedule();
  const athlete = athleteOf(context.store, MARTA.id);
  context.store.put(athletes, { ...athlete, home: { ...athlete.home!, ...PLACES[city] } });
  context.now = () => new Date(moment);
  const titlesOf = (from: string, to: string) =>
    sessionsBetween(context.store, MARTA.id, from, to).map(({ day, title, plannedSeconds }) => [
      day,
      title,
      plannedSeconds,
    ]);
  return { ...marta, context, titlesOf };
}

it('begins new days with the coming week until Sunday has ended at home', async () => {
  const marta = await martaIn('Boulder', '2026-05-18T01:00Z');
  const body = { runLongSessionDay: 'wed', dayOff: 'sun' };
  await marta.payloadOf('POST', '/athletesvcs/athlete/user/saveprofile', { body });
  expect(marta.titlesOf('2026-05-20', '2026-05-20').map(([, title]) => title)).toContain('Long Run');
});

it('leaves the day alone that has begun at home', async () => {
  const marta = await martaIn('Sydney', '2026-05-13T22:00Z');
  const [today, later] = [marta.titlesOf('2026-05-14', '2026-05-14'), marta.titlesOf('2026-05-15', '2026-05-24')];
  const volume = perDiscipline(() => ({ preference: 'high' }));
  expect((await marta.send('POST', '/athletesvcs/member-volume-preference', volume)).statusCode).toBe(200);
  expect(marta.titlesOf('2026-05-14', '2026-05-14')).toEqual(today);
  expect(marta.titlesOf('2026-05-15', '2026-05-24')).not.toEqual(later);
});

it('counts no session as missed before its day has ended at home', async () => {
  const scoreIn = async (city: keyof typeof PLACES) => {
    const marta = await martaIn(city, '2026-05-14T03:00Z');
    const body = { weekStartDate: '05/11/2026' };
    return (await marta.act<{ weeks: WeekWorkload[] }>('weekworkload', body)).weeks[0]!.achievements;
  };
  expect(await scoreIn('Honolulu')).toBeGreaterThan(85);
  expect(await scoreIn('Sydney')).toBeLessThan(60);
});

it('has news for Monday once it is Monday at home', async () => {
  const marta = await martaIn('Boulder', '2026-05-18T01:00Z');
  const videos = async () => {
    const all = await marta.payloadOf<MemberNotification[]>('GET', '/athletesvcs/athlete/member-notifications');
    return all.filter(({ notificationType }) => notificationType === 'MONDAY_MOTIVATIONAL_VIDEO').length;
  };
  expect(await videos()).toBe(0);
  marta.context.now = () => new Date('2026-05-18T07:00Z');
  expect(await videos()).toBe(1);
});
