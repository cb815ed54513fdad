import type { Allowance } from '../kit/limit.ts';

/** Limits wrong passwords. The limit per network address only stops floods: no club or office mistypes so often. */
export const PASSWORD_TRIES: Allowance = { minutes: 15, perSubject: 10, perSender: 500 };

/**
 * Limits the requests that send a mail, separately for each kind of mail. Requests for an unknown address count too.
 */
export const MAILS: Allowance = { minutes: 60, perSubject: 5, perSender: 20 };

export const REGISTRATIONS: Allowance = { minutes: 60, perSender: 30 };

/**
 * Limits how often forms can ask whether an e-mail address is free. Generous, since they ask while the member types,
 * and take any refusal for "already registered".
 */
export const ADDRESS_CHECKS: Allowance = { minutes: 5, perSender: 100 };
