import type { Area } from '../kit/area.ts';
import { SESSION_SAVED } from '../schedule/events.ts';
import { coachAccountRoutes } from './coach-account.routes.ts';
import { coachAthleteRoutes } from './coach-athletes.routes.ts';
import { coachNotificationRoutes } from './coach-notifications.routes.ts';
import { conversationRoutes } from './conversations.routes.ts';
import { seedCoaching } from './seed.ts';
import { announceChanges } from './session-news.ts';

export const coachingArea: Area = {
  name: 'coaching',
  seed: seedCoaching,

  listen(context) {
    context.events.on(SESSION_SAVED, ({ before, after, author }) => announceChanges(context, before, after, author));
  },

  routes(router, context) {
    coachAccountRoutes(router, context);
    coachAthleteRoutes(router, context);
    coachNotificationRoutes(router, context);
    conversationRoutes(router, context);
  },
};
