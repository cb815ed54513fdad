import { createHash } from 'node:crypto';
import type { WeekdayId } from '#core/profile/profile.records';
import type { DaySchedule, ScheduleDay } from '#preferences/weekly-schedule.records';
import { type Athlete, athleteOf } from '../../account/members.ts';
import { refuse, refusingWithList } from '../../kit/answers.ts';
import { hoursAndMinutes } from '../../kit/clock.ts';
import type { Context } from '../../kit/context.ts';
import { choiceIn, type Fields, fieldsOf, numberIn, optional, textIn } from '../../kit/fields.ts';
import type { Router } from '../../kit/router.ts';
import { weekdayName, WEEKDAYS } from '../../kit/weekdays.ts';
import { type Choices, trainingDaysIn, usualChoices } from './choices.ts';
import { fixedDayOf, layPattern, type Slot } from './pattern.ts';
import { addWeeks, phaseOn } from './phases.ts';
import { followChoices } from './planner.ts';
import { phasesOf } from './seasons.ts';

const SCHEDULE = '/athletesvcs/member-schedule-preference';

export function patternRoutes(router: Router, context: Context): void {
  const { store, today } = context;

  /** Returns the choices for next week, which is when a saved schedule usually takes effect. */
  function choicesOf(athlete: Athlete): Choices {
    const phase = phaseOn(phasesOf(store, athlete.id), addWeeks(today(athlete.id), 1));
    return { ...usualChoices(athlete), preparesRace: !!phase?.race };
  }

  router.athlete('GET', SCHEDULE, ({ caller }) => patternToWire(choicesOf(athleteOf(store, caller.id))));

  router.athlete('POST', SCHEDULE, ({ caller, body }) => {
    const before = athleteOf(store, caller.id);
    const wishes = refusingWithList(() => wishesIn(body, choicesOf(before)));
    return patternToWire(choicesOf(followChoices(context, before, { ...before, ...wishes })));
  });
}

const wireName = (weekday: WeekdayId) => weekdayName(weekday).toUpperCase() as ScheduleDay;

/**
 * Returns an id for the choices from which a weekly schedule was made. Clients send it back when they save a schedule,
 * so that a schedule from former choices is recognised.
 */
function patternIdOf({ wishes, wishedFor, k2v, ...layout }: Choices): string {
  return createHash('sha256').update(JSON.stringify(layout)).digest('hex').slice(0, 12);
}

function patternToWire(choices: Choices): DaySchedule[] {
  const { dayOff, bikeLongSessionDay, runLongSessionDay } = choices;
  const pattern = layPattern(choices);
  const placeOf = ({ kind }: Slot) => choices.wishes[kind.name]?.place ?? pattern.length;
  return WEEKDAYS.map((weekday) => ({
    day: wireName(weekday),
    patternId: patternIdOf(choices),
    madeFor: { dayOff, bikeLongSessionDay, runLongSessionDay },
    sessions: pattern
      .filter((slot) => slot.weekday === weekday)
      .sort((one, other) => placeOf(one) - placeOf(other) || one.startMinute - other.startMinute)
      .map(({ discipline, priority, startMinute, indoor }) => ({
        discipline,
        priority,
        startTime: hoursAndMinutes(startMinute * 60),
        environment: indoor ? 'INDOOR' : 'OUTDOOR',
        isEdited: false,
        isOpen: false,
      })),
  }));
}

interface SentSlot extends Pick<Slot, 'priority' | 'weekday' | 'startMinute' | 'indoor'> {
  discipline: string;
  place: number;
}

const isSameSlot = (sent: SentSlot, slot: Slot) =>
  sent.discipline === slot.discipline && sent.priority === slot.priority;

function startIn(slot: Fields): number {
  const [, hour, minute] =
    /^([01]?\d|2[0-3]):([0-5]\d)(?::[0-5]\d)?$/.exec(String(slot['startTime'])) ??
    refuse('Please give every session a valid start time.');
  return Number(hour) * 60 + Number(minute);
}

function slotsIn(days: Fields[]): SentSlot[] {
  return WEEKDAYS.flatMap((weekday) => {
    const day = days.find((each) => each['day'] === wireName(weekday));
    const slots = day && days.length === 7 ? (day['sessions'] ?? []) : refuse('The schedule must hold all seven days.');
    if (!Array.isArray(slots)) refuse('"sessions" must be a list.');
    return slots.map(fieldsOf).map((slot, place) => ({
      discipline: textIn(slot, 'discipline'),
      priority: numberIn(slot, 'priority'),
      weekday,
      place,
      startMinute: startIn(slot),
      indoor: choiceIn(slot, 'environment', ['OUTDOOR', 'INDOOR']) === 'INDOOR',
    }));
  });
}

function requirePattern(sent: SentSlot[], pattern: Slot[], choices: Choices): void {
  const otherSlots = 'These are not the sessions of your week. Please open your schedule again.';
  if (sent.length !== pattern.length) refuse(otherSlots);
  for (const slot of pattern) {
    const { weekday, discipline } = sent.find((each) => isSameSlot(each, slot)) ?? refuse(otherSlots);
    if (weekday !== (fixedDayOf(slot.kind, choices) ?? weekday)) {
      refuse('The long sessions and the run after the long ride stay on your long session days.');
    }
    if (weekday === choices.dayOff) {
      refuse(`${weekdayName(weekday)} is your day off. Choose another day for the session, or another day off first.`);
    }
    if (sent.filter((each) => each.weekday === weekday && each.discipline === discipline).length > 1) {
      refuse(`${weekdayName(weekday)} can hold only one ${discipline} session.`);
    }
  }
}

function wishesIn(body: unknown, choices: Choices): Pick<Athlete, 'slotWishes' | 'wishedFor'> {
  const days = Array.isArray(body) ? body.map(fieldsOf) : [];
  const sent = slotsIn(days);
  const pattern = layPattern(choices);
  // The preferences card saves days and volume first, and then the weekly schedule as it was before that. Keep only
  // those parts of such an outdated schedule that still fit.
  const isOvertaken = days.every(({ patternId }) => patternId && patternId !== patternIdOf(choices));
  if (!isOvertaken) requirePattern(sent, pattern, choices);

  const wishFor = (slot: Slot) => sent.find((each) => isSameSlot(each, slot));
  const { wishes: former, wishedFor } = choices;
  // The weekdays from before a change of the training days stay stored until a session is given another one.
  const keepsDays = wishedFor && pattern.every((slot) => wishFor(slot)?.weekday === slot.weekday);
  const slotWishes = { ...former };
  for (const slot of pattern) {
    const wish = wishFor(slot);
    if (!wish) continue;
    const { place, startMinute, indoor } = wish;
    const weekday = keepsDays ? former[slot.kind.name]?.weekday : wish.weekday;
    const isOwnTime = slot.isOwnTime || startMinute !== slot.startMinute;
    slotWishes[slot.kind.name] = { weekday, place, indoor, ...(isOwnTime && { startMinute }) };
  }
  const madeFor = optional((day, name) => trainingDaysIn(fieldsOf(day[name])), days[0]!, 'madeFor');
  return { slotWishes, wishedFor: keepsDays ? wishedFor : madeFor };
}
