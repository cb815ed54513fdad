import { TranslateHolder } from '#core/language/translate-holder';
import type { ScheduleDay, ScheduleSlot } from '../../weekly-schedule.records';

/** Returns a slot's entry for the list of changes, such as "TUESDAY Priority 2 Swim". */
export function getConfirmString(day: ScheduleDay, { priority, discipline }: ScheduleSlot): string {
  const sport = TranslateHolder.instant(`sessionType.${discipline}`);
  return `${day} ${TranslateHolder.instant('preferences.schedule.priority')} ${priority} ${sport}`;
}

/** Adds a slot's entry in place of its `former` one, so that only the last day is listed after several moves. */
export function withEntry(entries: readonly string[], entry: string, former?: string): string[] {
  return [...new Set([...entries.filter((other) => other !== former), entry])];
}

export function confirmationMsgOf(entries: readonly string[]): string {
  if (!entries.length) return '';
  const subject = entries.length > 2 ? TranslateHolder.instant('preferences.schedule.title') : entries.join(' & ');
  return subject + TranslateHolder.instant('preferences.schedule.scheduleUpdateMsg');
}
