import { CHOICES_SAVED } from '../account/training-choices.ts';
import type { Area } from '../kit/area.ts';
import { NOTES_ASKED } from '../notifications/events.ts';
import { SESSION_SAVED } from '../schedule/events.ts';
import { announceChoices } from './choice-news.ts';
import { coachAccountRoutes } from './coach-account.routes.ts';
import { coachAthleteRoutes } from './coach-athletes.routes.ts';
import { coachNotificationRoutes } from './coach-notifications.routes.ts';
import { conversationRoutes } from './conversations.routes.ts';
import { directoryRoutes } from './directory.routes.ts';
import { drawingRoutes } from './drawings.ts';
import { seedDirectory } from './seed-directory.ts';
import { seedCoaching } from './seed.ts';
import { announceChanges, followMovedSessions } from './session-news.ts';

export const coachingArea: Area = {
  name: 'coaching',

  seed(context) {
    seedCoaching(context);
    seedDirectory(context);
  },

  listen(context) {
    context.events.on(CHOICES_SAVED, ({ before, after, author }) => announceChoices(context, before, after, author));
    context.events.on(NOTES_ASKED, ({ notes }) => followMovedSessions(context.store, notes));
    context.events.on(SESSION_SAVED, ({ before, after, author }) => announceChanges(context, before, after, author));
  },

  routes(router, context) {
    coachAccountRoutes(router, context);
    coachAthleteRoutes(router, context);
    coachNotificationRoutes(router, context);
    conversationRoutes(router, context);
    directoryRoutes(router, context);
    drawingRoutes(router, context);
  },
};
