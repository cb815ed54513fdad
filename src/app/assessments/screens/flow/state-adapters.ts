import { isTrue } from '#core/flag';
import type { MeasurementSystem } from '#core/profile/profile.records';
import { readDay } from '#core/time/days';
import { TimeUtils } from '#core/time/time-utils';
import type { Assessment } from '../../assessment.records';
import { identityOf, isManual, withHours } from '../../entry-rules';
import type { AssessmentMethod, TrainingThresholdWizardState as State } from './wizard-state';

// These adapters convert a stored entry into the state with which its edit starts.

function adaptBasicInformation(record: Assessment): State {
  const { city, state, country, latitude, longitude } = record;
  const [, time, period] = /(\d+:\d+)\s*(am|pm)/i.exec(record.trainAssessTime ?? '') ?? [];
  return {
    trainAssessTime: time ?? record.trainAssessTime,
    selectedPeriod: period ? (period.toUpperCase() as 'AM' | 'PM') : record.selectedPeriod,
    indoor: isTrue(record.indoor),
    assessmentDate: readDay(record.assessmentDate) ?? undefined,
    ...{ city, state, country, latitude, longitude },
  };
}

const toLocationString = ({ city, state, country }: Assessment) => [city, state, country].filter(Boolean).join(', ');

const methodOf = (isKnown: boolean): AssessmentMethod => (isKnown ? 'I_KNOW_MY_DETAILS' : 'CALCULATE_THRESHOLD');

function adaptCommon(record: Assessment): State {
  const { temperature, humidity, elevation, currentWeight } = record;
  return {
    ...identityOf(record),
    ...adaptBasicInformation(record),
    ...{ temperature, humidity, elevation, currentWeight },
    assessmentMethod: methodOf(isManual(record)),
    additionalProperties: { ...record.additionalProperties, locationString: toLocationString(record) },
  };
}

export const RunThresholdStateAdapter = {
  adapt(record: Assessment, system: MeasurementSystem): State {
    const { thresholdPace, ahr, assessmentType, runAssessmentPower, windSpeedMps, pressure } = record;
    const isPace = isManual(record)
      ? isTrue(record.isPace ?? true)
      : isTrue(record.isPace) || !Number(runAssessmentPower);
    const pace = system === 'standard' ? thresholdPace : TimeUtils.convertHHMMSSToMMSS(record.thresholdPaceKm);
    const test = { assessmentType, assessmentDuration: withHours(record.assessmentTime), runAssessmentPower };
    const thresholdValue = isPace ? pace : record.runThresholdPower;
    const run = { thresholdPace, ahr, thresholdValue, ...(!isManual(record) && test) };
    return { ...adaptCommon(record), windSpeedMps, pressure, isPace, run };
  },
};

export const SwimThresholdStateAdapter = {
  adapt: (record: Assessment): State => ({
    ...adaptCommon(record),
    swim: {
      courseType: record.courseType,
      swim100time: TimeUtils.convertHHMMSSToMMSS(record.swim100time),
      swim200time: TimeUtils.convertHHMMSSToMMSS(record.swim200time),
      swim400time: TimeUtils.convertHHMMSSToMMSS(record.swim400time),
    },
  }),
};

export const BikeThresholdStateAdapter = {
  adapt(record: Assessment): State {
    const { thresholdValue, ahr, assessmentType, assessmentTime, power, bikeId } = record;
    return {
      ...adaptCommon(record),
      assessmentMethod: methodOf(!assessmentType || assessmentType === 'MANUAL'),
      bike: { thresholdValue, ahr, assessmentType, duration: withHours(assessmentTime), averagePower: power, bikeId },
    };
  },
};
