import { isTrue } from '#core/flag';
import type { Bike, BikeCdaMatrix, BikeEquipment, MeasurementSystem } from '#core/profile/profile.records';
import type { Day } from '#core/time/days';
import {
  BIKE_WEIGHT_RANGES,
  type BikeRange,
  bikeYearRange,
  DRAG_FIELDS,
  EQUIPMENT_FIELDS,
  MECHANICAL_LOSS_RANGE,
  recordOf,
  ROLLING_RESISTANCE_RANGE,
} from '#profile/bike-tables';
import { refuse } from '../kit/answers.ts';
import { type Fields, fieldsOf, isAbsent, lineIn, numberIn, optional, rangeIn, textIn } from '../kit/fields.ts';
import { CATALOGUE } from './bike-catalogue.ts';

const within =
  ({ min, max }: BikeRange) =>
  (fields: Fields, name: string) =>
    rangeIn(fields, name, min, max);

/**
 * Reads a drag area. Allows a wider range than the bike form, since values that are calculated from the typed ones may
 * exceed the form's limits.
 */
export const dragIn = (fields: Fields, name: string): number => rangeIn(fields, name, 0.05, 2);

export function equipmentIn(fields: Fields): BikeEquipment {
  return recordOf(EQUIPMENT_FIELDS, (field) => {
    if (isAbsent(fields[field])) return null;
    const id = numberIn(fields, field);
    return CATALOGUE[field][id - 1] ? id : refuse(`"${field}" is not in its list.`);
  });
}

function matrixIn(fields: Fields): BikeCdaMatrix {
  return {
    ...recordOf(['baseCda', ...DRAG_FIELDS], (name) => dragIn(fields, name)),
    crr: within(ROLLING_RESISTANCE_RANGE)(fields, 'crr'),
    mLoss: within(MECHANICAL_LOSS_RANGE)(fields, 'mLoss'),
  };
}

/**
 * Reads the fields of a bike that its owner can edit. The back end itself sets all others, such as the id and `legacy`.
 */
export function editedBikeIn(fields: Fields, system: MeasurementSystem, lastDay: Day): Bike {
  const bikeName = textIn(fields, 'bikeName');
  const manualMatrix = matrixIn(fieldsOf(fields['manualMatrix']));
  return {
    ...equipmentIn(fields),
    bikeName,
    nickName: lineIn(fields, 'nickName') || bikeName,
    bikeModel: lineIn(fields, 'bikeModel'),
    bikeYear: optional(within(bikeYearRange(Number(lastDay.slice(0, 4)))), fields, 'bikeYear'),
    bikeWeight: within(BIKE_WEIGHT_RANGES[system])(fields, 'bikeWeight'),
    defaultRacingBike: isTrue(fields['defaultRacingBike']),
    defaultTrainingBike: isTrue(fields['defaultTrainingBike']),
    manuallyUpdated: isTrue(fields['manuallyUpdated']),
    manualMatrix,
    cda: manualMatrix.baseCda,
    crr: manualMatrix.crr,
  };
}
