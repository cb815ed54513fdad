import { addDays } from '#core/time/days';
import { wireDay } from '../kit/clock.ts';
import type { Context } from '../kit/context.ts';
import type { Table } from '../kit/store.ts';
import { athletesOf, upcomingRacesOf } from './coach-athletes.ts';
import { notifyCoach } from './coach-notifications.ts';

const DAYS_AHEAD = 42;

const announcedRaces: Table<{ raceId: number }> = { name: 'announced-races', id: ({ raceId }) => raceId };

export function announceRacesOf(context: Context, athleteId: number): void {
  const { store, today } = context;
  const lastDay = addDays(today(athleteId), DAYS_AHEAD);
  for (const { id, name, day } of upcomingRacesOf(context, athleteId)) {
    if (day > lastDay || store.get(announcedRaces, id)) continue;
    store.put(announcedRaces, { raceId: id });
    notifyCoach(context, athleteId, {
      notificationType: 'SESSION_UPCOMING_RACE',
      notificationTitle: `Races soon: ${name}`,
      notificationActivityDetails: wireDay(day),
    });
  }
}

/** Announces upcoming races. Called whenever a coach's inbox is read, as the back end has no scheduled jobs. */
export function announceRaces(context: Context, coachId: number): void {
  for (const { id } of athletesOf(context.store, coachId)) announceRacesOf(context, id);
}
