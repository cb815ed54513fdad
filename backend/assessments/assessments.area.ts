import { CHOICES_SAVED } from '../account/training-choices.ts';
import type { Area } from '../kit/area.ts';
import { SESSION_FILES_CHANGED, SESSION_SAVED } from '../schedule/events.ts';
import { historyRoutes } from './history.routes.ts';
import { intensitiesRoutes } from './intensities.routes.ts';
import { workOutAnew } from './record.ts';
import { seedAssessments } from './seed.ts';
import { followSession } from './waiting.ts';

export const assessmentsArea: Area = {
  name: 'assessments',
  seed: seedAssessments,

  routes(router, context) {
    historyRoutes(router, context);
    intensitiesRoutes(router, context);
  },

  listen(context) {
    const { store, events } = context;
    events.on(SESSION_SAVED, ({ after }) => followSession(store, after));
    events.on(SESSION_FILES_CHANGED, (session) => followSession(store, session));
    events.on(CHOICES_SAVED, ({ before, after }) => {
      const isCorrected = (['dob', 'gender', 'weight'] as const).some(
        (name) => before.profile[name] !== after.profile[name],
      );
      if (isCorrected) workOutAnew(context, before);
    });
  },
};
