import { HttpContextToken } from '@angular/common/http';

/**
 * Whose token a request carries:
 * - `member`: the athlete's, even while a coach acts as the athlete; in the coach's portal, the coach's
 * - `coach`: always the coach's
 * - `coachAlone`: the coach's, without the `CoachRunAs` header that otherwise names the athlete
 * - `nobody`: none
 * - an object: the given token, such as one that is tried before it is stored
 */
export type Signer = 'member' | 'coach' | 'coachAlone' | 'nobody' | { token: string; coachRunAs?: string };

/** Whose token a request carries. By default, it is the member's, or none if the path is a public one. */
export const SIGNED_FOR = new HttpContextToken<Signer | undefined>(() => undefined);

/** If true, a refusal doesn't sign the member out. */
export const KEEPS_SIGN_IN = new HttpContextToken(() => false);
