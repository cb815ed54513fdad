import { addDays } from '#core/time/days';
import { DANIEL, PRIYA, TOM } from '../account/people.ts';
import type { Context } from '../kit/context.ts';
import { FROM_COACH, markRead } from '../notifications/notifications.ts';
import { type Session, sessions, sessionsBetween } from '../schedule/sessions.ts';
import { coachNotifications, inboxOf, notifyCoach } from './coach-notifications.ts';
import { conversationAbout, markMessagesRead, openConversation } from '../notifications/conversations.ts';
import { announceRacesOf } from './race-news.ts';
import { at, DAY, endOf, MINUTE } from './seed-clock.ts';
import { fillInbox } from './seed-inbox.ts';
import { STORIES, type Story } from './seed-stories.ts';
import { addMessage, announceChanges } from './session-news.ts';

function sessionFor({ store, today }: Context, athleteId: number, { about, upcoming }: Story): Session | undefined {
  const [from, to] = upcoming ? [0, 7] : [-14, -1];
  const found = sessionsBetween(
    store,
    athleteId,
    addDays(today(athleteId), from),
    addDays(today(athleteId), to),
  ).filter(({ type, completion }) => type === about && (upcoming ? !completion : completion));
  return found.at(upcoming ? 0 : -1);
}

function readEverything({ store }: Context, { id, athleteId }: Session): void {
  for (const readerId of [athleteId, DANIEL.id]) {
    const conversation = conversationAbout(store, athleteId, id);
    const messageIds = conversation?.messages.map(({ conversationMessageId }) => conversationMessageId) ?? [];
    if (conversation) markMessagesRead(store, conversation, readerId, messageIds);
  }
  markRead(store, athleteId, (news) => news.referenceId === id && FROM_COACH.includes(news.notificationType));
  for (const notification of inboxOf(store, DANIEL.id)) {
    if (notification.notificationTypeUniqueId !== id) continue;
    store.put(coachNotifications, { ...notification, notificationStatus: 'READ' });
  }
}

function tell(context: Context, session: Session, story: Story): void {
  const { store } = context;
  const { id, athleteId } = session;
  const { athleteNote, coachNote, messages = [] } = story;
  const edit = (changes: Partial<Session>) => (then: Context) => {
    const before = store.get(sessions, id);
    announceChanges(then, before, store.put(sessions, { ...before!, ...changes }));
  };
  const write =
    ([by, text]: (typeof messages)[number]) =>
    (then: Context) => {
      const conversation = openConversation(store, athleteId, DANIEL.id, id);
      const [participantId, participantType] =
        by === 'coach' ? [DANIEL.id, 'COACH' as const] : [athleteId, 'MEMBER' as const];
      addMessage(then, conversation, { participantId, participantType }, `<p>${text}</p>`);
    };
  const steps = [
    ...(athleteNote ? [edit({ athleteNote: encodeURI(athleteNote) })] : []),
    ...(coachNote ? [edit({ coachNote: `<p>${coachNote}</p>` })] : []),
    ...messages.map(write),
  ];

  const pause = 37 * MINUTE;
  const latestStart = context.now().getTime() - (steps.length + 1) * pause;
  steps.forEach((step, index) => {
    readEverything(context, session);
    step(at(context, Math.min(endOf(store, session), latestStart) + (index + 1) * pause));
  });
  if (!story.unread) readEverything(context, session);
}

function fillPortal(context: Context): void {
  const { store, today } = context;
  const daysAgo = (days: number) => at(context, context.now().getTime() - days * DAY);

  for (const { id } of STORIES.keys()) {
    for (const session of sessionsBetween(store, id, addDays(today(id), -2), today(id))) {
      const finished = at(context, Math.min(endOf(store, session), context.now().getTime()));
      announceChanges(finished, { ...session, completion: undefined }, session);
    }
    announceRacesOf(daysAgo(1.2), id);
  }
  notifyCoach(daysAgo(3.1), TOM.id, {
    notificationType: 'ATHLETE_PREFERENCE_CHANGED',
    notificationTitle: 'Changed the day off',
    notificationActivityDetails: 'From Monday to Friday',
  });
  notifyCoach(daysAgo(5.9), PRIYA.id, {
    notificationType: 'ATHLETE_ASSIGNED',
    notificationTitle: 'Is now your athlete',
  });
}

export function seedCoaching(context: Context): void {
  fillPortal(context);
  for (const [athlete, stories] of STORIES) {
    for (const story of stories) {
      const session = sessionFor(context, athlete.id, story);
      if (session) tell(context, session, story);
    }
  }
  fillInbox(context);
}
