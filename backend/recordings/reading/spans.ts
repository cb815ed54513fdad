import { sum } from '../../kit/sum.ts';
import { isKnown, type Span } from './activity.ts';

/** By how much the times of a file may disagree through rounding and slow buttons. */
export const SLACK_SECONDS = 5;

export const timerOf = ({ totals }: Span): number => totals.seconds || totals.elapsedSeconds || 0;

export const endOf = (span: Span): number => span.start + Math.max(timerOf(span), span.totals.elapsedSeconds ?? 0);

/** Some watches write the laps that were pressed and those they took by themselves, or one more for the whole. */
function withoutOverlaps<Kind extends Span>(spans: Kind[]): Kind[] {
  let end = -Infinity;
  const earliestEndFirst = spans.filter(({ start }) => isKnown(start)).sort((a, b) => endOf(a) - endOf(b));
  return earliestEndFirst.filter((span) => {
    if (span.start < end - SLACK_SECONDS) return false;
    end = span.start + timerOf(span);
    return true;
  });
}

/** One after the other. A span whose start is missing or too early starts where the one before has ended. */
export function inSequence<Kind extends Span>(spans: Kind[], start: number, availableSeconds: number): Kind[] {
  const areTooMany = sum(spans.map(timerOf)) > 1.2 * availableSeconds + SLACK_SECONDS;
  let before: Kind | undefined;
  return (areTooMany && spans.some(({ start }) => isKnown(start)) ? withoutOverlaps(spans) : spans).map((span) => {
    const earliest = before ? before.start + Math.max(0, timerOf(before) - SLACK_SECONDS) : -Infinity;
    before = span.start >= earliest ? span : { ...span, start: before ? endOf(before) : start };
    return before;
  });
}
