import type { Context } from './context.ts';
import type { Router } from './router.ts';

/** One part of the back end: the requests that it answers, and the data that it adds to a new store. */
export interface Area {
  name: string;
  routes(router: Router, context: Context): void;
  /**
   * Subscribes to events of the areas before this one. Events that their seeds have raised are missed, since those
   * seeds run first.
   */
  listen?(context: Context): void;
  /** Runs once per store, after the seeds of the areas listed before it. */
  seed?(context: Context): void;
}
