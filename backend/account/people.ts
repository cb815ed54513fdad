/** A member of the seed. Tests and the README refer to these members by name. */
export interface Person {
  id: number;
  firstName: string;
  lastName: string;
  email: string;
}

function person(id: number, firstName: string, lastName: string): Person {
  return { id, firstName, lastName, email: `${firstName.toLowerCase()}@example.com` };
}

/** Coach of Marta, Tom, Lucia, Jonas and Priya. */
export const DANIEL = person(501, 'Daniel', 'Okafor');
/** Secondary coach under Daniel. */
export const INES = person(502, 'Ines', 'Duarte');
/** The service's administrator. */
export const ADMIN = person(500, 'Admin', 'Korvid');

/** Triathlete in mid-season: metric, with devices. */
export const MARTA = person(1001, 'Marta', 'Rieger');
/** Miles and yards; no device, e-mail address not confirmed, has not seen the phone's tour. */
export const TOM = person(1002, 'Tom', 'Whitaker');
/** Reads Spanish, and has not dismissed the hint to install the application on her phone. */
export const LUCIA = person(1003, 'Lucia', 'Navarro');
/** Reads German. His Garmin lacks the permission for workouts. */
export const JONAS = person(1004, 'Jonas', 'Lindner');
/** Runs only, and has not agreed to the data transfer yet. */
export const PRIYA = person(1005, 'Priya', 'Raman');
/** Has no coach and no day off, so that a session can bring the next level on any day. */
export const SAM = person(1006, 'Sam', 'Becker');
/** Has just signed up: onboarding is not finished. */
export const NORA = person(1007, 'Nora', 'Haugen');
/** Cannot sign in before confirming the e-mail address. */
export const UMA = person(1008, 'Uma', 'Castell');
