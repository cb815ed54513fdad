import type { Context } from '../kit/context.ts';
import { contactRecordOf, saveContactDetails } from './contact.ts';
import { athletes } from './members.ts';

/** Street, postal code and start of the phone number for the members' contact records, by the city of their home. */
const ADDRESSES: Record<string, { street: string; zip: string; dialling: string }> = {
  Freiburg: { street: 'Lindenweg', zip: '79102', dialling: '+49 761 555' },
  Leipzig: { street: 'Am Mühlgraben', zip: '04109', dialling: '+49 341 555' },
  Girona: { street: 'Carrer del Pont', zip: '17004', dialling: '+34 972 55' },
  Dublin: { street: 'Harbour Row', zip: 'D02 X285', dialling: '+353 1 555' },
  Austin: { street: 'Pecan Lane', zip: '78704', dialling: '512555' },
  Boulder: { street: 'Aspen Court', zip: '80302', dialling: '303555' },
};

/** Completes the contact records, so that members can save the contact form without filling in missing fields. */
export function seedContacts({ store }: Context): void {
  for (const athlete of store.all(athletes)) {
    const { id, home } = athlete;
    const known = ADDRESSES[home?.city ?? ''];
    if (!home || !known) continue;
    const number = (id % 90) + 1;
    const address = ['DE', 'ES'].includes(home.countryCode) ? `${known.street} ${number}` : `${number} ${known.street}`;
    saveContactDetails(store, id, {
      mobilePhone: `${known.dialling}01${String(number).padStart(2, '0')}`,
      accountAddress: { ...contactRecordOf(store, id).accountAddress, address, zip: known.zip },
    });
    // `saveContactDetails` has also moved the athlete's home. Put it back where the seed had set it.
    store.put(athletes, athlete);
  }
}
