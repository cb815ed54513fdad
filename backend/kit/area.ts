import type { Day } from '../../src/app/core/time/days.ts';
import type { Router } from './router.ts';
import type { Store } from './store.ts';

export interface Context {
  store: Store;
  /** The only clock of the back end; tests set it. */
  now(): Date;
  today(): Day;
  /** The password of every member of the seed. */
  demoPassword: string;
  /** Where members open the application. Links are built from this, never from what a request claims. */
  siteUrl(): string;
  /** Stands in for the service's mail server. */
  sendMail(mail: Mail): void;
}

export interface Mail {
  to: string;
  subject: string;
  text: string;
}

/** One part of the back end: its requests, and what it puts into a store that lacks it. */
export interface Area {
  name: string;
  routes(router: Router, context: Context): void;
  /** Runs once per store, after the seeds of the areas listed before it. */
  seed?(context: Context): void;
}
