import type { Day } from '#core/time/days';
import type { Context } from './context.ts';

// Who travels, or acts for an athlete elsewhere, may have another day than the athlete's home. What is today anywhere
// on earth is refused to nobody.

const HOUR = 3600_000;
const [MOST_HOURS_AHEAD, MOST_HOURS_BEHIND] = [14, 12];

const dayInZone = ({ now }: Context, hoursAhead: number): Day =>
  new Date(now().getTime() + hoursAhead * HOUR).toISOString().slice(0, 10);

/** Any later day is ahead, wherever somebody is. */
export const lastDayBegun = (context: Context): Day => dayInZone(context, MOST_HOURS_AHEAD);

/** Any earlier day is past, wherever somebody is. */
export const firstDayUnfinished = (context: Context): Day => dayInZone(context, -MOST_HOURS_BEHIND);
