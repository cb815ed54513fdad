import type { LanguageCode } from '#core/profile/profile.records';
import { FORM_TYPE_IDS, MINDSETS } from '#diagnostics/swim-form/form-types';
import { athleteOf } from '../../account/members.ts';
import { requirePerk } from '../../account/perks.ts';
import { refuse, success } from '../../kit/answers.ts';
import type { Context } from '../../kit/context.ts';
import { choiceIn, type Fields, isAbsent, rangeIn } from '../../kit/fields.ts';
import { languageOf } from '../../kit/language.ts';
import type { Router } from '../../kit/router.ts';
import type { Answers } from './classify.ts';
import { swimFormToWire } from './swim-form-wire.ts';
import { choosePrimary, saveAnswers } from './swim-forms.ts';

const SWIM_FORM = '/athletesvcs/athlete/swimform';

const INCOMPLETE = {
  en: 'Please answer every question.',
  es: 'Responde a todas las preguntas.',
  de: 'Bitte beantworte alle Fragen.',
};

function answersIn(body: Fields, language: LanguageCode): Answers {
  const answered = (name: string) => (isAbsent(body[name]) ? refuse(INCOMPLETE[language]) : name);
  const yesOrNo = (name: string) => choiceIn(body, answered(name), ['true', 'false']);
  const oneToTen = (name: string) => rangeIn(body, answered(name), 1, 10).toFixed(0);
  return {
    swamInSwimTeam: yesOrNo('swamInSwimTeam'),
    swim400MetersWithoutStopping: yesOrNo('swim400MetersWithoutStopping'),
    outOfBreath: yesOrNo('outOfBreath'),
    openWaterSwim: yesOrNo('openWaterSwim'),
    swimSlowWithPullBuoy: yesOrNo('swimSlowWithPullBuoy'),
    breathBothSides: yesOrNo('breathBothSides'),
    swimMindSet: choiceIn(body, answered('swimMindSet'), MINDSETS),
    drivenRating: oneToTen('drivenRating'),
    threeStrokesProficient: oneToTen('threeStrokesProficient'),
    armsHitLanes: yesOrNo('armsHitLanes'),
    strokeRateActual: rangeIn(body, answered('strokeRateActual'), 1, 3).toFixed(1),
  };
}

export function swimFormRoutes(router: Router, context: Context): void {
  const { store } = context;

  router.athlete('POST', `${SWIM_FORM}/get`, ({ caller, request }) =>
    success(swimFormToWire(context, athleteOf(store, caller.id), languageOf(request))),
  );

  router.athlete('POST', `${SWIM_FORM}/save`, ({ caller, body, request }) => {
    requirePerk(store, caller.id, 'SWIM_FORM_ANALYSIS');
    saveAnswers(context, caller.id, answersIn(body, languageOf(request)));
    return success({});
  });

  router.athlete('POST', `${SWIM_FORM}/:typeId`, ({ caller, params }) => {
    requirePerk(store, caller.id, 'SWIM_FORM_ANALYSIS');
    choosePrimary(context, caller.id, choiceIn(params, 'typeId', FORM_TYPE_IDS));
    return success({});
  });
}
