import zoneAt from '@photostructure/tz-lookup';
import type { Day } from '#core/time/days';
import type { Context } from '../kit/context.ts';
import { type Home, positionOf } from './home.ts';
import type { Position } from './weather.ts';

/** Tells by how many seconds the clocks of a place were ahead of UTC at a moment. */
export function utcOffsetsOf({ latitude, longitude }: Position): (moment: number) => number {
  const format = new Intl.DateTimeFormat('en', { timeZone: zoneAt(latitude, longitude), timeZoneName: 'longOffset' });
  return (moment) => {
    const [, sign = '+', hours = 0, minutes = 0] = /GMT([+-])(\d\d):(\d\d)/.exec(format.format(moment)) ?? [];
    return Number(`${sign}1`) * (Number(hours) * 3600 + Number(minutes) * 60);
  };
}

export const utcOffsetAt = (position: Position, moment: number): number => utcOffsetsOf(position)(moment);

/** The day that a member still has for training. West of here it ends after ours, and who is at home in the east may travel. */
export function unfinishedDay({ now, today }: Context, home?: Home): Day {
  const position = positionOf(home);
  if (!position) return today();
  const clock = new Date(now().getTime() + 1000 * utcOffsetAt(position, now().getTime()));
  const dayAtHome = clock.toISOString().slice(0, 10);
  return dayAtHome < today() ? dayAtHome : today();
}
