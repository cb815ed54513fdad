import type { Allowance } from '../kit/limit.ts';

/** Only wrong passwords count. The limit per sender is just for floods: no club or office mistypes so often. */
export const PASSWORD_TRIES: Allowance = { minutes: 15, perSubject: 10, perSender: 500 };

/** For each kind of mail. Requests for an unknown address count too. */
export const MAILS: Allowance = { minutes: 60, perSubject: 5, perSender: 20 };

export const REGISTRATIONS: Allowance = { minutes: 60, perSender: 30 };

/** Generous, since forms check an address while the member types, and take any refusal for "already registered". */
export const ADDRESS_CHECKS: Allowance = { minutes: 5, perSender: 100 };
