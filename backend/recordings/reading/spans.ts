import { sum } from '../../kit/sum.ts';
import { isKnown, type Span } from './activity.ts';

/**
 * By how many seconds the times in a file may contradict each other, because of rounding and buttons that were pressed
 * late.
 */
export const SLACK_SECONDS = 5;

export const timerOf = ({ totals }: Span): number => totals.seconds || totals.elapsedSeconds || 0;

export const endOf = (span: Span): number => span.start + Math.max(timerOf(span), span.totals.elapsedSeconds ?? 0);

/** Removes overlapping spans. Some watches write manual and automatic laps, or an extra lap for the whole activity. */
function withoutOverlaps<Kind extends Span>(spans: Kind[]): Kind[] {
  let end = -Infinity;
  const earliestEndFirst = spans.filter(({ start }) => isKnown(start)).sort((a, b) => endOf(a) - endOf(b));
  return earliestEndFirst.filter((span) => {
    if (span.start < end - SLACK_SECONDS) return false;
    end = span.start + timerOf(span);
    return true;
  });
}

/**
 * Returns the laps or legs of a recording, one after the other. If a start is missing or too early, it becomes the end
 * of the span before. If the spans are too long for `availableSeconds`, overlapping ones are removed first.
 */
export function inSequence<Kind extends Span>(spans: Kind[], start: number, availableSeconds: number): Kind[] {
  const areTooMany = sum(spans.map(timerOf)) > 1.2 * availableSeconds + SLACK_SECONDS;
  let before: Kind | undefined;
  return (areTooMany && spans.some(({ start }) => isKnown(start)) ? withoutOverlaps(spans) : spans).map((span) => {
    const earliest = before ? before.start + Math.max(0, timerOf(before) - SLACK_SECONDS) : -Infinity;
    before = span.start >= earliest ? span : { ...span, start: before ? endOf(before) : start };
    return before;
  });
}
