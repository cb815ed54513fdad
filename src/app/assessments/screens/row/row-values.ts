import { isTrue } from '#core/flag';
import type { Id } from '#core/ids';
import type { AthleteProfile, MeasurementSystem } from '#core/profile/profile.records';
import { type Day, readDay, today, writeDay } from '#core/time/days';
import { formatDate } from '#core/time/format-date';
import { currentTimeOfDay, timeOfDay } from '#library/timepicker/clock-time';
import type {
  AccountAddress,
  AssessedDiscipline,
  Assessment,
  AssessmentSaveBody,
  AssessmentType,
  CourseType,
} from '../../assessment.records';
import { identityOf, isManual, minuteOfDay, pickDefaultTrainingBikeId, withHours } from '../../entry-rules';

export type FieldName =
  | 'temperature'
  | 'humidity'
  | 'elevation'
  | 'bodyWeight'
  | 'time400Value'
  | 'time200Value'
  | 'swimManualTime'
  | 'assessmentTimeValue'
  | 'powerValue'
  | 'ahrValue'
  | 'runTimeManualValue';

/**
 * The values of the row. What the member has typed is a string. Other values may also be numbers, or undefined.
 */
export interface RowValues extends Partial<Record<FieldName, string | number>> {
  dateValue: Day;
  time: Date | null;
  indoorChecked: boolean;
  place: Pick<Assessment, 'city' | 'state' | 'country' | 'latitude' | 'longitude'>;
  windSpeedMps?: number;
  pressure?: number;
  /** The type of the test or, for a swim, the kind of pool. */
  assessmentTypeValue?: string;
  bikeValue?: Id;
  /** Whether a run's threshold was last entered as power, not as pace. */
  isRunManualPowerChanged?: boolean;
}

export type AssessmentRowRecord = AssessmentSaveBody;

export interface RowSetting {
  discipline: AssessedDiscipline;
  system: MeasurementSystem;
  /** Whether the member enters a known threshold instead of a test's result. */
  isManual: boolean;
}

export function newValues(
  discipline: AssessedDiscipline,
  profile: Partial<AthleteProfile>,
  address?: AccountAddress,
  assessmentTypeValue?: string,
): RowValues {
  return {
    dateValue: today(),
    time: currentTimeOfDay(),
    indoorChecked: discipline === 'swim',
    place: { city: address?.city, state: address?.state, country: address?.countryCode },
    bodyWeight: profile.weight,
    bikeValue: pickDefaultTrainingBikeId(profile),
    // The default is the type of an earlier entry. 'MANUAL' means that there was no test, so it can't be the default.
    assessmentTypeValue: assessmentTypeValue === 'MANUAL' ? undefined : assessmentTypeValue,
  };
}

function storedResult(
  entry: Assessment,
  discipline: AssessedDiscipline,
  system: MeasurementSystem,
): Partial<RowValues> {
  if (discipline === 'swim') {
    const { swim200time: time200Value, swim400time: time400Value, swim100time: swimManualTime } = entry;
    return { time200Value, time400Value, swimManualTime, assessmentTypeValue: entry.courseType };
  }
  const common = { ahrValue: entry.ahr, assessmentTypeValue: entry.assessmentType };
  const assessmentTimeValue = withHours(entry.assessmentTime);
  if (discipline === 'bike')
    return { ...common, powerValue: entry.power, bikeValue: entry.bikeId, assessmentTimeValue };
  if (!isManual(entry)) return { ...common, powerValue: entry.runAssessmentPower, assessmentTimeValue };
  return {
    ...common,
    powerValue: entry.runThresholdPower,
    runTimeManualValue: system === 'standard' ? entry.thresholdPace : entry.thresholdPaceKm,
    isRunManualPowerChanged: !isTrue(entry.isPace ?? true),
  };
}

export function storedValues(entry: Assessment, discipline: AssessedDiscipline, system: MeasurementSystem): RowValues {
  const { city, state, country, latitude, longitude, temperature, humidity, elevation, windSpeedMps, pressure } = entry;
  return {
    dateValue: readDay(entry.assessmentDate) ?? today(),
    time: timeOfDay(0, minuteOfDay(entry.trainAssessTime)),
    indoorChecked: isTrue(entry.indoor),
    place: { city, state, country, latitude, longitude },
    ...{ temperature, humidity, elevation, windSpeedMps, pressure },
    bodyWeight: entry.currentWeight,
    ...storedResult(entry, discipline, system),
  };
}

/** Returns a time in the form "07:30am". */
export const formatTime = (time: Date | null): string => formatDate(time, 'hh:mmA').toLowerCase();

function resultOf(values: RowValues, { discipline, isManual }: RowSetting): AssessmentRowRecord {
  const { powerValue: power, assessmentTypeValue: type, windSpeedMps, pressure } = values;
  if (discipline === 'swim') {
    const { swimManualTime: pace, time400Value, time200Value } = values as Partial<Record<FieldName, string>>;
    const times = isManual
      ? { thresholdValue: pace, swim100time: pace }
      : { swim400time: time400Value, swim200time: time200Value };
    return { ...times, courseType: type as CourseType, assessmentType: '400/200' };
  }
  const common = { windSpeedMps, pressure, ahr: values.ahrValue };
  const test = { assessmentType: type as AssessmentType, assessmentTime: values.assessmentTimeValue };
  if (discipline === 'bike') {
    return { ...common, bikeId: values.bikeValue, ...(isManual ? { thresholdValue: power } : { ...test, power }) };
  }
  const thresholdValue = power && values.isRunManualPowerChanged ? power : values.runTimeManualValue;
  return { ...common, ...(isManual ? { thresholdValue } : { ...test, runAssessmentPower: power }) };
}

export function getAssessmentData(values: RowValues, setting: RowSetting, edited?: Assessment): AssessmentRowRecord {
  const { bodyWeight: currentWeight, temperature, humidity, elevation, indoorChecked: indoor, place } = values;
  return {
    ...{ currentWeight, temperature, humidity, elevation, indoor },
    ...{ ...place, latitude: place.latitude ?? null, longitude: place.longitude ?? null },
    trainAssessTime: formatTime(values.time),
    assessmentDate: writeDay(values.dateValue, 'MM/DD/YYYY'),
    ...(edited && identityOf(edited)),
    ...resultOf(values, setting),
  };
}
