import type { Day } from '#core/time/days';
import type { Context } from './context.ts';

// For members who travel, or who act for an athlete elsewhere, the current day may differ from the one at the athlete's
// home. So a day is refused as past or future only if it is past or future in every time zone.

const HOUR = 3600_000;
const [MOST_HOURS_AHEAD, MOST_HOURS_BEHIND] = [14, 12];

const dayInZone = ({ now }: Context, hoursAhead: number): Day =>
  new Date(now().getTime() + hoursAhead * HOUR).toISOString().slice(0, 10);

/** Returns the current day in the time zone that is furthest ahead. Any later day is in the future everywhere. */
export const lastDayBegun = (context: Context): Day => dayInZone(context, MOST_HOURS_AHEAD);

/** Returns the current day in the time zone that is furthest behind. Any earlier day is past everywhere. */
export const firstDayUnfinished = (context: Context): Day => dayInZone(context, -MOST_HOURS_BEHIND);
