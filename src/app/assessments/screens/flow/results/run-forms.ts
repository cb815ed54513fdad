import { TranslateHolder } from '#core/language/translate-holder';
import type { AssessmentType } from '../../../assessment.records';
import { ThresholdValidators } from '../threshold-validators';
import {
  DURATION,
  FTHR_HINT,
  heartRateField,
  MINUTES,
  POWER_FTP_HINT,
  type ResultField,
  type ResultForm,
  type Setting,
  TEXTS,
  WATTS,
  weightField,
} from './result-form';

export const THRESHOLD_TEXTS = `${TEXTS}.functionalThreshold`;
const TEST = `${TEXTS}.performanceInformation`;

/**
 * Puts "a" or "an" before the field's fault. The error line reads "Please enter a body weight between … and an FTP
 * between …".
 */
const withArticle = (article: 'a' | 'an', field: ResultField): ResultField => ({
  ...field,
  fault: field.fault && `${TranslateHolder.instant(`${THRESHOLD_TEXTS}.${article}`)} ${field.fault}`,
});

function thresholdField(ftp: string, { system, isPace }: Setting): ResultField {
  const field = { name: 'ftp', label: 'FTP' } as const;
  if (!isPace) return { ...field, ...WATTS, hint: POWER_FTP_HINT, fault: ThresholdValidators.powerFtpValidator(ftp) };
  return {
    ...field,
    ...MINUTES,
    unit: system === 'standard' ? '/mile' : '/km',
    hint: { title: `${THRESHOLD_TEXTS}.ftpTooltipInfoTitle`, text: `${THRESHOLD_TEXTS}.ftpTooltipInfoDesc` },
    fault: ThresholdValidators.ftpValidator(ftp, system),
  };
}

export const RUN_THRESHOLD: ResultForm = {
  method: 'I_KNOW_MY_DETAILS',
  hasModes: true,
  startOf: ({ run, currentWeight }, weight) => ({
    bodyWeight: currentWeight ?? weight,
    ftp: run?.thresholdValue,
    heartRate: run?.ahr,
  }),
  fieldsOf: (values, setting) => [
    withArticle('a', weightField(values, setting)),
    withArticle('an', thresholdField(values.ftp, setting)),
    withArticle('an', { ...heartRateField(values, 'FTHR', FTHR_HINT), saysOptional: true }),
  ],
  resultOf: ({ ftp, heartRate }) => ({ run: { ahr: heartRate, thresholdValue: ftp } }),
};

export const RUN_PERFORMANCE: ResultForm = {
  method: 'CALCULATE_THRESHOLD',
  linkToKnown: `${TEST}.iKnowMyFTP`,
  startOf: ({ run, currentWeight }) => ({
    assessmentType: run?.assessmentType,
    bodyWeight: currentWeight,
    duration: run?.assessmentDuration,
    power: Number(run?.runAssessmentPower) ? run?.runAssessmentPower : undefined,
    heartRate: run?.ahr,
  }),
  fieldsOf: (values, setting) => [
    {
      name: 'assessmentType',
      label: `${TEST}.assessmentTypeLabel`,
      placeholder: `${TEST}.assessmentTypePlaceholder`,
      options: [
        { value: 'tt_5k', text: '5k TT' },
        { value: 'tt_10k', text: '10k TT' },
      ],
    },
    weightField(values, setting),
    {
      ...DURATION,
      label: `${TEST}.assessmentDurationLabel`,
      hint: { text: `${TEST}.assessmentDurationToolTipDesc` },
      fault: ThresholdValidators.runDurationValidator(values.duration, values.assessmentType),
    },
    {
      ...WATTS,
      name: 'power',
      label: `${TEST}.averagePowerOutput`,
      isOptional: true,
      fault: ThresholdValidators.averagePowerOutputValidator(values.power),
    },
    heartRateField(values, `${TEST}.averageHeartRateLabel`, { text: `${TEST}.averageHeartRateToolTipDesc` }),
  ],
  resultOf: ({ assessmentType, duration, power, heartRate }) => ({
    run: {
      ahr: heartRate,
      assessmentDuration: duration,
      assessmentType: assessmentType as AssessmentType,
      runAssessmentPower: power,
    },
  }),
};
