import type { MeasurementSystem } from '#core/profile/profile.records';
import type { InputWithSuffixComponentType } from '#library/input-with-suffix/input-with-suffix.component';
import { UNITS } from '../../../environment';
import { type Fault, ThresholdValidators } from '../threshold-validators';
import type { AssessmentMethod, Entered, TrainingThresholdWizardState as State } from '../wizard-state';

/** An empty value for every field that the last step of a flow can have. */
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

/** A field of a flow's last step. Labels, hints, options and placeholders are message keys or plain texts. */
export interface ResultField {
  name: FieldName;
  label: string;
  isOptional?: boolean;
  /** Whether to show "(optional)" after the label. Not needed if the label's own text says so. */
  saysOptional?: boolean;
  hint?: { title?: string; text: string };
  placeholder: string;
  fault?: Fault;
  /** The choices of a dropdown. Without them, the field is a text field. */
  options?: { value: string; text: string }[];
  type?: InputWithSuffixComponentType;
  includeHour?: boolean;
  /** A unit such as "watts", shown at the field's right edge. */
  unit?: string;
  /** The unit of a weight, shown right after the number. The field's right edge then has an icon of a scale. */
  weightUnit?: string;
  /** Whether to leave the field unmarked if its value is invalid. Only the error line reports the error then. */
  staysPlain?: boolean;
  /**
   * Whether to mark the field as invalid even before it was touched, because another field can't be checked without it.
   */
  isMissed?: boolean;
}

export interface Setting {
  system: MeasurementSystem;
  isPace: boolean;
}

/** A step that ends a flow by saving the entry. Each discipline has two: for a test, and for a known threshold. */
export interface ResultForm {
  method: AssessmentMethod;
  startOf(state: State, profileWeight?: number): Partial<Record<FieldName, Entered>>;
  fieldsOf(values: ResultValues, setting: Setting): ResultField[];
  /** Returns the values as the discipline's part of the state, such as `{ bike: … }`. */
  resultOf(values: ResultValues, state: State): State;
  /**
   * Returns the values of other fields that change with a choice in the dropdown, such as the duration of a 20-minute
   * test.
   */
  afterChoice?(choice: string): Partial<ResultValues>;
  /** The label of the link to the step in which a known threshold is entered. */
  linkToKnown?: string;
  /**
   * Whether the member can enter the threshold as pace or as power. The error line then covers only fields that were
   * touched.
   */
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
