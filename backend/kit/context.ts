import type { Day } from '#core/time/days';
import type { Events } from './events.ts';
import type { Store } from './store.ts';

export interface Context {
  store: Store;
  events: Events;
  /** The only clock of the back end; tests set it. */
  now(): Date;
  /** By the clocks at the member's address. To refuse a day as past or ahead, ask `kit/all-zones.ts`. */
  today(memberId: number): Day;
  /** Minutes after midnight, by the same clocks. */
  minuteOfDay(memberId: number): number;
  /** The password of every member of the seed. */
  demoPassword: string;
  /** Where members open the application. Links are built from this, never from what a request claims. */
  siteUrl(): string;
  /** Where the back end's own pages and feeds are: the same, unless a file server has the application. */
  backendUrl(): string;
  /** Stands in for the service's mail server. */
  sendMail(mail: Mail): void;
}

export interface Mail {
  to: string;
  subject: string;
  text: string;
}
