import type { MemberTrainingPreferences } from '#preferences/training-preferences.records';
import { athleteOf } from '../account/members.ts';
import { saveChoices, trainingPreferencesOf, volumeOf } from '../account/training-choices.ts';
import { refusingWithList, success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { choiceIn, numberIn, optional } from '../kit/fields.ts';
import type { Router } from '../kit/router.ts';
import { volumeIn } from './volume.ts';

const TRAINING = '/athletesvcs/athlete/member-training-preferences/:athleteId';
const VOLUME = '/athletesvcs/member-volume-preference';

export function trainingRoutes(router: Router, context: Context): void {
  const { store } = context;

  router.member('GET', TRAINING, ({ params }) =>
    success(trainingPreferencesOf(athleteOf(store, numberIn(params, 'athleteId')))),
  );

  router.athlete('POST', TRAINING, ({ caller, body }) => {
    const athlete = athleteOf(store, caller.id);
    const sent = <const Choice>(name: string, choices: Choice[]) =>
      optional((fields) => choiceIn(fields, name, choices), body, name);
    const drills = sent('scheduleKpsDrills', ['ACTIVE', 'INACTIVE', 'UNAVAILABLE']);
    const training = {
      displayOtherActivities:
        sent('displayOtherActivities', ['ALL', 'NONE']) ?? athlete.training?.displayOtherActivities,
      // "UNAVAILABLE" can't be chosen: clients only send it back as they received it.
      scheduleKpsDrills: drills && drills !== 'UNAVAILABLE' ? drills : athlete.training?.scheduleKpsDrills,
    } satisfies Record<keyof MemberTrainingPreferences, unknown>;
    return success(trainingPreferencesOf(saveChoices(context, athlete, { training }, caller)));
  });

  router.athlete('GET', VOLUME, ({ caller }) => volumeOf(athleteOf(store, caller.id)));

  router.athlete('POST', VOLUME, ({ caller, body }) => {
    const volume = refusingWithList(() => volumeIn(body));
    return volumeOf(saveChoices(context, athleteOf(store, caller.id), { volume }, caller));
  });
}
