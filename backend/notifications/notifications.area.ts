import { refuse, success } from '../kit/answers.ts';
import type { Area } from '../kit/area.ts';
import { numberIn, optional, textIn } from '../kit/fields.ts';
import { NOTES_ASKED, NOTIFICATIONS_ASKED } from './events.ts';
import { currentOf, FROM_COACH, markRead, notifications } from './notifications.ts';

const PATH = '/athletesvcs/athlete/member-notifications';

export const notificationsArea: Area = {
  name: 'notifications',

  routes(router, context) {
    const { store } = context;

    router.athlete('GET', PATH, ({ caller }) => {
      context.events.raise(NOTIFICATIONS_ASKED, { athleteId: caller.id });
      return success(currentOf(store, caller.id));
    });

    router.athlete('GET', `${PATH}/all`, ({ caller, query }) => {
      const types = optional(textIn, query, 'notificationTypes')?.split(',');
      const size = Math.max(0, optional(numberIn, query, 'pageSize') ?? Infinity);
      const shown = () =>
        store
          .newestOf(notifications, caller.id)
          .filter(({ notificationType }) => types?.includes(notificationType) ?? true)
          .take(size)
          .toArray();
      context.events.raise(NOTES_ASKED, { notes: shown() });
      return success({ result: shown() });
    });

    // "All" means the coach's notes, which the client lists. Rewards stay unread until they have been shown.
    router.athlete('POST', `${PATH}/all/mark-as-read`, ({ caller }) => {
      markRead(store, caller.id, ({ notificationType }) => FROM_COACH.includes(notificationType));
      return success({});
    });

    router.athlete('POST', `${PATH}/:notificationId/mark-as-read`, ({ caller, params }) => {
      const notification = store.get(notifications, numberIn(params, 'notificationId'));
      if (notification?.memberId !== caller.id) refuse('This notification does not exist.', 404);
      store.put(notifications, { ...notification, notificationStatus: 'READ' });
      return success({});
    });
  },
};
