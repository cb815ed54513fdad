import type { Area } from '../kit/area.ts';
import { readingRoutes } from './reading.routes.ts';
import { seedTraining } from './seed.ts';

export const scheduleArea: Area = {
  name: 'schedule',
  routes(router, context) {
    readingRoutes(router, context);
  },
  seed: seedTraining,
};
