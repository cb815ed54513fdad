import { HEIGHT_RANGES, OLDEST_AGE, WEIGHT_RANGES, YOUNGEST_AGE } from '#core/profile/body-measures';
import { usualDateOrder } from '#core/time/date-order';
import { ageOn } from '#core/time/days';
import { requireContactAccess, saveContactDetails } from '../account/contact.ts';
import { measuredIn } from '../account/measures.ts';
import { accountOf, accounts, athleteOf, athletes, updateProfile } from '../account/members.ts';
import { editedFieldsIn } from '../account/profile-fields.ts';
import { workOutAnew } from '../assessments/record.ts';
import { lastDayBegun } from '../kit/all-zones.ts';
import { refuse } from '../kit/answers.ts';
import { type Caller, requireInPerson } from '../kit/caller.ts';
import type { Context } from '../kit/context.ts';
import { choiceIn, dayIn, type Fields, fieldsOf, isAbsent, lineIn, rangeIn, textIn } from '../kit/fields.ts';
import type { Store } from '../kit/store.ts';
import { isCountry, needsConsent } from '../places/countries.ts';
import { chosenPointIn } from '../places/home.ts';

const NAMES = ['firstName', 'lastName'];
const MEASURES = ['preferredMeasurementSystem', 'gender', 'birthDate', 'height', 'weight'];

/**
 * Saves the first step of the checklist for new members: name and address. The address fields are beside the names, not
 * in an object of their own.
 */
export function saveBasicInfo({ store }: Context, caller: Caller, form: Fields): void {
  saveNames(store, caller, form);
  noteConsent(store, caller, form);
  saveAddress(store, caller, form, form);
}

/**
 * Saves the second step of the checklist for new members: date of birth, gender, height and weight. The chosen
 * measurement system determines their units and the order of the date.
 */
export function savePhysicalAttributes(context: Context, { id }: Caller, form: Fields): void {
  const { store } = context;
  const measurementSystem = choiceIn(form, 'preferredMeasurementSystem', ['standard', 'metric']);
  const prefDateFormat = usualDateOrder(measurementSystem);
  const dob = dayIn(form, 'birthDate', prefDateFormat);
  const age = ageOn(lastDayBegun(context), dob);
  if (age < YOUNGEST_AGE) refuse(`You must be ${YOUNGEST_AGE} years of age or older to use Korvid.`);
  if (age > OLDEST_AGE) refuse('Please check your date of birth for accuracy.');

  const [heights, weights] = [HEIGHT_RANGES[measurementSystem], WEIGHT_RANGES[measurementSystem]];
  const height = rangeIn(form, 'height', heights.min, heights.max);
  const weight = rangeIn(form, 'weight', weights.min, weights.max);
  const gender = textIn(form, 'gender');
  const former = athleteOf(store, id);
  store.put(athletes, measuredIn(measurementSystem, former));
  updateProfile(store, id, editedFieldsIn({ gender, dob, height, weight, prefDateFormat }));
  workOutAnew(context, former);
}

/**
 * Saves the data for both steps from one request, as the step-by-step pages of the sign-up send it. Parts that weren't
 * sent stay unchanged.
 */
export function saveBasicProfile(context: Context, caller: Caller, form: Fields): void {
  const { store } = context;
  const names = (fields: string[]) => fields.some((name) => name in form);
  if (names(NAMES)) saveNames(store, caller, form);
  if (names(MEASURES)) savePhysicalAttributes(context, caller, form);
  noteConsent(store, caller, form);
  if (!isAbsent(form['paymentDetails'])) saveAddress(store, caller, fieldsOf(form['paymentDetails']), form);
}

function saveNames(store: Store, caller: Caller, form: Fields): void {
  requireContactAccess(store, caller);
  const [firstName, lastName] = NAMES.map((name) => lineIn(form, name) || refuse('Please enter your full name.'));
  const { defaultLanguageCode } = form;
  updateProfile(store, caller.id, editedFieldsIn({ firstName, lastName, defaultLanguageCode }));
}

function noteConsent(store: Store, caller: Caller, form: Fields): void {
  const account = accountOf(store, caller.id);
  if (Number(form['euConsentAgreed']) !== 1 || account.euConsentAgreed === 1) return;
  requireInPerson(caller, 'agree to this');
  store.put(accounts, { ...account, euConsentAgreed: 1 });
}

function saveAddress(store: Store, caller: Caller, address: Fields, form: Fields): void {
  requireContactAccess(store, caller);
  const { city, state, zip } = address;
  const countryCode = lineIn(address, 'country');
  if (!isCountry(countryCode)) refuse('This country is not known.');
  if (needsConsent(countryCode) && accountOf(store, caller.id).euConsentAgreed !== 1) {
    requireInPerson(caller, 'give the consent to data transfer that an address in this country needs');
    refuse('Please consent to the transfer of your data first.');
  }
  saveContactDetails(store, caller.id, { accountAddress: { city, state, zip, countryCode } }, chosenPointIn(form));
}
