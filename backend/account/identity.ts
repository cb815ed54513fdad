import { createHash, randomBytes, randomUUID } from 'node:crypto';
import type {
  IdVerificationCompletion,
  IdVerificationState,
  IdVerificationToken,
  VerifiedIdentity,
} from '#core/profile/account.records';
import { IdStatus } from '#core/profile/id-status';
import { refuse } from '../kit/answers.ts';
import { requireInPerson } from '../kit/caller.ts';
import type { Context } from '../kit/context.ts';
import { dayIn, rangeIn, textIn } from '../kit/fields.ts';
import type { Router } from '../kit/router.ts';
import type { Table } from '../kit/store.ts';
import { athleteOf, fullNameOf } from './members.ts';
import { JONAS } from './people.ts';

/** An athlete's latest identity check. No document is checked: the athlete chooses in a form whether it passes. */
interface Check {
  athleteId: number;
  /** Allows the athlete to submit one application for the check. */
  token?: { hash: string; expiresAt: number };
  /** The submitted application. If it has no `identity`, the check has failed. */
  application?: { id: string; identity?: VerifiedIdentity };
  /** When the check's result becomes visible. Set once the client has reported the application as complete. */
  decidedAt?: number;
}

const checks: Table<Check> = { name: 'identity-checks', id: (check) => check.athleteId };

const VERIFICATION = '/athletesvcs/athlete/profile/:athleteId/verification';
const STAND_IN = '/athletesvcs/identity-stand-in';
const TOKEN_LIFE_MS = 60 * 60_000;
const DECISION_MS = 3000;

const hashOf = (token: string) => createHash('sha256').update(token).digest('hex');

export function seedIdentities({ store }: Context): void {
  const identity = { name: fullNameOf(store, JONAS.id), dob: athleteOf(store, JONAS.id).profile.dob, height: 181 };
  store.put(checks, { athleteId: JONAS.id, application: { id: randomUUID(), identity }, decidedAt: 0 });
}

export function identityRoutes(router: Router, context: Context): void {
  const { store } = context;
  const now = () => context.now().getTime();

  router.athlete('GET', `${VERIFICATION}/initial`, ({ caller }): IdVerificationState => {
    const { application, decidedAt } = store.get(checks, caller.id) ?? {};
    if (decidedAt === undefined) return { enabled: true, status: IdStatus.NOT_VERIFIED };
    if (now() < decidedAt) return { enabled: true, status: IdStatus.HANDED_IN };
    const data = application?.identity;
    return { enabled: true, status: data ? IdStatus.VERIFIED : IdStatus.FAILED, data };
  });

  router.athlete('POST', `${VERIFICATION}/token`, ({ caller }): IdVerificationToken => {
    requireInPerson(caller, 'verify their identity');
    if (store.get(checks, caller.id)?.decidedAt !== undefined) refuse('Your identity has been checked already.', 409);
    const token = randomBytes(32).toString('base64url');
    store.put(checks, { athleteId: caller.id, token: { hash: hashOf(token), expiresAt: now() + TOKEN_LIFE_MS } });
    return { apiUrl: STAND_IN, token, flowName: 'stand-in' };
  });

  // Stands in for an outside provider, which would know the member only by the token.
  router.open('POST', `${STAND_IN}/applications`, ({ body }) => {
    const hash = hashOf(textIn(body, 'token'));
    const { athleteId } =
      store.all(checks).find(({ token }) => token?.hash === hash && token.expiresAt > now()) ??
      refuse('This identity check has expired. Please open the page again.', 403);
    const identity =
      body['passes'] === true
        ? { name: textIn(body, 'name').trim(), dob: dayIn(body, 'dob'), height: rangeIn(body, 'height', 100, 250) }
        : undefined;
    const application = { id: randomUUID(), identity };
    store.put(checks, { athleteId, application });
    return { applicationId: application.id };
  });

  router.athlete('POST', `${VERIFICATION}/complete/:applicationId`, ({ caller, params }): IdVerificationCompletion => {
    requireInPerson(caller, 'verify their identity');
    const check = store.get(checks, caller.id);
    if (!check || check.application?.id !== textIn(params, 'applicationId'))
      refuse('This application does not exist.', 404);
    store.put(checks, { ...check, decidedAt: check.decidedAt ?? now() + DECISION_MS });
    return { timeout: DECISION_MS };
  });
}
