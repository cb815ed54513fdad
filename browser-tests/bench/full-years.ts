/*
 * Fills a seeded store with enough past training, notes and coach news to make its lists long. An
 * athlete's recent sessions serve as the pattern and are copied into earlier blocks of 56 days,
 * for Marta and for 266 new athletes of Daniel's. Marta's copies supply the sessions that her
 * notes and the coach's news refer to, so they have to be made first.
 */
import { addDays, type Day } from '#core/time/days';
import { FURTHER_ATHLETES } from '../../backend/account/further-people.ts';
import { accountOf, accounts, athleteOf, athletes } from '../../backend/account/members.ts';
import { DANIEL, MARTA } from '../../backend/account/people.ts';
import { subscriptionOf, subscriptions } from '../../backend/account/subscriptions.ts';
import { assessments } from '../../backend/assessments/entries.ts';
import { type CoachNews, coachNotifications } from '../../backend/coaching/coach-notifications.ts';
import type { Context } from '../../backend/kit/context.ts';
import { notify } from '../../backend/notifications/notifications.ts';
import { type Session, sessions, sessionsBetween } from '../../backend/schedule/sessions.ts';

const FIVE_YEARS = 5 * 365;
const HALF_A_YEAR = 182;
const COACHED = 266;
const COACH_NEWS = 100_000;
const UNREAD = 10_000;
const NOTES = 1200;
/** The training of the last so many days is copied again and again, into the years before it. */
const SEASON = 56;
const FIRST_ID = 100_000;

/**
 * Adds years of use to a seeded store: Marta has trained for five years, and her coach Daniel has many athletes who
 * have trained for half a year.
 */
export function fillYears(context: Context): void {
  const { store } = context;
  // One counter numbers the new sessions, athletes, assessments and news, so no two of these share
  // an id.
  let lastId = FIRST_ID;

  // Copies a block of sessions backwards in whole blocks and drops the rest: 1825 days give 32
  // copies, and the 126 days left for a new athlete give 2. As 56 days are eight weeks, a copy
  // keeps its weekday.
  function repeat(past: Session[], athleteId: number, days: number): Session[] {
    const before = (day: Day, seasons: number) => addDays(day, -seasons * SEASON);
    return Array.from({ length: Math.floor(days / SEASON) }, (_, seasons) =>
      past.map((session) => {
        const copy = { ...session, id: lastId++, athleteId, day: before(session.day, seasons + 1), slot: undefined };
        return store.put(sessions, copy);
      }),
    ).flat();
  }

  // The block ends yesterday, so its 56 days do not overlap the first copy, which is moved back by
  // exactly 56.
  const pastOf = (id: number) => {
    const today = context.today(id);
    return sessionsBetween(store, id, addDays(today, -SEASON), addDays(today, -1));
  };

  function addAthlete(index: number): number {
    // The 266 athletes share 30 models: index 31 uses the same one as index 1, and the index in
    // the last name tells them apart.
    const model = FURTHER_ATHLETES[index % 30]!.id;
    const id = lastId++;
    const { profile, ...athlete } = athleteOf(store, model);
    const lastName = `${profile.lastName}-${index}`;
    store.put(accounts, { ...accountOf(store, model), id, email: `athlete-${id}@example.com` });
    store.put(athletes, { ...athlete, id, profile: { ...profile, athleteId: id, lastName }, coachId: DANIEL.id });
    store.put(subscriptions, { ...subscriptionOf(store, model), athleteId: id });
    const past = pastOf(model).map((session) => store.put(sessions, { ...session, id: lastId++, athleteId: id }));
    repeat(past, id, HALF_A_YEAR - SEASON);
    return id;
  }

  store.transaction(() => {
    const trained = repeat(pastOf(MARTA.id), MARTA.id, FIVE_YEARS);
    for (const entry of store.ownedBy(assessments, MARTA.id)) {
      for (let year = 1; year <= 5; year++) {
        store.put(assessments, { ...entry, id: lastId++, day: addDays(entry.day, -365 * year) });
      }
    }
    // Takes the first 1200 copies, which needs at least 38 sessions in Marta's block, as 32 copies
    // of 37 make only 1184. Odd indexes become coach notes and even ones rewards.
    for (let index = 0; index < NOTES; index++) {
      const session = trained[index]!;
      const notificationData = { sessionDate: session.day, sessionTitle: session.title, note: '<p>Well done.</p>' };
      notify(context, MARTA.id, {
        ...{ notificationStatus: 'READ', dateCreated: `${session.day}T18:00:00.000Z`, notificationData },
        ...(index % 2 ? { notificationType: 'SESSION_COACH_NOTE', referenceId: session.id } : TOLD_REWARD),
      });
    }

    const coached = Array.from({ length: COACHED }, (_, index) => addAthlete(index));
    const until = context.now().getTime();
    // The news is 20 minutes apart and runs from oldest to newest: index 0 lies 2,000,000 minutes
    // back, nearly four years, and the last one 20 minutes. The last 10,000 are unread.
    for (let index = 0; index < COACH_NEWS; index++) {
      const memberId = coached[index % COACHED]!;
      store.put(coachNotifications, {
        ...NEWS[index % NEWS.length]!,
        notificationTypeUniqueId: trained[index % trained.length]!.id,
        notificationId: lastId++,
        coachId: DANIEL.id,
        memberId,
        created: new Date(until - (COACH_NEWS - index) * 20 * 60_000).toISOString(),
        notificationStatus: index < COACH_NEWS - UNREAD ? 'READ' : 'UNREAD',
        notificationFlagged: index % 100 === 0,
      });
    }
  });
}

const TOLD_REWARD = { notificationType: 'TAVRIN_XP_BONUS' } as const;
const NEWS: CoachNews[] = [
  { notificationType: 'SESSION_COMPLETED', notificationTitle: 'Completed Endurance Ride' },
  { notificationType: 'SESSION_COMPLETED', notificationTitle: 'Completed Threshold Run' },
  { notificationType: 'SESSION_NOTE_ADDED', notificationTitle: 'Left a note on Long Run' },
  { notificationType: 'ATHLETE_PREFERENCE_CHANGED', notificationTitle: 'Changed the day off' },
];
