import { TranslateHolder } from '#core/language/translate-holder';
import { WEIGHT_RANGES } from '#core/profile/body-measures';
import { formatDuration } from '#core/time/format-duration';
import { TimeUtils } from '#core/time/time-utils';
import { between, type Bounds, BOUNDS, swim200Bounds, type TimedTest } from '../../bounds';
import { isEmpty } from '../../entry-rules';
import type { FieldName, RowSetting, RowValues } from './row-values';

type Fault = string | undefined;
export type Faults = Partial<Record<FieldName, string>>;

const MINUTES = /^[0-5]\d:[0-5]\d$/;
const HOURS = /^([01]?\d|2[0-3]):[0-5]\d:[0-5]\d$/;

const message = (name: string) => TranslateHolder.instant(`lib.assessmentRow.validations.${name}`);
const secondsOf = (time: unknown) => TimeUtils.calculateTimeInSecs(String(time ?? ''));

const outside = (value: number, bounds: Bounds, range: string): Fault =>
  between(value, bounds) ? undefined : `${message('pleasEnterValueBetween')} ${range}`;

/** Returns the error for a number outside the limits. An empty field counts as 0. */
const numberFault = (value: unknown, bounds: Bounds) => outside(Number(value ?? 0), bounds, bounds.join(' ~ '));

const clock = (seconds: number) => formatDuration(Math.floor(seconds), seconds < 3600 ? 'm:ss' : 'h:mm:ss');

function timeFault(time: unknown, pattern: RegExp, bounds?: Bounds, range = bounds?.map(clock).join(' ~ ')): Fault {
  if (!pattern.test(String(time))) return message('enterValidTime');
  return bounds && outside(secondsOf(time), bounds, range!);
}

function paceFault(pace: unknown, bounds: Bounds): Fault {
  const range = bounds.map((seconds) => `${formatDuration(seconds, 'mm:ss')}min`).join(' and ');
  return isEmpty(pace) ? message('requiredField') : outside(secondsOf(pace), bounds, range);
}

const isPowerTest = ({ assessmentTypeValue: type }: RowValues) => type === '8mp' || type === '20mp';

export function faultOf(name: FieldName, values: RowValues, { system, discipline, isManual }: RowSetting): Fault {
  const value = values[name];
  const type = values.assessmentTypeValue;
  switch (name) {
    case 'temperature':
    case 'elevation':
      return numberFault(value, BOUNDS[name][system]);
    case 'humidity':
      return numberFault(value, BOUNDS.humidity);
    case 'bodyWeight':
      return numberFault(value, [WEIGHT_RANGES[system].min, WEIGHT_RANGES[system].max]);
    case 'ahrValue':
      return isEmpty(value) ? undefined : numberFault(value, BOUNDS.heartRate);
    case 'powerValue':
      if (!isEmpty(value)) return numberFault(value, BOUNDS.power);
      return isPowerTest(values) || (isManual && discipline === 'run') ? message('requiredField') : undefined;
    case 'assessmentTimeValue':
      return timeFault(
        value,
        HOURS,
        BOUNDS.duration[type as TimedTest],
        isPowerTest(values) ? '08:00 ~ 01:00:00' : undefined,
      );
    case 'time400Value':
      return timeFault(value, MINUTES, BOUNDS.swim400);
    case 'time200Value':
      return timeFault(value, MINUTES, values.time400Value ? swim200Bounds(secondsOf(values.time400Value)) : undefined);
    case 'swimManualTime':
      return paceFault(value, BOUNDS.swimPace[type === 'scy' ? 'scy' : 'scm']);
    case 'runTimeManualValue':
      return paceFault(value, BOUNDS.runPace[system]);
  }
}

export const ENVIRONMENT_FIELDS: FieldName[] = ['temperature', 'humidity', 'elevation'];

const TEST_FIELDS: FieldName[] = ['bodyWeight', 'assessmentTimeValue', 'powerValue', 'ahrValue'];

/** Returns the text fields for a test or for a known threshold, in the order in which they are shown. */
export function valueFieldsOf({ discipline, isManual }: RowSetting): FieldName[] {
  if (discipline === 'swim')
    return isManual ? ['bodyWeight', 'swimManualTime'] : ['bodyWeight', 'time400Value', 'time200Value'];
  if (!isManual) return TEST_FIELDS;
  return ['bodyWeight', ...(discipline === 'run' ? (['runTimeManualValue'] as const) : []), 'powerValue', 'ahrValue'];
}

/** Whether all required values are present and no field has an error. */
export function isComplete(values: RowValues, faults: Faults, setting: RowSetting): boolean {
  const { discipline, isManual } = setting;
  const fields = valueFieldsOf(setting);
  const has = (name: FieldName | 'assessmentTypeValue') => !isEmpty(values[name]);
  if (fields.some((name) => faults[name]) || !has('bodyWeight')) return false;
  if (discipline === 'swim') return has('assessmentTypeValue') && fields.every(has);
  if (isManual) return has('powerValue') || (discipline === 'run' && has('runTimeManualValue'));
  return has('assessmentTypeValue') && has('assessmentTimeValue') && (has('powerValue') || !isPowerTest(values));
}
