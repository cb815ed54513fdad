import type { BikeCdaMatrix, BikeEquipment } from '#core/profile/profile.records';
import { dragField, type EquipmentField, YAW_ANGLES } from '#profile/bike-tables';
import { CATALOGUE, usualIdOf } from './bike-catalogue.ts';
import { type Athlete, heightInMeters, weightInKg } from './members.ts';

const ADDED_AREAS = ['bikeTypeId', 'bikeHelmetId', 'bikeFrontWheelWidthId', 'bikeRearWheelWidthId'] as const;
/**
 * For each yaw angle (between the wind and the direction of travel), the factor by which a rim's saving is multiplied.
 * A deep rim works like a sail, until the air flow separates.
 */
const RIM_GAIN = { 0: 0.3, 5: 0.6, 10: 1, 15: 1.1, 20: 0.9 };
/** The drag area in square metres that each degree of yaw adds: a side wind meets more of the rider and the frame. */
const AREA_PER_DEGREE = 0.0002;
const LEAST_CLIMBING_COST = 0.015;

const rounded = (value: number) => Number(value.toFixed(4));

/** Estimates the frontal area in square metres from height and weight. If these are missing, average ones are used. */
function frontalAreaOf(athlete: Athlete): number {
  return 0.0293 * (heightInMeters(athlete) || 1.75) ** 0.725 * (weightInKg(athlete) || 70) ** 0.425 + 0.0604;
}

/**
 * Calculates the drag areas of a bike with its rider, in two positions at five yaw angles. If a part isn't chosen,
 * assumes the usual one. If the drag area at 0° was measured, scales all ten to match `measured`.
 */
export function dragMatrixOf(athlete: Athlete, equipment: Partial<BikeEquipment>, measured?: number): BikeCdaMatrix {
  const effectOf = (field: EquipmentField) =>
    CATALOGUE[field][Number(equipment[field] ?? usualIdOf(field)) - 1]!.effect;

  const area = frontalAreaOf(athlete);
  const rider = area * effectOf('bikeStandardPositionId');
  const climbingCost = Math.max(LEAST_CLIMBING_COST, area * effectOf('bikeClimbingPositionId') - rider);
  const headOn = ADDED_AREAS.reduce((sum, field) => sum + effectOf(field), rider);
  const rims = effectOf('bikeFrontWheelTypeId') + effectOf('bikeRearWheelTypeId');
  const standardAt = (yaw: keyof typeof RIM_GAIN) => headOn + AREA_PER_DEGREE * yaw - rims * RIM_GAIN[yaw];

  const scale = measured ? measured / standardAt(0) : 1;
  const fitted = (value: number) => rounded(value * scale);
  const matrix: BikeCdaMatrix = {
    baseCda: fitted(standardAt(0)),
    crr: rounded(effectOf('bikeTireTypeId') + effectOf('bikeTubeTypeId')),
    mLoss: effectOf('bikeComponentId'),
  };
  for (const yaw of YAW_ANGLES) {
    matrix[dragField('standard', yaw)] = fitted(standardAt(yaw));
    matrix[dragField('climbing', yaw)] = fitted(standardAt(yaw) + climbingCost);
  }
  return matrix;
}
