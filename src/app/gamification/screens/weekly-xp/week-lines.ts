import { XpBonusLabels } from '#core/constants/app-constants';
import { readDay } from '#core/time/days';
import { CREATURES } from '../../creatures';
import type { WeeklyXpBonus, XpBonusType, XpWeekScore } from '../../xp.records';

const LISTED = ['swim', 'bike', 'run'];
const HAS_ZONE = /T.*(Z|[+-]\d\d:?\d\d)$/;

/** Formats a date as "5/13". A time with a time zone is converted to UTC first. */
export function monthAndDay(value: string | number | null | undefined): string {
  const day = HAS_ZONE.test(String(value)) ? null : readDay(value);
  const date = new Date(day ?? value ?? NaN);
  return Number.isNaN(date.getTime()) ? '' : `${date.getUTCMonth() + 1}/${date.getUTCDate()}`;
}

export function sessionLinesOf(week: XpWeekScore | undefined) {
  return (week?.days ?? [])
    .flatMap((day) => day.sessionXp ?? [])
    .filter(({ sessionType }) => LISTED.includes(sessionType))
    .map((session) => ({ ...session, date: monthAndDay(session.date) }));
}

/** Returns the line of a bonus. A bonus of the type "SESSION" has a discipline instead of a name and a picture. */
export function bonusLineOf({ earnedType, earnedDate, earnedPoints, sessionType }: WeeklyXpBonus) {
  const type = earnedType in CREATURES ? (earnedType as XpBonusType) : undefined;
  return {
    name: type && XpBonusLabels[type],
    picture: type && CREATURES[type].picture,
    sessionType: sessionType ?? '',
    date: monthAndDay(earnedDate),
    earnedPoints,
  };
}
