import { TranslateHolder } from '#core/language/translate-holder';
import type { CourseType } from '../../../assessment.records';
import { ThresholdValidators } from '../threshold-validators';
import { MINUTES, type ResultField, type ResultForm, TEXTS, weightField } from './result-form';

const CSS = `${TEXTS}.enterCSS`;
const TEST = `${TEXTS}.enterSwimPerformance`;

const poolField = (texts: string): ResultField => ({
  name: 'poolLength',
  label: `${texts}.poolLength`,
  placeholder: `${texts}.poolLengthPlaceHolder`,
  options: ['scy', 'scm', 'lcm'].map((value) => ({ value, text: `${CSS}.poolLengthOptions.${value}` })),
});

const per = (length: number, poolLength: string) =>
  `/${length} ${TranslateHolder.instant(poolLength === 'scy' ? 'units.yards' : 'units.meters')}`;

export const CRITICAL_SWIM_SPEED: ResultForm = {
  method: 'I_KNOW_MY_DETAILS',
  startOf: ({ swim, currentWeight }, weight) => ({
    poolLength: swim?.courseType,
    bodyWeight: currentWeight ?? weight,
    cssPace: swim?.swim100time,
  }),
  fieldsOf: (values, setting) => [
    { ...poolField(CSS), isMissed: !!values.cssPace },
    weightField(values, setting),
    {
      ...MINUTES,
      name: 'cssPace',
      label: `${CSS}.cssPace`,
      hint: { title: `${CSS}.hintTitle`, text: `${CSS}.hint` },
      unit: per(100, values.poolLength),
      fault: ThresholdValidators.cssPaceValidator(values.cssPace, values.poolLength),
    },
  ],
  resultOf: ({ cssPace, poolLength }) => ({ swim: { swim100time: cssPace, courseType: poolLength as CourseType } }),
};

const testTime = (length: 400 | 200, poolLength: string): ResultField => ({
  ...MINUTES,
  name: `swim${length}`,
  label: `${TEST}.swim${length}`,
  hint: { title: `${TEST}.swim${length}`, text: `${TEST}.swim${length}Hint` },
  unit: per(length, poolLength),
});

export const SWIM_PERFORMANCE: ResultForm = {
  method: 'CALCULATE_THRESHOLD',
  linkToKnown: `${TEST}.iKnowMyCSSLink`,
  startOf: ({ swim, currentWeight }, weight) => ({
    poolLength: swim?.courseType,
    bodyWeight: currentWeight ?? weight,
    swim400: swim?.swim400time,
    swim200: swim?.swim200time,
  }),
  fieldsOf: (values, setting) => [
    poolField(TEST),
    weightField(values, setting),
    { ...testTime(400, values.poolLength), fault: ThresholdValidators.swim400Validator(values.swim400) },
    {
      ...testTime(200, values.poolLength),
      fault: ThresholdValidators.swim200Validator(values.swim200, values.swim400),
    },
  ],
  resultOf: ({ swim400, swim200, poolLength }) => ({
    swim: { swim400time: swim400, swim200time: swim200, courseType: poolLength as CourseType },
  }),
};
