import type { FastifyRequest } from 'fastify';
import { type Account, accountByEmail, plainAddress } from '../account/members.ts';
import { passwordMatches } from '../account/passwords.ts';
import type { Limit } from '../kit/limit.ts';
import type { Router } from '../kit/router.ts';
import type { Store } from '../kit/store.ts';
import { PASSWORD_TRIES } from './allowances.ts';

export interface CheckedPassword {
  email: string;
  matchedHash?: string;
}

/** All routes that check an address and a password share one limit, so that none of them allows further attempts. */
const limits = new WeakMap<Router, Limit>();

/** Returns a function that checks a password. Call it in a handler's `prepare`. */
export function passwordCheckOf(router: Router, store: Store) {
  const tries = limits.get(router) ?? router.limit(PASSWORD_TRIES);
  limits.set(router, tries);

  return async (request: FastifyRequest, typedEmail: string, password: string): Promise<CheckedPassword> => {
    const email = plainAddress(typedEmail);
    const hash = accountByEmail(store, email)?.passwordHash;
    // The subject contains the hash, so that a locked-out member can sign in right after choosing a new password.
    await tries.count(request, `${email} ${hash}`);
    if (!(await passwordMatches(password, hash))) return { email };
    await tries.forgive(request);
    return { email, matchedHash: hash };
  };
}

/** Returns the account for a checked password, unless that was wrong or has changed meanwhile. For use in `handle`. */
export function accountOpenedBy(store: Store, { email, matchedHash }: CheckedPassword): Account | undefined {
  const account = accountByEmail(store, email);
  return account?.passwordHash === matchedHash ? account : undefined;
}
