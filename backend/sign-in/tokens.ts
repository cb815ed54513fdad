import { createHash, randomBytes } from 'node:crypto';
import { athletes, coaches, coachesAthlete, isAdministrator } from '../account/members.ts';
import { refuse } from '../kit/answers.ts';
import type { Caller, Gate } from '../kit/caller.ts';
import type { Context } from '../kit/context.ts';
import type { Call } from '../kit/router.ts';
import type { Store, Table } from '../kit/store.ts';

interface Token {
  digest: string;
  caller: Caller;
  expires: number;
}

const LIFETIME_DAYS = { inPerson: 90, actingCoach: 1 };
const tokens: Table<Token> = { name: 'tokens', id: (token) => token.digest };

/** Returns the digest under which a secret is stored, so that nobody can sign in with a copy of the store. */
export const digestOf = (secret: string): string => createHash('sha256').update(secret).digest('hex');

export function issueToken({ store, now }: Context, memberId: number, actingCoachId?: number): string {
  const token = randomBytes(32).toString('base64url');
  const caller: Caller = { id: memberId, kind: store.get(coaches, memberId) ? 'coach' : 'athlete', actingCoachId };
  const days = actingCoachId === undefined ? LIFETIME_DAYS.inPerson : LIFETIME_DAYS.actingCoach;
  store.put(tokens, { digest: digestOf(token), caller, expires: now().getTime() + days * 24 * 3_600_000 });
  return token;
}

/**
 * Returns the token for an answer that includes one. An acting coach gets the current token again, so that it still
 * expires after a day.
 */
export function renewToken(context: Context, { caller, token }: Call): string {
  return caller.actingCoachId === undefined ? issueToken(context, caller.id) : token;
}

export function callerOf({ store, now }: Context, token: string): Caller {
  const known = store.get(tokens, digestOf(token));
  if (!known || known.expires < now().getTime()) refuse('Your session has expired.', 500, '18002');
  return known.caller;
}

/** Revokes all tokens of a member except `spared`, including those with which a coach acts as an athlete. */
export function revokeTokens(store: Store, memberId: number, spared = ''): void {
  for (const { digest, caller } of store.all(tokens)) {
    const isTheirs = [caller.id, caller.actingCoachId].includes(memberId);
    if (isTheirs && digest !== digestOf(spared)) store.remove(tokens, digest);
  }
}

/** Signs out every coach who acts as this athlete. */
export function revokeActingTokens(store: Store, athleteId: number): void {
  for (const { digest, caller } of store.all(tokens)) {
    if (caller.id === athleteId && caller.actingCoachId !== undefined) store.remove(tokens, digest);
  }
}

export function gateOf(context: Context): Gate {
  return {
    callerOf: (token) => callerOf(context, token),
    coachesAthlete: (coachId, athleteId) => coachesAthlete(context.store, coachId, athleteId),
    coachIdOf: (athleteId) => context.store.get(athletes, athleteId)?.coachId,
    isAdministrator: (memberId) => isAdministrator(context.store, memberId),
  };
}
