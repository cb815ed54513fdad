import { expect, it } from 'vitest';
import { accountOf, athleteOf } from '../account/members.ts';
import { DANIEL } from '../account/people.ts';
import { startBackend } from '../testing.ts';

it.each([
  [{ referralId: 80, referringSourceId: '7', coachId: DANIEL.id }, [80, 7, DANIEL.id]],
  [{ referralId: null, referringSourceId: 1e30, coachId: -1 }, [undefined, undefined, undefined]],
  [{ coachOnBoardRelativeUrl: 'Daniel-Okafor. ' }, [undefined, undefined, DANIEL.id]],
  [{ coachOnBoardRelativeUrl: 'daniel.' }, [undefined, undefined, undefined]],
  [{ coachOnBoardRelativeUrl: '.' }, [undefined, undefined, undefined]],
])('keeps of the sign-up link %o the ids %o', async (link, kept) => {
  const { server, context } = await startBackend();
  const payload = { body: { email: 'kim@example.com', password: 'Chosen-123', ...link } };
  const answer = await server.inject({ method: 'POST', url: '/athletesvcs/onboard/user/register', payload });
  const id: number = answer.json().body.response.newlyGeneratedId;
  const { referralId, referringSourceId } = accountOf(context.store, id);
  expect([referralId, referringSourceId, athleteOf(context.store, id).coachId]).toEqual(kept);
});
