import type { CoachNotification, CoachNotificationPage } from '#coaching/coach-notification.records';
import { containsText } from '#core/search';
import { athleteOf } from '../account/members.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { choiceIn, type Fields, numberIn, optional, textIn } from '../kit/fields.ts';
import type { Call, Router } from '../kit/router.ts';
import {
  coachesClock,
  coachNotificationOnWire,
  coachNotifications,
  inboxOf,
  type StoredCoachNotification,
} from './coach-notifications.ts';
import { changeInterests } from './coaches.ts';
import { announceRaces } from './race-news.ts';
import { conversationFor } from '../notifications/conversations.ts';

const PATH = '/athletesvcs/coach/coach-notifications';

const switchIn = (params: Fields) => choiceIn(params, 'on', ['true', 'false']) === 'true';

function matcherOf(query: Fields): (notification: CoachNotification) => boolean {
  const status = optional(textIn, query, 'status') ?? 'ALL';
  const category = optional(textIn, query, 'notificationCategory');
  const search = String(query['searchText'] ?? '').trim();
  return (notification) =>
    (status === 'ALL' || notification.notificationStatus === status) &&
    (query['flagged'] !== 'true' || notification.notificationFlagged) &&
    (query['hasConversation'] !== 'true' || !!notification.conversationId) &&
    (!category || notification.notificationCategory === category) &&
    containsText(`${notification.memberName} ${notification.notificationTitle}`, search);
}

export function coachNotificationRoutes(router: Router, context: Context): void {
  const { store } = context;
  const namedIn = ({ caller, params }: Call) =>
    inboxOf(store, caller.id).find(({ notificationId }) => notificationId === numberIn(params, 'notificationId')) ??
    refuse('This notification does not exist.', 404);

  function change(notifications: StoredCoachNotification[], changes: Partial<StoredCoachNotification>) {
    for (const notification of notifications) store.put(coachNotifications, { ...notification, ...changes });
    return success({});
  }

  router.coach('GET', PATH, ({ caller, query }): CoachNotificationPage => {
    announceRaces(context, caller.id);
    const clock = coachesClock(store, caller.id);
    const matching = inboxOf(store, caller.id)
      .map((notification) => coachNotificationOnWire(store, notification, clock))
      .filter(matcherOf(query));
    if (query['notificationDisplayOrder'] === 'NEWEST_FIRST') matching.reverse();
    const size = numberIn(query, 'pageSize');
    const first = numberIn(query, 'pageNo') * size;
    return { result: matching.slice(first, first + size), totalElements: matching.length };
  });

  router.coach('PATCH', `${PATH}/read`, ({ caller }) =>
    change(inboxOf(store, caller.id), { notificationStatus: 'READ' }),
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
