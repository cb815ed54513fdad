import { readDay, writeDay } from '#core/time/days';
import { saveContactDetails } from '../account/contact.ts';
import { accountOf, accounts, athleteOf, athletes, updateProfile } from '../account/members.ts';
import { JUST_SIGNED_UP, newAthlete } from '../account/new-athlete.ts';
import { editedFieldsIn } from '../account/profile-fields.ts';
import { startTrial } from '../account/subscriptions.ts';
import { activeCoaches } from '../coaching/directory.ts';
import { giveCoach } from '../coaching/give-coach.ts';
import { refuse } from '../kit/answers.ts';
import { type Caller, requireInPerson } from '../kit/caller.ts';
import type { Context } from '../kit/context.ts';
import { type Fields, fieldsOf, isAbsent, textIn } from '../kit/fields.ts';
import type { Store } from '../kit/store.ts';
import { chosenPointIn } from '../places/home.ts';
import { freeAddress } from '../account/email-address.ts';
import { sendConfirmationMail } from '../sign-in/email-address.ts';
import { hashPassword, isGoodPassword, PASSWORD_RULE } from '../account/passwords.ts';

export function passwordHashIn(form: Fields): Promise<string> {
  const password = textIn(form, 'password');
  return isGoodPassword(password) ? hashPassword(password) : refuse(PASSWORD_RULE);
}

/** Returns the new member's id. A coach's sign-up link makes that coach the member's. */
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
  });
  store.put(athletes, newAthlete({ id, email, firstName: '', lastName: '' }, JUST_SIGNED_UP));
  startTrial(store, id, context.today());

  // A link whose coach is gone still signs the member up.
  const slug = String(form['coachOnBoardRelativeUrl'] ?? '').toLowerCase();
  const coach = activeCoaches(store).find(
    (one) => one.coachId === Number(form['coachId']) || one.korvidOnboardUrl === slug,
  );
  if (coach) giveCoach(context, { id, kind: 'athlete' }, coach.coachId, 'sign-up-link');
  sendConfirmationMail(context, account);
  return id;
}

/** The checklist sends the names and the body's measures apart, so every field may be missing. */
export function saveBasicProfile(store: Store, caller: Caller, form: Fields): void {
  const { id } = caller;
  const { firstName, lastName, height, weight, gender, defaultLanguageCode, birthDate, paymentDetails } = form;
  const measurementSystem = form['preferredMeasurementSystem'] ?? athleteOf(store, id).profile.measurementSystem;
  const prefDateFormat = measurementSystem === 'metric' ? 'DD/MM/YYYY' : 'MM/DD/YYYY';
  const dob = isAbsent(birthDate)
    ? undefined
    : writeDay(readDay(birthDate, prefDateFormat) ?? refuse('"birthDate" must be a date.'), 'MM/DD/YYYY');
  const fields = {
    firstName,
    lastName,
    height,
    weight,
    gender,
    defaultLanguageCode,
    dob,
    measurementSystem,
    prefDateFormat,
  };
  updateProfile(store, id, editedFieldsIn(fields));

  const account = accountOf(store, id);
  if (form['euConsentAgreed'] === 1 && account.euConsentAgreed !== 1) {
    requireInPerson(caller, 'agree to this');
    store.put(accounts, { ...account, euConsentAgreed: 1 });
  }
  const { country, ...address } = fieldsOf(paymentDetails);
  if (country)
    saveContactDetails(store, id, { accountAddress: { ...address, countryCode: country } }, chosenPointIn(form));
}
