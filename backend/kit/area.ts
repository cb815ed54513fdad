import type { Context } from './context.ts';
import type { Router } from './router.ts';

/** One part of the back end: its requests, and what it puts into a store that lacks it. */
export interface Area {
  name: string;
  routes(router: Router, context: Context): void;
  /** Takes up the events of the areas before it. Their seeds have run by then, unheard. */
  listen?(context: Context): void;
  /** Runs once per store, after the seeds of the areas listed before it. */
  seed?(context: Context): void;
}
