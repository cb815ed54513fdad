import type { LatLng } from '#core/position/place.records';
import type { AccountContactRecord, NationalGoverningBody } from '#core/profile/account.records';
import { refuse, success } from '../kit/answers.ts';
import type { Caller } from '../kit/caller.ts';
import type { Context } from '../kit/context.ts';
import { type Fields, fieldsOf, numberIn, optional, textIn } from '../kit/fields.ts';
import type { Router } from '../kit/router.ts';
import type { Store, Table } from '../kit/store.ts';
import { homeAt } from '../places/home.ts';
import { changeAddress } from './email-address.ts';
import { CONFIRMATION_DUE } from './events.ts';
import { accountOf, athleteOf, athletes, coaches, updateProfile } from './members.ts';
import { editedFieldsIn } from './profile-fields.ts';

/** The fields of the contact record that aren't part of the profile. */
type ContactDetails = Omit<AccountContactRecord, 'firstName' | 'lastName' | 'email' | 'defaultLanguageCode'>;

const contacts: Table<ContactDetails> = { name: 'contact-details', id: (details) => details.athleteId };

const REGIONS = ['Africa', 'Asia', 'Europe', 'North America', 'Oceania', 'South America'].map((name, index) => ({
  id: index + 1,
  name,
}));
const countryNames = new Intl.DisplayNames('en', { type: 'region' });
export const countryNameOf = (code: string) => (/^[A-Z]{2}$/.test(code) && countryNames.of(code)) || '';
const GOVERNING_BODIES: NationalGoverningBody[] = ['AU', 'CA', 'DE', 'IE', 'ES', 'GB', 'US'].map((code, index) => ({
  id: index + 1,
  name: `Triathlon federation (${countryNameOf(code)})`,
}));

const textOrEmpty = (fields: Fields, name: string) => optional(textIn, fields, name)?.trim() ?? '';

function addressIn(fields: Fields): ContactDetails['accountAddress'] {
  const countryCode = textOrEmpty(fields, 'countryCode');
  return {
    address: textOrEmpty(fields, 'address') || textOrEmpty(fields, 'address1'),
    city: textOrEmpty(fields, 'city'),
    state: textOrEmpty(fields, 'state'),
    zip: textOrEmpty(fields, 'zip'),
    countryCode,
    countryName: countryNameOf(countryCode),
  };
}

function detailsOf(store: Store, athleteId: number): ContactDetails {
  const { home } = athleteOf(store, athleteId);
  return (
    store.get(contacts, athleteId) ?? {
      athleteId,
      mobilePhone: '',
      accountAddress: addressIn({ ...home, state: home?.region }),
    }
  );
}

export function contactRecordOf(store: Store, athleteId: number): AccountContactRecord {
  const { firstName, lastName, defaultLanguageCode } = athleteOf(store, athleteId).profile;
  return {
    ...detailsOf(store, athleteId),
    firstName,
    lastName,
    defaultLanguageCode,
    email: accountOf(store, athleteId).email,
  };
}

const isSecondaryCoach = (store: Store, { actingCoachId }: Caller): boolean =>
  actingCoachId !== undefined && !!store.get(coaches, actingCoachId)?.primaryCoachId;

/**
 * Refuses a secondary coach. Every request that changes an athlete's name, language or postal address must call this.
 * The primary coach may change them for the athlete.
 */
export function requireContactAccess(store: Store, caller: Caller): void {
  if (isSecondaryCoach(store, caller)) refuse('A secondary coach cannot change the contact information.', 403);
}

/**
 * Saves the given contact details, and keeps the others. The athlete's home moves to the new address, or to `chosen`,
 * the position that a place search has found.
 */
export function saveContactDetails(store: Store, athleteId: number, changes: Fields, chosen?: LatLng): void {
  const fields = { ...detailsOf(store, athleteId), ...changes };
  const ngbId = optional(numberIn, fields, 'ngbId');
  const ngb = ngbId
    ? (GOVERNING_BODIES.find(({ id }) => id === ngbId) ?? refuse('This governing body is not known.'))
    : undefined;
  const { accountAddress } = store.put(contacts, {
    athleteId,
    mobilePhone: textOrEmpty(fields, 'mobilePhone'),
    accountAddress: addressIn(fieldsOf(fields.accountAddress)),
    ngbId: ngb?.id,
    ngbName: ngb?.name,
    ngbMemberNumber: textOrEmpty(fields, 'ngbMemberNumber'),
  } satisfies Record<keyof ContactDetails, unknown>);
  const { city = '', state: region = '', countryCode = '' } = accountAddress;
  const athlete = athleteOf(store, athleteId);
  store.put(athletes, { ...athlete, home: homeAt({ city, region, countryCode }, chosen, athlete.home) });
}

export function contactRoutes(router: Router, context: Context): void {
  const { store } = context;

  router.athlete('POST', '/athletesvcs/athlete/sub/get', ({ caller }) => {
    const record = contactRecordOf(store, caller.id);
    if (!isSecondaryCoach(store, caller)) return success(record);
    // A secondary coach only gets the town, which sessions and tests show. The rest is for the account page, which is
    // closed to secondary coaches.
    const { city, state, countryCode, countryName } = record.accountAddress;
    return success({ accountAddress: { city, state, countryCode, countryName } });
  });

  router.athlete('POST', '/athletesvcs/athlete/sub/updatecontactinfo', ({ caller, body }) => {
    requireContactAccess(store, caller);
    const { firstName, lastName, defaultLanguageCode } = body;
    updateProfile(store, caller.id, editedFieldsIn({ firstName, lastName, defaultLanguageCode }));
    saveContactDetails(store, caller.id, body);
    const { email } = accountOf(store, caller.id);
    // Must be last: this sends a mail, which a later refusal couldn't undo.
    if (changeAddress(context, caller, textIn(body, 'email')) !== email) {
      context.events.raise(CONFIRMATION_DUE, { athleteId: caller.id });
    }
    return success({ confirmationMessage: 'Your contact information has been saved.' });
  });

  router.member('GET', '/athletesvcs/athlete/ngb', () => success(GOVERNING_BODIES));
  router.member('GET', '/vantrix/routes/regions', () => success(REGIONS));
}
