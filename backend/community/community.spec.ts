import { expect, it } from 'vitest';
import { MARTA, TOM } from '../account/people.ts';
import { startBackend } from '../testing.ts';

const PATH = '/athletesvcs/social/circle';

it('invites a member once, again on request, and never in another’s name', async () => {
  const { as, mails } = await startBackend();
  const invite = (occasion: string, resend: boolean, memberId = MARTA.id) =>
    as(MARTA.id).send('POST', `${PATH}/invite/${occasion}`, { memberId, resend });

  await invite('onboard', false);
  await invite('onboard', false);
  expect(mails).toHaveLength(1);
  await invite('single', true);
  expect((await invite('single', true, TOM.id)).statusCode).toBe(403);
  expect(mails.map(({ to }) => to)).toEqual([MARTA.email, MARTA.email]);
  expect(await as(TOM.id).payloadOf('GET', `${PATH}/invitation-status/${TOM.id}`)).toEqual({ invited: false });
});

it('sends no invitations without end', async () => {
  const { as, mails } = await startBackend();
  for (let count = 0; count < 7; count++) await as().send('POST', `${PATH}/invite/single`, { resend: true });
  expect(mails).toHaveLength(5);
});
