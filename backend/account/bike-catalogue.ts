import type { BikeLookupItem } from '#profile/bike.records';
import { BIKE_LISTS, type EquipmentField } from '#profile/bike-tables';

/**
 * An option in one of the bike form's lists, such as a helmet. Its id is its position in the list, starting at 1, so
 * add new options at the end.
 */
export interface Part {
  name: string;
  /** The number with which `bike-drag.ts` calculates. Its meaning differs from list to list: see the comments below. */
  effect: number;
  isDefault: boolean;
}

const part = (name: string, effect = 0): Part => ({ name, effect, isDefault: false });
const usual = (name: string, effect = 0): Part => ({ name, effect, isDefault: true });

/** The effect is the drag area in square metres that a rim saves at a yaw angle of 10°. */
const RIMS = [usual('Shallow rim'), part('40 mm rim', 0.003), part('60 mm rim', 0.005), part('80 mm rim', 0.007)];
/** The effect is the drag area in square metres that a wheel of this width adds. */
const WIDTHS = [part('23 mm'), usual('25 mm', 0.0005), part('28 mm', 0.001), part('32 mm or wider', 0.003)];

export const CATALOGUE: Record<EquipmentField, Part[]> = {
  // The effect of a bike or a helmet is the drag area in square metres that it adds. Below zero, it is a saving.
  bikeTypeId: [
    usual('Road'),
    part('Aero road', -0.008),
    part('Triathlon / time trial', -0.015),
    part('Gravel', 0.012),
    part('Mountain', 0.04),
  ],
  bikeHelmetId: [usual('Road helmet'), part('Aero road helmet', -0.004), part('Time trial helmet', -0.009)],
  bikeFrontWheelWidthId: WIDTHS,
  bikeRearWheelWidthId: WIDTHS,

  bikeFrontWheelTypeId: RIMS,
  bikeRearWheelTypeId: [...RIMS, part('Disc', 0.011)],

  // The effect of a position is the drag area divided by the rider's frontal area.
  bikeStandardPositionId: [
    part('Upright', 1.22),
    usual('Hoods', 1.08),
    part('Drops', 0.99),
    part('Aero bars, relaxed', 0.92),
    part('Aero bars, moderate', 0.87),
    part('Aero bars, low', 0.82),
    part('Aero bars, very low', 0.78),
  ],
  bikeClimbingPositionId: [usual('Tops', 1.22), part('Hoods', 1.12), part('Base bar', 1.05), part('Standing', 1.35)],

  // The effect of a drivetrain is the share of the rider's power that it loses.
  bikeComponentId: [
    part('Entry level', 0.04),
    usual('Mid-range', 0.03),
    part('High end', 0.025),
    part('High end, waxed chain', 0.02),
  ],

  // The effects of tyre and tube add up to the coefficient of rolling resistance.
  bikeTireTypeId: [part('Racing', 0.003), usual('All-round', 0.004), part('Training', 0.0052), part('Knobby', 0.008)],
  bikeTubeTypeId: [usual('Butyl', 0.0008), part('Latex', 0.0002), part('TPU', 0.0003), part('Tubeless')],

  bikeMakeId: [
    ...['Aldervane', 'Brisko', 'Cindral', 'Fennwick', 'Halvero', 'Orrindale', 'Tessaro'].map((name) => part(name)),
    usual('Other'),
  ],
};

export function lookupList(field: EquipmentField): BikeLookupItem[] {
  return CATALOGUE[field].map(({ name, isDefault }, index) => ({
    id: index + 1,
    default: isDefault,
    [BIKE_LISTS[field].nameField]: name,
  }));
}

export const usualIdOf = (field: EquipmentField): number =>
  CATALOGUE[field].findIndex(({ isDefault }) => isDefault) + 1;
