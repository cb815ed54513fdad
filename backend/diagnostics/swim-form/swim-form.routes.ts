import { FORM_TYPE_IDS, MINDSETS } from '#diagnostics/swim-form/form-types';
import { athleteOf } from '../../account/members.ts';
import { requirePerk } from '../../account/perks.ts';
import { success } from '../../kit/answers.ts';
import type { Context } from '../../kit/context.ts';
import { choiceIn, type Fields, rangeIn } from '../../kit/fields.ts';
import type { Router } from '../../kit/router.ts';
import type { Answers } from './classify.ts';
import { swimFormToWire } from './swim-form-wire.ts';
import { choosePrimary, saveAnswers } from './swim-forms.ts';

const SWIM_FORM = '/athletesvcs/athlete/swimform';

function answersIn(body: Fields): Answers {
  const yesOrNo = (name: string) => choiceIn(body, name, ['true', 'false']);
  const oneToTen = (name: string) => rangeIn(body, name, 1, 10).toFixed(0);
  return {
    swamInSwimTeam: yesOrNo('swamInSwimTeam'),
    swim400MetersWithoutStopping: yesOrNo('swim400MetersWithoutStopping'),
    outOfBreath: yesOrNo('outOfBreath'),
    openWaterSwim: yesOrNo('openWaterSwim'),
    swimSlowWithPullBuoy: yesOrNo('swimSlowWithPullBuoy'),
    breathBothSides: yesOrNo('breathBothSides'),
    swimMindSet: choiceIn(body, 'swimMindSet', MINDSETS),
    drivenRating: oneToTen('drivenRating'),
    threeStrokesProficient: oneToTen('threeStrokesProficient'),
    armsHitLanes: yesOrNo('armsHitLanes'),
    strokeRateActual: rangeIn(body, 'strokeRateActual', 1, 3).toFixed(1),
  };
}

export function swimFormRoutes(router: Router, context: Context): void {
  const { store } = context;

  router.athlete('POST', `${SWIM_FORM}/get`, ({ caller }) =>
    success(swimFormToWire(context, athleteOf(store, caller.id))),
  );

  router.athlete('POST', `${SWIM_FORM}/save`, ({ caller, body }) => {
    requirePerk(store, caller.id, 'SWIM_FORM_ANALYSIS');
    saveAnswers(context, caller.id, answersIn(body));
    return success({});
  });

  router.athlete('POST', `${SWIM_FORM}/:typeId`, ({ caller, params }) => {
    requirePerk(store, caller.id, 'SWIM_FORM_ANALYSIS');
    choosePrimary(context, caller.id, choiceIn(params, 'typeId', FORM_TYPE_IDS));
    return success({});
  });
}
