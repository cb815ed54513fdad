import { expect, it } from 'vitest';
import type { AthleteProfile } from '#core/profile/profile.records';
import { HELEN } from '../account/further-people.ts';
import { DANIEL, MARTA, NORA, TOM } from '../account/people.ts';
import { DEFAULT_DEMO_PASSWORD } from '../server.ts';
import { startBackend } from '../testing.ts';
import { plainLinesOf } from './plain-lines.ts';
import { sessionOf, sessions } from './sessions.ts';
import { startSchedule, TODAY } from './testing.ts';

async function feedPathOf({ payloadOf }: ReturnType<Awaited<ReturnType<typeof startBackend>>['as']>) {
  const { athleteProfile } = await payloadOf<{ athleteProfile: AthleteProfile }>(
    'GET',
    '/athletesvcs/athlete/user/profile',
  );
  return new URL(`https://${athleteProfile.icalURL}`).pathname;
}

async function start() {
  const { server, context, marta } = await startSchedule();
  const path = await feedPathOf(marta);
  const read = async () => (await server.inject(path)).body;
  const eventOf = async (sessionId: unknown) =>
    (await read())
      .replaceAll('\r\n ', '')
      .split('BEGIN:VEVENT')
      .find((event) => event.includes(`-${sessionId}\r\n`));
  return { server, context, marta, path, read, eventOf };
}

it('serves sessions and races without a sign-in, and an event follows its session', async () => {
  const { marta, read, eventOf } = await start();
  const { sessionId, date, plannedTotal } = await marta.session(TODAY, 'Core Strength');
  expect(await eventOf(sessionId)).toContain(`DURATION:PT${Number(plannedTotal) / 60}M\r\nSUMMARY:Core Strength`);
  expect(await eventOf(sessionId)).toContain('45 s Side Plank on each side\\, 12');

  await marta.act('move', { moveType: 'session', fromSessionId: sessionId, fromDate: date, toDate: '5/18/2026' });
  expect(await eventOf(sessionId)).toMatch(/DTSTART:20260518T20\d{4}\r\n/);

  const feed = await read();
  const days = feed.match(/(?<=DTSTART:)\d{8}/g)!;
  expect([days[0], days.at(-1)]).toEqual(['20260415', '20260805']);
  expect(feed).toContain('SUMMARY:Freiburg Lakeside Half');
  expect(feed).toContain('\r\nX-WR-TIMEZONE:Europe/Berlin\r\nBEGIN:VEVENT\r\n');
});

it('escapes and folds what members wrote, and shows formatted texts as plain lines', async () => {
  const { context, marta, read, eventOf } = await start();
  const { sessionId } = await marta.session(TODAY, 'Core Strength');
  const title = `${'🚲ü'.repeat(30)};a\\b\r\nEND:VEVENT`;
  const map = '<a href="https://example.com/map" target="_blank">map</a>';
  const texts = {
    warmUp:
      '<p class="ql-align-center">Jog &amp; <em>skip</em><br>HR &lt;120 &#8211; easy</p><p></p><p>[SIDE_KICK]</p>',
    mainSet: `<h2>Hills</h2><ul><li>x<y>z</li><li>see the ${map}</li></ul>`,
    coolDown: 'HR <110\nor walk',
  };
  context.store.put(sessions, { ...sessionOf(context.store, MARTA.id, Number(sessionId)), title, texts });
  expect(await eventOf(sessionId)).toContain(
    String.raw`DESCRIPTION:Warm-up\nJog & skip\nHR <120 – easy\n\nSide Kick\n\n` +
      String.raw`Main set\nHills\n- x<y>z\n- see the map (https://example.com/map)\n\nCool-down\nHR <110\nor walk`,
  );

  expect(await eventOf(sessionId)).toContain(`SUMMARY:${'🚲ü'.repeat(30)}\\;a\\\\b\\nEND:VEVENT\r\n`);
  expect(Math.max(...(await read()).split('\r\n').map((line) => Buffer.byteLength(line)))).toBe(75);
});

it('cuts what is too long for a calendar', async () => {
  const { context, marta, eventOf } = await start();
  const { sessionId } = await marta.session(TODAY, 'Core Strength');
  const texts = { warmUp: '🚲'.repeat(2500), mainSet: '🚲'.repeat(2500), coolDown: '' };
  context.store.put(sessions, { ...sessionOf(context.store, MARTA.id, Number(sessionId)), texts });
  expect(await eventOf(sessionId)).toMatch(/DESCRIPTION:Warm-up\\n(🚲){2500}\\n\\nMain set\\n(🚲){481} …\r\n/u);
});

it('shows the numbers of a list, and a list inside another one', () => {
  const inner = '<ul><li>10 s easy</li><li>20 s hard</li></ul>';
  const text = `<ol><li>Jog</li><li>Hills${inner}</li><li>Repeat 2</li></ol><p>Then</p><ol><li>Walk</li></ol>`;
  expect(plainLinesOf(text)).toBe('1. Jog\n2. Hills\n  - 10 s easy\n  - 20 s hard\n3. Repeat 2\nThen\n1. Walk');
});

it('is soon done with a tag that never ends', () => {
  const text = `<a ${'href="" '.repeat(50_000)}`;
  expect(plainLinesOf(text)).toBe(text.trim());
});

it('knows no calendar under a wrong key, or under another athlete’s', async () => {
  const { server, path } = await start();
  for (const wrong of [path.replace('/training', '0/training'), path.replace(`/${MARTA.id}/`, `/${TOM.id}/`)]) {
    expect((await server.inject(wrong)).statusCode).toBe(404);
  }
});

it('gives the calendar another key with another coach, not with another password', async () => {
  const { server, as } = await startBackend();
  const nora = as(NORA.id);
  const chooseCoach = (referringCoachId: number) =>
    nora.payloadOf('POST', '/athletesvcs/onboard/user/save-referring-coach', { referringCoachId });
  const passwords = { oldPassword: DEFAULT_DEMO_PASSWORD, newPassword: 'Other-123', newPasswordRepeat: 'Other-123' };
  await chooseCoach(HELEN.id);

  const path = await feedPathOf(nora);
  await nora.payloadOf('POST', `/athletesvcs/member/${NORA.id}/change-password`, passwords);
  expect((await server.inject(path)).statusCode).toBe(200);
  await chooseCoach(DANIEL.id);
  expect((await server.inject(path)).statusCode).toBe(404);
});
