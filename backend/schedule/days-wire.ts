import { type Day, weekOf } from '#core/time/days';
import type { TrainingDay, TrainingWeek, UnlinkedFile } from '#schedule/schedule.records';
import type { Athlete } from '../account/members.ts';
import { hoursAndMinutes, wallTime, wireDay } from '../kit/clock.ts';
import type { Store } from '../kit/store.ts';
import { type DataFile, dataFiles } from '../recordings/data-files.ts';
import { type Phase, phaseOn } from './season/phases.ts';
import { dayNameOf, sessionToWire } from './session-wire.ts';
import { shownSessionsBetween } from './sessions.ts';

function unlinkedFileToWire({ id, discipline, day, startMinute, seconds }: DataFile): UnlinkedFile {
  return {
    trainingsessionFileMetaId: id,
    sessionType: discipline,
    dateTime: wallTime(day, startMinute),
    duration: hoursAndMinutes(seconds).replace(/^0/, ''),
  };
}

export function dayToWire(store: Store, athlete: Athlete, phases: Phase[], day: Day): TrainingDay {
  const phaseId = phaseOn(phases, day)?.id;
  const files = store.between(dataFiles, athlete.id, day, day);
  return {
    date: wireDay(day),
    phaseId,
    dayName: dayNameOf(day),
    internalDate: wallTime(day, 0),
    sessions: shownSessionsBetween(store, athlete, day, day).map((each) =>
      sessionToWire(store, athlete, each, phaseId),
    ),
    unlinkedFiles: files.filter(({ sessionId }) => !sessionId).map(unlinkedFileToWire),
  };
}

export function weekToWire(store: Store, athlete: Athlete, phases: Phase[], monday: Day): TrainingWeek {
  return {
    weekStart: wireDay(monday),
    phaseId: phaseOn(phases, monday)?.id,
    days: weekOf(monday).map((day) => dayToWire(store, athlete, phases, day)),
  };
}
