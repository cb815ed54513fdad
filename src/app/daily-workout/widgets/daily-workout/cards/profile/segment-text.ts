import { TranslateHolder } from '#core/language/translate-holder';
import { TimeUtils } from '#core/time/time-utils';
import type { ZoneValues } from '../zones/zone-rules';
import type { ProfileSegment } from './prescribed-profile';

/** The content of a step's tooltip. It is plain text, not markup, because a step's message comes from a file. */
export interface SegmentText {
  lines: string[];
  /** The range to train in, such as "200-210-220". Shown as the last line, with the target in bold. */
  range?: ZoneValues;
}

/** Returns the content of a step's tooltip. `poolUnit` is only set for a swim. */
export function getPrescribedProfileSegmentText(
  { duration, zoneType, seconds, messageText: message }: ProfileSegment,
  values: ZoneValues | undefined,
  poolUnit?: 'yds' | 'm',
): SegmentText {
  const length = poolUnit ? duration + poolUnit : TimeUtils.convertToHHMMmob(duration);
  const time = TimeUtils.convertToHHMMmob(seconds, 'min');
  if (zoneType === 'z0')
    return { lines: [message ? `${message} ${time}` : TranslateHolder.instant('sessionCard.rest')] };

  const isEasySwim = !!message && zoneType === 'z1';
  if (isEasySwim && /^kick$/i.test(message)) return { lines: [`${length} ${message}`] };

  const goesByTime = message && (isEasySwim ? /choice/i : /^warmup$/i).test(message);
  const [name, amount] = goesByTime ? [[message], time] : [[], length];
  if (!values?.end) return { lines: [...name, amount] };
  return isEasySwim
    ? { lines: [...name, `${amount} @`, `> ${values.end}`] }
    : { lines: [...name, `${amount} @`], range: values };
}
