import { startAt } from '../account/clock.ts';
import type { Context } from '../kit/context.ts';
import type { Store } from '../kit/store.ts';
import type { Session } from '../schedule/sessions.ts';

export const MINUTE = 60_000;
export const DAY = 24 * 60 * MINUTE;

/** Returns the context with its clock set to `moment`, so that the seed can use the same functions as requests. */
export const at = (context: Context, moment: number): Context => ({ ...context, now: () => new Date(moment) });

export const endOf = (store: Store, { athleteId, day, startMinute, completion }: Session): number =>
  startAt(store, athleteId, day, startMinute).start + (completion?.seconds ?? 0) * 1000;
