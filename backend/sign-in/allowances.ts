import type { Allowance } from '../kit/limit.ts';

/** Only wrong passwords count. A sender's own limit stops floods alone: no club or office mistypes so often. */
export const PASSWORD_TRIES: Allowance = { minutes: 15, perSubject: 10, perSender: 500 };

/** For each kind of mail. An address that nobody has counts alike. */
export const MAILS: Allowance = { minutes: 60, perSubject: 5, perSender: 20 };

export const REGISTRATIONS: Allowance = { minutes: 60, perSender: 30 };

/** Forms ask while the member types, and read any refusal as "taken". */
export const ADDRESS_CHECKS: Allowance = { minutes: 5, perSender: 100 };
