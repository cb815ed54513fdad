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

/** The coach of Marta, Tom, Lucia, Jonas and Priya. */
export const DANIEL = person(501, 'Daniel', 'Okafor');
/** A secondary coach, who shares Daniel's athletes. */
export const INES = person(502, 'Ines', 'Duarte');
/** The service's administrator. */
export const ADMIN = person(500, 'Admin', 'Korvid');

/** A triathlete in mid-season, with metric units and connected devices. */
export const MARTA = person(1001, 'Marta', 'Rieger');
/** Uses miles and yards. Has no device, hasn't confirmed the e-mail address or seen the tour of the phone's menu. */
export const TOM = person(1002, 'Tom', 'Whitaker');
/** Uses the application in Spanish, and hasn't dismissed the hint to install it on her phone. */
export const LUCIA = person(1003, 'Lucia', 'Navarro');
/** Uses the application in German. His Garmin connection lacks the permission to receive workouts. */
export const JONAS = person(1004, 'Jonas', 'Lindner');
/** A runner, not a triathlete. Hasn't agreed to the data transfer yet. */
export const PRIYA = person(1005, 'Priya', 'Raman');
/** An athlete without a coach. Has no day off either, so that a session can bring the next XP level on any day. */
export const SAM = person(1006, 'Sam', 'Becker');
/** A new member, who hasn't finished onboarding. */
export const NORA = person(1007, 'Nora', 'Haugen');
/** A new member, who can't sign in before confirming the e-mail address. */
export const UMA = person(1008, 'Uma', 'Castell');
