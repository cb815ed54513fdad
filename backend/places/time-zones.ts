import zoneAt from '@photostructure/tz-lookup';
import type { Position } from './weather.ts';

/** The seconds by which the clocks of a place were ahead of UTC at a moment. */
export function utcOffsetAt({ latitude, longitude }: Position, moment: number): number {
  const format = new Intl.DateTimeFormat('en', { timeZone: zoneAt(latitude, longitude), timeZoneName: 'longOffset' });
  const [, sign = '+', hours = 0, minutes = 0] = /GMT([+-])(\d\d):(\d\d)/.exec(format.format(moment)) ?? [];
  return Number(`${sign}1`) * (Number(hours) * 3600 + Number(minutes) * 60);
}
