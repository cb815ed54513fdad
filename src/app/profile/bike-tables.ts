import type { BikeEquipment } from '#core/profile/profile.records';

// The fields that describe a bike, and their limits. The back end imports this module, too.

export type EquipmentField = keyof BikeEquipment;

/**
 * The lists from which a bike's equipment is chosen. `path` is relative to "/athletesvcs/athlete/", and `nameField` is
 * the field with an entry's name.
 */
export const BIKE_LISTS: Record<EquipmentField, { path: string; nameField: string }> = {
  bikeTypeId: { path: 'bike-types', nameField: 'bikeType' },
  bikeHelmetId: { path: 'bike-helmets', nameField: 'helmet' },
  bikeFrontWheelTypeId: { path: 'bike-front-wheel-types', nameField: 'frontWheelType' },
  bikeFrontWheelWidthId: { path: 'bike-front-wheel-widths', nameField: 'frontWheelWidth' },
  bikeRearWheelTypeId: { path: 'bike-rear-wheel-types', nameField: 'rearWheelType' },
  bikeRearWheelWidthId: { path: 'bike-rear-wheel-widths', nameField: 'rearWheelWidth' },
  bikeStandardPositionId: { path: 'bike-standard-positions', nameField: 'standardPosition' },
  bikeClimbingPositionId: { path: 'bike-climbing-positions', nameField: 'climbingPosition' },
  bikeComponentId: { path: 'bike-components', nameField: 'components' },
  bikeTireTypeId: { path: 'bike-tire-types', nameField: 'tireType' },
  bikeTubeTypeId: { path: 'bike-tube-types', nameField: 'tubeType' },
  bikeMakeId: { path: 'bike-make', nameField: 'description' },
};

export const EQUIPMENT_FIELDS = Object.keys(BIKE_LISTS) as EquipmentField[];

export const RIDING_POSITIONS = ['standard', 'climbing'] as const;
/** The angles, in degrees, at which the wind meets the rider. */
export const YAW_ANGLES = [0, 5, 10, 15, 20] as const;

export type RidingPosition = (typeof RIDING_POSITIONS)[number];
export type YawAngle = (typeof YAW_ANGLES)[number];
export type DragField = `${RidingPosition}CdaYaw${YawAngle}`;

export const dragField = (position: RidingPosition, yaw: YawAngle): DragField => `${position}CdaYaw${yaw}`;

export const DRAG_FIELDS = RIDING_POSITIONS.flatMap((position) => YAW_ANGLES.map((yaw) => dragField(position, yaw)));

/** Returns a record with one value for each name. */
export function recordOf<Name extends string, Value>(names: readonly Name[], valueOf: (name: Name) => Value) {
  return Object.fromEntries(names.map((name) => [name, valueOf(name)])) as Record<Name, Value>;
}

/** A range of allowed values, which includes both ends. */
export interface BikeRange {
  min: number;
  max: number;
  text: string;
}

export const BIKE_WEIGHT_RANGES = {
  standard: { min: 13, max: 30, text: '13lbs-30lbs' },
  metric: { min: 6, max: 13.5, text: '6kg-13.5kg' },
} as const;
export const ROLLING_RESISTANCE_RANGE: BikeRange = { min: 0.002, max: 0.2, text: '.002-.200' };
export const MECHANICAL_LOSS_RANGE: BikeRange = { min: 0.02, max: 0.07, text: '.020-.070' };
export const DRAG_RANGE: BikeRange = { min: 0.15, max: 0.6, text: '.150-.600' };

export function bikeYearRange(thisYear: number): BikeRange {
  return { min: thisYear - 100, max: thisYear, text: `${thisYear - 100}-${thisYear}` };
}
