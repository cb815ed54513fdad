import { editsOf, isAlike } from '#core/edits';
import { isTrue } from '#core/flag';
import type { DaySchedule, ScheduleDay, ScheduleSlot } from './weekly-schedule.records';

/** A position in the week: the number of the weekday, Monday being 0, and the index among that day's slots. */
export interface SlotPlace {
  day: number;
  index: number;
}

const DAYS: ScheduleDay[] = ['MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY', 'SUNDAY'];

const slotOf = (slot: ScheduleSlot): ScheduleSlot =>
  slot.isOpen == null ? slot : { ...slot, isOpen: isTrue(slot.isOpen) };

export function inWeekOrder(week: readonly DaySchedule[]): DaySchedule[] {
  return week
    .map((day) => ({ ...day, sessions: (day.sessions ?? []).map(slotOf) }))
    .sort((one, other) => DAYS.indexOf(one.day) - DAYS.indexOf(other.day));
}

const is = (discipline: ScheduleSlot['discipline'], priority: number) => (slot: ScheduleSlot) =>
  slot.discipline === discipline && Number(slot.priority) === Number(priority);

const isLongRide = is('bike', 1);
const isHardRide = is('bike', 2);
const isLongRun = is('run', 1);
const isHardRun = is('run', 2);
const isRunAfterLongRide = is('run', 3);
const isRunAfterHardRide = is('run', 4);

export const isLongSession = (slot: ScheduleSlot): boolean => isLongRide(slot) || isLongRun(slot);

export const slotAt = (week: readonly DaySchedule[], { day, index }: SlotPlace): ScheduleSlot =>
  week[day]!.sessions[index]!;

/** Whether the slot at `from` may move to the day `toDay`. `stored` is the week without the member's unsaved edits. */
export function checkPredicateRules(
  week: readonly DaySchedule[],
  stored: readonly DaySchedule[],
  from: SlotPlace,
  toDay: number,
): boolean {
  const slot = slotAt(week, from);
  const [source, target] = [week[from.day]!.sessions, week[toDay]!.sessions];
  const isOfSameSport = ({ discipline }: ScheduleSlot) => discipline === slot.discipline;
  const isSame = is(slot.discipline, slot.priority);
  const otherDays = week.flatMap(({ sessions }, day) =>
    day === from.day ? [] : sessions.filter(isOfSameSport).map(() => day),
  );

  return !(
    toDay === from.day ||
    stored[toDay]?.sessions.some((former) => isOfSameSport(former) && !isSame(former)) ||
    target.some(isOfSameSport) ||
    (isHardRide(slot) && target.some(isLongRun)) ||
    (isHardRun(slot) && target.some(isLongRide)) ||
    (isRunAfterLongRide(slot) && source.some(isLongRide)) ||
    (isRunAfterHardRide(slot) && source.some(isHardRide)) ||
    // If a sport has only two sessions a week, there must be a day between them, even across Sunday and Monday.
    (otherDays.length === 1 && [1, 6].includes(Math.abs(otherDays[0]! - toDay)))
  );
}

/** Moves a slot. If it is the hard ride, the run that follows it on the same day moves, too. */
export function withSlotMoved(week: readonly DaySchedule[], from: SlotPlace, to: SlotPlace): DaySchedule[] {
  const slot = slotAt(week, from);
  const moving = [slot, ...(isHardRide(slot) ? week[from.day]!.sessions.filter(isRunAfterHardRide) : [])];
  return week.map((schedule, day) => {
    const sessions = schedule.sessions.filter((other) => !moving.includes(other));
    if (day === to.day) sessions.splice(to.index, 0, ...moving);
    return { ...schedule, sessions };
  });
}

/** Changes the slot at `place`, or every slot if `place` is omitted. */
export function withSlotChanged(
  week: readonly DaySchedule[],
  changes: Partial<ScheduleSlot>,
  place?: SlotPlace,
): DaySchedule[] {
  const chosen = place && slotAt(week, place);
  return week.map((schedule) => ({
    ...schedule,
    sessions: schedule.sessions.map((slot) => (!chosen || slot === chosen ? { ...slot, ...changes } : slot)),
  }));
}

const placesIn = (week: DaySchedule[]) =>
  week.flatMap(({ sessions }, day) => sessions.map((slot, index) => ({ slot, day, index })));

/** Applies the member's edits, which are the differences between `before` and `edited`, to the stored week. */
export function withSlotEdits(stored: DaySchedule[], before: DaySchedule[], edited: DaySchedule[]): DaySchedule[] {
  if (isAlike(stored, before)) return edited;
  return placesIn(edited).reduce((week, { slot, day, index }) => {
    const isSame = is(slot.discipline, slot.priority);
    const [former, now] = [before, week].map((each) => placesIn(each).find((place) => isSame(place.slot)));
    // A slot that was removed from the stored pattern meanwhile stays removed.
    if (!former || !now) return week;
    const changed = withSlotChanged(week, editsOf(former.slot, slot), now);
    return former.day === day ? changed : withSlotMoved(changed, now, { day, index });
  }, stored);
}
