import { accounts, athletes } from '../account/members.ts';
import { JUST_SIGNED_UP, newAthlete } from '../account/new-athlete.ts';
import { startTrial } from '../account/subscriptions.ts';
import { activeCoaches } from '../coaching/directory.ts';
import { giveCoach } from '../coaching/give-coach.ts';
import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { type Fields, textIn } from '../kit/fields.ts';
import { freeAddress } from '../account/email-address.ts';
import { sendConfirmationMail } from '../sign-in/email-address.ts';
import { hashPassword, isGoodPassword, PASSWORD_RULE } from '../account/passwords.ts';

export function passwordHashIn(form: Fields): Promise<string> {
  const password = textIn(form, 'password');
  return isGoodPassword(password) ? hashPassword(password) : refuse(PASSWORD_RULE);
}

/** Reads an id from a sign-up link. An invalid one is ignored, since the visitor can't correct the link. */
function linkIdIn(form: Fields, name: string): number | undefined {
  const id = Number(form[name]);
  return Number.isSafeInteger(id) && id > 0 ? id : undefined;
}

/**
 * Reads the coach's part of a sign-up link. People copy a link out of a sentence, so what follows the last letter or
 * digit doesn't belong to it.
 */
function slugIn({ coachOnBoardRelativeUrl: sent }: Fields): string {
  return /^.*[\p{L}\p{N}]/su.exec(String(sent ?? '').toLowerCase())?.[0] ?? '';
}

/** Signs up a member, and returns the new id. A coach whose sign-up link was used becomes the member's coach. */
export function register(context: Context, form: Fields, passwordHash: string): number {
  const { store } = context;
  const email = freeAddress(store, textIn(form, 'email'));

  const id = store.nextId('members');
  const account = store.put(accounts, {
    id,
    email,
    passwordHash,
    maySignIn: true,
    euConsentAgreed: 0,
    featuresOff: [],
    referralId: linkIdIn(form, 'referralId'),
    referringSourceId: linkIdIn(form, 'referringSourceId'),
  });
  store.put(athletes, newAthlete({ id, email, firstName: '', lastName: '' }, JUST_SIGNED_UP));
  startTrial(store, id, context.today(id));

  // The member is signed up even if the link's coach is no longer active.
  const slug = slugIn(form);
  const coach = activeCoaches(store).find(
    (one) => one.coachId === linkIdIn(form, 'coachId') || one.korvidOnboardUrl === slug,
  );
  if (coach) giveCoach(context, { id, kind: 'athlete' }, coach.coachId, 'referral');
  sendConfirmationMail(context, account);
  return id;
}
