import { type Day, daysBetween, weekdayOf } from '#core/time/days';
import type { MondayMotivationVideo } from '#gamification/notification.records';

/** The application's own clip, marked as a demo. It stands in for all videos, as this back end has none. */
export const SAMPLE_CLIP = 'assets/media/sample-clip.mp4';
export const BONUS_CHIME = 'assets/media/bonus-chime.mp3';

const TITLES = ['Trust the Easy Days', 'One Session at a Time', 'Rest Is Training', 'Finish Strong'];

/** Returns the video for a Monday. Every Monday up to `today` has one. */
export function videoOf(mondayDate: Day, today: Day): MondayMotivationVideo | undefined {
  const isOut = weekdayOf(mondayDate) === 0 && mondayDate <= today;
  const week = Math.floor(daysBetween('1970-01-01', mondayDate) / 7);
  return isOut ? { mondayDate, title: TITLES.at(week % TITLES.length)!, url: SAMPLE_CLIP } : undefined;
}
