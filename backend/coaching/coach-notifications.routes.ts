import type { CoachNotificationPage } from '#coaching/coach-notification.records';
import { containsText } from '#core/search';
import { athleteOf } from '../account/members.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { choiceIn, type Fields, numberIn, optional, textIn } from '../kit/fields.ts';
import type { Call, Router } from '../kit/router.ts';
import type { Store } from '../kit/store.ts';
import {
  categoryOf,
  coachesClock,
  coachNotificationOnWire,
  coachNotifications,
  conversationIdOf,
  inboxOf,
  nameForCoach,
  notificationIn,
  type StoredCoachNotification,
} from './coach-notifications.ts';
import { changeInterests } from './coaches.ts';
import { announceRaces } from './race-news.ts';
import { conversationFor } from '../notifications/conversations.ts';

const PATH = '/athletesvcs/coach/coach-notifications';

const switchIn = (params: Fields) => choiceIn(params, 'on', ['true', 'false']) === 'true';

function matcherOf(store: Store, query: Fields): (notification: StoredCoachNotification) => boolean {
  const status = optional(textIn, query, 'status') ?? 'ALL';
  const category = optional(textIn, query, 'notificationCategory');
  const search = String(query['searchText'] ?? '').trim();
  const nameOf = remember((memberId: number) => nameForCoach(store, memberId));
  // The results are remembered, since many notifications have the same athlete and title.
  const isFound = remember((text: string) => containsText(text, search));
  return (notification) =>
    (status === 'ALL' || notification.notificationStatus === status) &&
    (query['flagged'] !== 'true' || notification.notificationFlagged) &&
    (query['hasConversation'] !== 'true' || !!conversationIdOf(store, notification)) &&
    (!category || categoryOf(notification) === category) &&
    (!search || isFound(`${nameOf(notification.memberId)} ${notification.notificationTitle}`));
}

function remember<Question, Answer>(answer: (question: Question) => Answer): (question: Question) => Answer {
  const known = new Map<Question, Answer>();
  return (question) => {
    if (!known.has(question)) known.set(question, answer(question));
    return known.get(question)!;
  };
}

export function coachNotificationRoutes(router: Router, context: Context): void {
  const { store } = context;
  const namedIn = ({ caller, params }: Call) => notificationIn(store, caller.id, numberIn(params, 'notificationId'));

  function change(notifications: StoredCoachNotification[], changes: Partial<StoredCoachNotification>) {
    for (const notification of notifications) store.put(coachNotifications, { ...notification, ...changes });
    return success({});
  }

  router.coach('GET', PATH, ({ caller, query }): CoachNotificationPage => {
    announceRaces(context, caller.id);
    const clock = coachesClock(store, caller.id);
    const matching = inboxOf(store, caller.id).filter(matcherOf(store, query));
    if (query['notificationDisplayOrder'] === 'NEWEST_FIRST') matching.reverse();
    const size = numberIn(query, 'pageSize');
    const first = numberIn(query, 'pageNo') * size;
    const shown = matching.slice(first, first + size);
    return {
      result: shown.map((notification) => coachNotificationOnWire(store, notification, clock)),
      totalElements: matching.length,
    };
  });

  router.coach('PATCH', `${PATH}/read`, ({ caller }) =>
    change(
      inboxOf(store, caller.id).filter(({ notificationStatus }) => notificationStatus === 'UNREAD'),
      { notificationStatus: 'READ' },
    ),
  );

  router.coach('PATCH', `${PATH}/:notificationId/READ`, (call) =>
    change([namedIn(call)], { notificationStatus: 'READ' }),
  );

  router.coach('PATCH', `${PATH}/:notificationId/flagged/:on`, (call) =>
    change([namedIn(call)], { notificationFlagged: switchIn(call.params) }),
  );

  router.coach('PATCH', `${PATH}/:memberId/toggle/:on`, ({ params }) => {
    changeInterests(store, athleteOf(store, numberIn(params, 'memberId')).id, { activity: switchIn(params) });
    return success({});
  });

  router.coach('POST', `${PATH}/:notificationId/conversation/:conversationId`, (call) => {
    const notification = namedIn(call);
    const { id, athleteId } = conversationFor(store, call.caller, numberIn(call.params, 'conversationId'));
    if (athleteId !== notification.memberId) refuse('This conversation is with another athlete.');
    return change([notification], { conversationId: id });
  });
}
