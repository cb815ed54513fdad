import type { Area } from '../kit/area.ts';
import { geneticsRoutes } from './genetics/genetics.routes.ts';
import { seedDiagnostics } from './seed.ts';
import { swimFormRoutes } from './swim-form/swim-form.routes.ts';
import { trainingRoutes } from './training.routes.ts';

/** Serves training stress and ratings, the genetic results and the swim form. */
export const diagnosticsArea: Area = {
  name: 'diagnostics',
  seed: seedDiagnostics,

  routes(router, context) {
    trainingRoutes(router, context);
    geneticsRoutes(router, context);
    swimFormRoutes(router, context);
  },
};
