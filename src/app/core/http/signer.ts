import { HttpContextToken } from '@angular/common/http';

/**
 * Whose token a request carries: the member on show (the athlete, also while a coach acts as one, else
 * the coach), the coach in any case, the coach without a word about an athlete, nobody, or a token that is not stored
 * yet and is being tried.
 */
export type Signer = 'member' | 'coach' | 'coachAlone' | 'nobody' | { token: string; coachRunAs?: string };

/** Unset, a request is signed for the member, unless its address is one of the public ones. */
export const SIGNED_FOR = new HttpContextToken<Signer | undefined>(() => undefined);

/** Nobody is signed out for what this request meets. */
export const KEEPS_SIGN_IN = new HttpContextToken(() => false);
