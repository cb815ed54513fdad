import { type Day, dayOfStamp } from '#core/time/days';
import type { Sport, SportOrComposite, TavrinWeek } from './stress.records';

export const SPORTS: Sport[] = ['swim', 'bike', 'run'];

/** Null leaves a gap in a chart. */
export type Amount = number | null;

export const amountOf = (sent: unknown): Amount => (sent == null || sent === '' ? null : Number(sent));

export const toTenth = (value: number): number => Math.round(value * 10) / 10;

/** Adds up amounts, ignoring null. If there are only nulls, the sum is null, too. */
export function sumOf(amounts: Amount[]): Amount {
  const known = amounts.filter((amount) => amount !== null);
  return amounts.length && !known.length ? null : known.reduce((sum, amount) => sum + amount, 0);
}

/** Returns the Tavrin score for each day. A Monday has the score of its week, and the other days have none. */
export function scoresOn(days: Day[], weeks: TavrinWeek[], of: SportOrComposite): Amount[] {
  const byMonday = new Map(weeks.map((week) => [dayOfStamp(week.startDateOfWeek), week.tavrinScores?.[of]]));
  return days.map((day) => amountOf(byMonday.get(day)));
}
