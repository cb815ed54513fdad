import type { Day } from '#core/time/days';
import type { Events } from './events.ts';
import type { Store } from './store.ts';

export interface Context {
  store: Store;
  events: Events;
  /** Returns the current time. Use no other clock in the back end, as tests set this one. */
  now(): Date;
  /** Returns the current day at the member's address. To refuse a past or future day, use `kit/all-zones.ts`. */
  today(memberId: number): Day;
  /** Returns the minutes after midnight at the member's address. */
  minuteOfDay(memberId: number): number;
  /** The password of every member of the seed. */
  demoPassword: string;
  /** Returns the URL of the application. Build links from it, not from a request's headers, which can be forged. */
  siteUrl(): string;
  /** Returns the URL of the back end's own pages. Differs from `siteUrl` if another server delivers the application. */
  backendUrl(): string;
  /** Writes a mail to a file or, in tests, to a list, as there is no mail server. */
  sendMail(mail: Mail): void;
}

export interface Mail {
  to: string;
  subject: string;
  text: string;
}
