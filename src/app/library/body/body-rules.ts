import { CommonUtils } from '#core/common-utils';
import { TranslateHolder } from '#core/language/translate-holder';
import { isHeightInRange, isWeightInRange, OLDEST_AGE, YOUNGEST_AGE } from '#core/profile/body-measures';
import type { MeasurementSystem } from '#core/profile/profile.records';
import { ageOn, type Day, today } from '#core/time/days';

// The rules in this file are for `rule(…)` in a form's schema. Each returns a message key or a translated string, or
// undefined if the value is valid.

type Fault = string | undefined;

const PROFILE = 'profile.validationMsg';

/** The rules for the body data in the profile. An empty measurement is an error, and range checks ignore decimals. */
export const ProfileRules = {
  birthDate: (birth: Day | null): Fault =>
    birth && ageOn(today(), birth) < YOUNGEST_AGE ? `${PROFILE}.ageError` : undefined,

  height(height: number | null, system: MeasurementSystem): Fault {
    if (height === null) return `${PROFILE}.pleaseEnterYourHeight`;
    if (isHeightInRange(Math.trunc(height), system)) return undefined;
    return system === 'metric'
      ? `${PROFILE}.PleaseEnterAHeightBetween122CmAnd223Cm`
      : `${PROFILE}.pleaseEnterAHeightBetween4And7`;
  },

  armSpan(span: number | null, system: MeasurementSystem): Fault {
    if (span === null) return `${PROFILE}.pleaseEnterYourArmSpan`;
    if (isHeightInRange(Math.trunc(span), system)) return undefined;
    const lead = TranslateHolder.instant(`${PROFILE}.armSpanRangeValidationError`);
    return `${lead} ${system === 'metric' ? '122 cm & 223 cm' : `4'0" & 7'4"`}`;
  },

  weight: (weight: number | null, system: MeasurementSystem): Fault =>
    CommonUtils.validateWieght(system, weight, `${PROFILE}.pleaseEnterYourWeight`),

  raceWeight: (weight: number | null, system: MeasurementSystem): Fault =>
    CommonUtils.validateWieght(system, weight, `${PROFILE}.pleaseEnterTypicalRaceWeight`),
};

/** The rules for a new member's body data. An empty value passes, since `required` reports it, but 0 doesn't. */
export const NewMemberRules = {
  birthDate: (birth: Day | null): Fault =>
    birth && ageOn(today(), birth) > OLDEST_AGE ? `${PROFILE}.invalidDob` : ProfileRules.birthDate(birth),

  height(height: number | null, system: MeasurementSystem): Fault {
    if (height === null || isHeightInRange(height, system)) return undefined;
    return `basicPersonalInfo.heightIncorrect${system === 'metric' ? 'Metric' : 'Standard'}`;
  },

  /** Validates a height that is entered in two fields. */
  feetAndInches(feet: number | null, inches: number | null): Fault {
    if (feet === null && inches === null) return undefined;
    if ((inches ?? 0) > 11) return 'lib.physicalAttributes.heightInchesError';
    const isInRange = isHeightInRange(12 * (feet ?? 0) + (inches ?? 0), 'standard');
    return isInRange ? undefined : 'lib.physicalAttributes.heightIncorrectError';
  },

  weight(weight: number | null, system: MeasurementSystem): Fault {
    if (weight === null || isWeightInRange(weight, system)) return undefined;
    return `basicPersonalInfo.weightIncorrect${system === 'metric' ? 'Metric' : 'Standard'}`;
  },
};
