import type { AssessmentType } from '../../../assessment.records';
import { FIXED_DURATIONS, ThresholdValidators } from '../threshold-validators';
import {
  DURATION,
  FTHR_HINT,
  heartRateField,
  POWER_FTP_HINT,
  type ResultField,
  type ResultForm,
  TEXTS,
  WATTS,
  weightField,
} from './result-form';

const TEST = `${TEXTS}.bike.performance`;

const TYPES = Object.entries({
  '20mp': 'twentyMin',
  '8mp': 'eightMin',
  tt_15m: 'fifteenMile',
  tt_25k: 'twentyFiveK',
}).map(([value, name]) => ({ value, text: `${TEST}.assessmentTypes.${name}` }));

export const BIKE_FTP: ResultForm = {
  method: 'I_KNOW_MY_DETAILS',
  startOf: ({ bike, currentWeight }, weight) => ({
    bodyWeight: currentWeight ?? weight,
    ftp: bike?.thresholdValue,
    heartRate: bike?.ahr,
  }),
  fieldsOf: (values, setting) => [
    { ...weightField(values, setting), staysPlain: true },
    {
      ...WATTS,
      name: 'ftp',
      label: `${TEXTS}.bike.ftp.averagePower`,
      hint: POWER_FTP_HINT,
      fault: ThresholdValidators.bikePowerValidator(values.ftp),
    },
    heartRateField(values, `${TEXTS}.bike.ftp.fthr`, FTHR_HINT),
  ],
  resultOf: ({ ftp, heartRate }, { bike }) => ({ bike: { thresholdValue: ftp, ahr: heartRate, bikeId: bike?.bikeId } }),
};

export const BIKE_PERFORMANCE: ResultForm = {
  method: 'CALCULATE_THRESHOLD',
  linkToKnown: `${TEST}.switchToFTP`,
  startOf({ bike, currentWeight }, weight) {
    // Undefined for 'MANUAL', which is stored if the threshold was entered directly.
    const type = TYPES.find(({ value }) => value === bike?.assessmentType)?.value;
    return {
      assessmentType: type,
      bodyWeight: currentWeight ?? weight,
      duration: FIXED_DURATIONS[type ?? ''] ?? bike?.duration,
      power: bike?.averagePower,
      heartRate: bike?.ahr,
    };
  },
  afterChoice: (type) => ({ duration: FIXED_DURATIONS[type] ?? '' }),
  fieldsOf(values, setting) {
    const isTimeTrial = values.assessmentType.startsWith('tt_');
    const duration: ResultField = {
      ...DURATION,
      label: `${TEST}.duration`,
      hint: { title: `${TEST}.duration`, text: `${TEST}.durationHint` },
      fault: ThresholdValidators.bikeDurationValidator(values.duration, values.assessmentType),
    };
    const optional = {
      isOptional: true,
      saysOptional: true,
      hint: { title: `${TEST}.power`, text: `${TEST}.powerHint` },
    };
    return [
      {
        name: 'assessmentType',
        label: `${TEST}.assessmentType`,
        placeholder: `${TEST}.selectAssessmentType`,
        options: TYPES,
      },
      weightField(values, setting),
      ...(isTimeTrial ? [duration] : []),
      {
        ...WATTS,
        ...(isTimeTrial && optional),
        name: 'power',
        label: `${TEST}.power`,
        fault: ThresholdValidators.bikePowerValidator(values.power),
      },
      heartRateField(values, `${TEST}.ahr`, { title: `${TEST}.ahrHintTitle`, text: `${TEST}.ahrHint` }),
    ];
  },
  resultOf: ({ assessmentType, duration, power, heartRate }, { bike }) => ({
    bike: {
      assessmentType: assessmentType as AssessmentType,
      duration,
      averagePower: power,
      ahr: heartRate,
      bikeId: bike?.bikeId,
    },
  }),
};
