import { createHash, randomBytes } from 'node:crypto';
import type { UserType } from '../../src/app/core/profile/profile.records.ts';
import { coaches } from '../account/members.ts';
import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/area.ts';
import type { Store, Table } from '../kit/store.ts';

export interface Caller {
  id: number;
  kind: UserType;
  /** Set when the token was given to a coach to act as this athlete. */
  actingCoachId?: number;
}

interface Token {
  digest: string;
  caller: Caller;
  expires: number;
}

const LIFETIME_MS = 90 * 24 * 3600 * 1000;
const tokens: Table<Token> = { name: 'tokens', id: (token) => token.digest };

/** Only digests are kept, so a copy of the store signs nobody in. */
export const digestOf = (secret: string): string => createHash('sha256').update(secret).digest('hex');

export function issueToken({ store, now }: Context, memberId: number, actingCoachId?: number): string {
  const token = randomBytes(32).toString('base64url');
  const caller: Caller = { id: memberId, kind: store.get(coaches, memberId) ? 'coach' : 'athlete', actingCoachId };
  store.put(tokens, { digest: digestOf(token), caller, expires: now().getTime() + LIFETIME_MS });
  return token;
}

export function callerOf({ store, now }: Context, token: string): Caller {
  const known = store.get(tokens, digestOf(token));
  if (!known || known.expires < now().getTime()) refuse('Your session has expired.', 500, '18002');
  return known.caller;
}

/** Signs the member out everywhere, a coach also as the athletes, but for the token that is spared. */
export function revokeTokens(store: Store, memberId: number, spared = ''): void {
  for (const { digest, caller } of store.all(tokens)) {
    const isTheirs = [caller.id, caller.actingCoachId].includes(memberId);
    if (isTheirs && digest !== digestOf(spared)) store.remove(tokens, digest);
  }
}
