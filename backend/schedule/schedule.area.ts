import { CHOICES_SAVED } from '../account/training-choices.ts';
import type { Area } from '../kit/area.ts';
import { addingRoutes } from './adding.routes.ts';
import { arrangingRoutes } from './arranging.routes.ts';
import { calendarFeedRoutes } from './calendar-feed.ts';
import { editingRoutes } from './editing.routes.ts';
import { fileRoutes } from './file.routes.ts';
import { linkingRoutes } from './linking.routes.ts';
import { readingRoutes } from './reading.routes.ts';
import { followChoices } from './season/planner.ts';
import { seasonRoutes } from './season/season.routes.ts';
import { seedSeasons } from './season/seed.ts';
import { seedFurtherTraining } from './seed-further.ts';
import { seedTraining } from './seed.ts';

export const scheduleArea: Area = {
  name: 'schedule',
  routes(router, context) {
    seasonRoutes(router, context);
    calendarFeedRoutes(router, context);
    for (const add of [readingRoutes, addingRoutes, editingRoutes, arrangingRoutes, linkingRoutes, fileRoutes]) {
      add(router, context);
    }
  },
  listen(context) {
    context.events.on(CHOICES_SAVED, ({ before, after }) => followChoices(context, before, after));
  },
  seed(context) {
    seedSeasons(context);
    seedTraining(context);
    seedFurtherTraining(context);
  },
};
