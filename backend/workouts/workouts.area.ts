import type { WorkoutExportOptions } from '#schedule/workout-export.records';
import { success } from '../kit/answers.ts';
import type { Area } from '../kit/area.ts';
import { choiceIn, numberIn } from '../kit/fields.ts';
import type { Call } from '../kit/router.ts';
import { sessionOf } from '../schedule/sessions.ts';
import { EXPORT_DISCIPLINES, optionsIn, preferencesFor, preferencesOf, savePreferences } from './export-preferences.ts';
import { availabilityOf, pushWorkout, VENDORS } from './platforms.ts';
import { workoutFile } from './workout-file.ts';

const SESSIONS = '/athletesvcs/athlete/sessions';
const PREFERENCES = '/athletesvcs/athlete/workout-preferences/:memberId';

/** Exports planned sessions as workouts for devices. */
export const workoutsArea: Area = {
  name: 'workouts',

  routes(router, context) {
    const { store } = context;
    const sessionIn = ({ caller, params }: Call) => sessionOf(store, caller.id, numberIn(params, 'sessionId'));
    const disciplineIn = ({ params }: Call) => choiceIn(params, 'discipline', EXPORT_DISCIPLINES);

    function download(call: Call, options: WorkoutExportOptions): Buffer {
      const { name, mediaType, bytes } = workoutFile(context, sessionIn(call), options);
      call.reply.type(mediaType).header('content-disposition', `attachment; filename="${name}"`);
      return bytes;
    }

    router.athlete('GET', `${PREFERENCES}/:discipline`, (call) =>
      success(preferencesOf(store, call.caller.id, disciplineIn(call))),
    );
    router.athlete('POST', `${PREFERENCES}/:discipline`, (call) =>
      success(savePreferences(store, call.caller.id, disciplineIn(call), call.body)),
    );
    router.athlete('GET', `${PREFERENCES}/session/:sessionId`, (call) =>
      success(preferencesFor(store, sessionIn(call))),
    );

    router.athlete('GET', `${SESSIONS}/:sessionId/workouts`, (call) => availabilityOf(context, sessionIn(call)));
    router.athlete('POST', `${SESSIONS}/:sessionId/workout/export`, (call) => download(call, optionsIn(call.body)));
    router.athlete('GET', `${SESSIONS}/:sessionId/workout/:format`, (call) => {
      const prefExportFileType = String(call.params['format']).toUpperCase();
      return download(call, optionsIn({ ...preferencesFor(store, sessionIn(call)), prefExportFileType }));
    });

    router.athlete('POST', `${SESSIONS}/pushworkout`, ({ caller, body }) => {
      const session = sessionOf(store, caller.id, numberIn(body, 'sessionId'));
      return { ...success({ msg: pushWorkout(context, session, choiceIn(body, 'vendorName', VENDORS)) }), code: 200 };
    });
  },
};
