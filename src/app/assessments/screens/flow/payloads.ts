import type { AthleteProfile } from '#core/profile/profile.records';
import { writeDay } from '#core/time/days';
import type { AssessmentSaveBody } from '../../assessment.records';
import { isEmpty, pickDefaultTrainingBikeId } from '../../entry-rules';
import type { TrainingThresholdWizardState as State } from './wizard-state';

// These functions convert the last state of a flow into the body of the request that saves it.

const isKnown = (state: State) => state.assessmentMethod === 'I_KNOW_MY_DETAILS';

export function toAssessmentPayload(state: State): AssessmentSaveBody {
  const { id, sessionActualAssessmentId, currentWeight, temperature, elevation } = state;
  const { city, country, latitude, longitude } = state;
  return {
    ...{ currentWeight, temperature, humidity: Number(state.humidity), elevation, indoor: !!state.indoor },
    ...{ city, state: state.state, country, latitude, longitude },
    trainAssessTime: `${state.trainAssessTime}${state.selectedPeriod?.toLowerCase()}`,
    assessmentDate: state.assessmentDate && writeDay(state.assessmentDate, 'MM/DD/YYYY'),
    ...(isEmpty(id) ? { sessionActualAssessmentId } : { id }),
  };
}

export function toRunAssessmentPayload(state: State): AssessmentSaveBody {
  const { thresholdValue, ahr, assessmentType, assessmentDuration, runAssessmentPower } = state.run ?? {};
  return {
    ...toAssessmentPayload(state),
    windSpeedMps: state.windSpeedMps,
    pressure: state.pressure,
    ahr,
    ...(isKnown(state)
      ? { thresholdValue }
      : { assessmentType, assessmentTime: assessmentDuration, runAssessmentPower }),
  };
}

export function toSwimAssessmentPayload(state: State): AssessmentSaveBody {
  const { courseType, swim100time, swim200time, swim400time } = state.swim ?? {};
  return {
    ...toAssessmentPayload(state),
    assessmentType: '400/200',
    courseType,
    ...(isKnown(state) ? { swim100time } : { swim200time, swim400time }),
  };
}

export function toBikeAssessmentPayload(state: State, profile: Partial<AthleteProfile>): AssessmentSaveBody {
  const { thresholdValue, ahr, assessmentType, duration, averagePower, bikeId } = state.bike ?? {};
  return {
    ...toAssessmentPayload(state),
    ahr,
    ...(isKnown(state) ? { thresholdValue } : { assessmentType, assessmentTime: duration, power: averagePower }),
    bikeId: isEmpty(bikeId) ? pickDefaultTrainingBikeId(profile) : bikeId,
  };
}
