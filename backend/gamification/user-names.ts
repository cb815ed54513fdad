import type { LanguageCode } from '#core/profile/profile.records';
import { type Athlete, athletes } from '../account/members.ts';
import { refuse } from '../kit/answers.ts';
import type { Store, Table } from '../kit/store.ts';

const TAKEN = {
  en: 'This user name is taken.',
  es: 'Este nombre de usuario ya está en uso.',
  de: 'Dieser Benutzername ist vergeben.',
};

const userNames: Table<{ athleteId: number; name: string }> = { name: 'user-names', id: (row) => row.athleteId };

/** Returns the user name that the member has chosen or, until then, one made of the first name and the id. */
export function userNameOf(store: Store, { id, profile }: Athlete): string {
  const letters = profile.firstName.replaceAll(/\W/g, '') || 'member';
  return store.get(userNames, id)?.name ?? `${letters.slice(0, 6)}_${id}`;
}

/** Returns the user name that the member has chosen or, if there is none, the full name. */
export const nameOnBoards = (store: Store, { id, profile }: Athlete): string =>
  store.get(userNames, id)?.name ?? `${profile.firstName} ${profile.lastName}`;

export function chooseUserName(store: Store, athleteId: number, name: string, language: LanguageCode): void {
  if (!/^\w{6,12}$/.test(name)) refuse('A user name has 6 to 12 letters, digits or underscores.');
  const others = store.all(athletes).filter(({ id }) => id !== athleteId);
  if (others.some((other) => userNameOf(store, other).toLowerCase() === name.toLowerCase())) {
    refuse(TAKEN[language], 409);
  }
  store.put(userNames, { athleteId, name });
}
