import type { MeasurementSystem } from '#core/profile/profile.records';
import type { InputWithSuffixComponentType } from '#library/input-with-suffix/input-with-suffix.component';
import { UNITS } from '../../../environment';
import { type Fault, ThresholdValidators } from '../threshold-validators';
import type { AssessmentMethod, Entered, TrainingThresholdWizardState as State } from '../wizard-state';

/** The empty values of all fields that a last step can have. */
export const NO_VALUES = {
  assessmentType: '',
  poolLength: '',
  bodyWeight: '',
  duration: '',
  ftp: '',
  cssPace: '',
  swim400: '',
  swim200: '',
  power: '',
  heartRate: '',
};

export type ResultValues = typeof NO_VALUES;
export type FieldName = keyof ResultValues;

/** Labels, hints, options and placeholders are message keys or plain texts. */
export interface ResultField {
  name: FieldName;
  label: string;
  isOptional?: boolean;
  /** Whether to add "(optional)" to the label, which doesn't say so itself. */
  saysOptional?: boolean;
  hint?: { title?: string; text: string };
  placeholder: string;
  fault?: Fault;
  /** The choices, which make the field a dropdown. */
  options?: { value: string; text: string }[];
  type?: InputWithSuffixComponentType;
  includeHour?: boolean;
  /** Shown at the field's right edge. */
  unit?: string;
  /** Shown after the typed text, with a scale at the field's right edge. */
  weightUnit?: string;
  /** Whether a fault shows only in the error line, and the field isn't marked. */
  staysPlain?: boolean;
  /** Whether the field is marked as wrong before it was touched, since another field can't be checked without it. */
  isMissed?: boolean;
}

export interface Setting {
  system: MeasurementSystem;
  isPace: boolean;
}

/** One of the six last steps of the flows, in which the entry is saved. */
export interface ResultForm {
  method: AssessmentMethod;
  startOf(state: State, profileWeight?: number): Partial<Record<FieldName, Entered>>;
  fieldsOf(values: ResultValues, setting: Setting): ResultField[];
  /** Returns the discipline's part of the state that is saved. */
  resultOf(values: ResultValues, state: State): State;
  /** Returns the other values that change with a choice in the dropdown. */
  afterChoice?(choice: string): Partial<ResultValues>;
  /** The label of the link to the step that takes a known threshold. */
  linkToKnown?: string;
  /** Whether the threshold can be a pace or a power. Faults then show only for fields that were touched. */
  hasModes?: boolean;
}

export const TEXTS = 'lib.addThreshold';

export const WATTS = { type: 'decimal', placeholder: '000', unit: 'watts' } as const;
export const MINUTES = { type: 'time', placeholder: 'MM:SS' } as const;
export const DURATION = { name: 'duration', type: 'time', includeHour: true, placeholder: 'HH:MM:SS' } as const;

export const weightField = ({ bodyWeight }: ResultValues, { system }: Setting): ResultField => ({
  name: 'bodyWeight',
  label: `${TEXTS}.functionalThreshold.bodyWeight`,
  type: 'decimal',
  placeholder: '0',
  weightUnit: UNITS[system].weight,
  fault: ThresholdValidators.bodyWeightValidator(bodyWeight, system),
});

export const heartRateField = ({ heartRate }: ResultValues, label: string, hint: ResultField['hint']): ResultField => ({
  name: 'heartRate',
  label,
  hint,
  isOptional: true,
  type: 'decimal',
  placeholder: '000',
  unit: 'bpm',
  fault: ThresholdValidators.fthrValidator(heartRate),
});

export const FTHR_HINT = {
  title: `${TEXTS}.functionalThreshold.fthrTooltipInfoTitle`,
  text: `${TEXTS}.functionalThreshold.fthrTooltipInfoDesc`,
};

export const POWER_FTP_HINT = {
  title: `${TEXTS}.functionalThreshold.powerFTPToolTipTitle`,
  text: `${TEXTS}.functionalThreshold.powerFTPToolTipDesc`,
};
