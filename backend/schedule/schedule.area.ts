import type { Area } from '../kit/area.ts';
import { addingRoutes } from './adding.routes.ts';
import { arrangingRoutes } from './arranging.routes.ts';
import { editingRoutes } from './editing.routes.ts';
import { fileRoutes } from './file.routes.ts';
import { linkingRoutes } from './linking.routes.ts';
import { readingRoutes } from './reading.routes.ts';
import { seasonRoutes } from './season/season.routes.ts';
import { seedSeasons } from './season/seed.ts';
import { seedFurtherTraining } from './seed-further.ts';
import { seedTraining } from './seed.ts';

export const scheduleArea: Area = {
  name: 'schedule',
  routes(router, context) {
    seasonRoutes(router, context);
    for (const add of [readingRoutes, addingRoutes, editingRoutes, arrangingRoutes, linkingRoutes, fileRoutes]) {
      add(router, context);
    }
  },
  seed(context) {
    seedSeasons(context);
    seedTraining(context);
    seedFurtherTraining(context);
  },
};
