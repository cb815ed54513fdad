import { EMAIL_REGEX } from '#core/constants/app-constants';
import { sameId } from '#core/ids';
import type { AccountContactRecord, NationalGoverningBody } from '#core/profile/account.records';
import type { LanguageCode } from '#core/profile/profile.records';

/** The values of the contact form. */
export type ContactDraft = ReturnType<typeof draftOf>;

const text = (value: unknown) => String(value ?? '');

export function draftOf(record: Partial<AccountContactRecord> = {}) {
  const address = record.accountAddress;
  return {
    /** The stored record. The fields that the form doesn't show are sent back unchanged. */
    record: record as AccountContactRecord,
    firstName: text(record.firstName).trim(),
    lastName: text(record.lastName).trim(),
    email: text(record.email),
    mobilePhone: text(record.mobilePhone),
    address: text(address?.address || address?.address1),
    city: text(address?.city),
    state: text(address?.state),
    zip: text(address?.zip),
    countryCode: text(address?.countryCode),
    defaultLanguageCode: (record.defaultLanguageCode ?? null) as LanguageCode | null,
    ngbId: text(record.ngbId),
    ngbMemberNumber: text(record.ngbMemberNumber),
  };
}

/** Returns the record to save: the stored one, with the draft's values in it. */
export function recordOf(
  { record, address, city, state, zip, countryCode, ngbId, ...draft }: ContactDraft,
  countryName: string,
  bodies: NationalGoverningBody[] | undefined,
): AccountContactRecord {
  const body = bodies?.find(({ id }) => sameId(id, ngbId));
  const names = (['address', 'address1'] as const).filter((name) => name in record.accountAddress);
  const street = Object.fromEntries((names.length ? names : ['address1']).map((name) => [name, address]));
  const isSameBody = ngbId === text(record.ngbId);
  return {
    ...record,
    ...draft,
    firstName: draft.firstName.trim(),
    lastName: draft.lastName.trim(),
    accountAddress: { ...record.accountAddress, ...street, city, state, zip, countryCode, countryName },
    defaultLanguageCode: draft.defaultLanguageCode ?? record.defaultLanguageCode,
    ngbId: isSameBody ? record.ngbId : (body?.id ?? null),
    // If the list of governing bodies couldn't be read, keep the stored name.
    ngbName: !bodies && isSameBody ? record.ngbName : (body?.name ?? ''),
  };
}

export const emailFault = (email: string): string | undefined =>
  EMAIL_REGEX.test(email) ? undefined : 'account.validation.pleaseEnterAValidEmailAddress';

/** Returns the digits of a US phone number, without the country code that some stored numbers have. */
export const usDigitsOf = (phone: string): string => phone.replace(/\D/g, '').replace(/^1(?=\d{10}$)/, '');

/**
 * Returns the error for a phone number, if any. A US number may have more than ten digits: some stored ones do, and
 * these must not prevent changes to other fields.
 */
export function phoneFault(phone: string, countryCode: string): string | undefined {
  const isComplete = countryCode === 'US' ? usDigitsOf(phone).length >= 10 : !!phone.trim();
  return isComplete ? undefined : 'error.requiredField';
}
