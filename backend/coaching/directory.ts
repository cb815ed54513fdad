import type { CoachFocus, CoachListing } from '#coaching/directory.records';
import type { CoachProfile } from '#core/profile/profile.records';
import { coaches, isAdministrator } from '../account/members.ts';
import { refuse } from '../kit/answers.ts';
import type { Store, Table } from '../kit/store.ts';

type Told = 'gender' | 'about' | 'qualifications' | 'experience' | 'coachingPhilosophy' | 'background' | 'socialMedia';

/** What the directory shows about a coach in addition to the profile. */
export interface Presentation extends Pick<CoachListing, 'coachId' | Told> {
  active: boolean;
  focus: CoachFocus[];
  /** The path of a picture that is shown until the coach uploads a photo. */
  portrait?: string;
  pictures: string[];
}

export const presentations: Table<Presentation> = { name: 'coach-presentations', id: ({ coachId }) => coachId };

export const presentationOf = (store: Store, coachId: number): Presentation =>
  store.get(presentations, coachId) ?? { coachId, active: true, focus: [], pictures: [] };

export const listedCoaches = (store: Store): CoachProfile[] =>
  store.all(coaches).filter(({ coachId, primaryCoachId }) => !primaryCoachId && !isAdministrator(store, coachId));

export const activeCoaches = (store: Store): CoachProfile[] =>
  listedCoaches(store).filter(({ coachId }) => presentationOf(store, coachId).active);

export const listedCoach = (store: Store, id: number): CoachProfile =>
  listedCoaches(store).find(({ coachId }) => coachId === id) ?? refuse('This coach does not exist.', 404);

/** Returns what every athlete can see of a coach. The profile's street and phone number must not be part of it. */
export function listingOf(store: Store, coach: CoachProfile): CoachListing {
  const { coachId, firstName, lastName, email, city, state, profilePhotoLarge: photo } = coach;
  const { active, focus, portrait, pictures, ...told } = presentationOf(store, coachId);
  const flags = focus.flatMap((name) => [name, name.replace('Iron', 'Marathon')]);
  return {
    ...told,
    ...Object.fromEntries(flags.map((name) => [`${name}Focus`, 'true'])),
    firstName,
    lastName,
    email,
    city,
    state,
    profilePhoto: photo || portrait,
  };
}
