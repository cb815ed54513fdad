import { isTrue } from '#core/flag';
import { type Id, sameId } from '#core/ids';
import type { Bike, BikeCdaMatrix, MeasurementSystem } from '#core/profile/profile.records';
import { typedNumber } from '#core/text';
import type { EquipmentChoice, EquipmentLists } from '../../bike-editor.service';
import {
  BIKE_WEIGHT_RANGES,
  type BikeRange,
  DRAG_FIELDS,
  type DragField,
  EQUIPMENT_FIELDS,
  type EquipmentField,
  MECHANICAL_LOSS_RANGE,
  recordOf,
  ROLLING_RESISTANCE_RANGE,
} from '../../bike-tables';
import type { BikeCdaRequest } from '../../bike.records';

export type DragTexts = Record<DragField, string>;

/** The values of the editor's form. Numbers are strings, as they are typed. */
export interface BikeDraft {
  bikeName: string;
  bikeModel: string;
  bikeYear: string;
  bikeWeight: string;
  bikeRollingResistance: string;
  bikeMechanicalLoss: string;
  defaultTrainingBike: boolean;
  defaultRacingBike: boolean;
  equipment: Record<EquipmentField, Id | null>;
  drag: DragTexts;
}

const textOf = (value: unknown) => String(value ?? '');

export const isStored = (bike: Partial<Bike>): boolean => bike.id != null;

export function isWithin(text: string, { min, max }: BikeRange): boolean {
  const value = typedNumber(text);
  return value !== null && value >= min && value <= max;
}

export const dragTextsOf = (matrix: BikeCdaMatrix | null | undefined): DragTexts =>
  recordOf(DRAG_FIELDS, (field) => textOf(matrix?.[field]));

export const choiceFor = (bike: Partial<Bike>, field: EquipmentField, lists: EquipmentLists) =>
  lists[field]?.find(({ value }) => sameId(value, bike[field]));

/**
 * Returns the form's initial values. A new bike starts with the preselected equipment, no make, and the lowest valid
 * weight and resistances.
 */
export function draftOf(bike: Partial<Bike>, lists: EquipmentLists, system: MeasurementSystem): BikeDraft {
  const usual = (field: EquipmentField): EquipmentChoice | undefined =>
    field === 'bikeMakeId' ? undefined : lists[field]?.find(({ isDefault }) => isDefault);
  const start: Partial<Bike> = isStored(bike)
    ? bike
    : {
        ...recordOf(EQUIPMENT_FIELDS, (field) => usual(field)?.value),
        bikeWeight: BIKE_WEIGHT_RANGES[system === 'standard' ? system : 'metric'].min,
        manualMatrix: { crr: ROLLING_RESISTANCE_RANGE.min, mLoss: MECHANICAL_LOSS_RANGE.min },
      };
  const equipment = recordOf(EQUIPMENT_FIELDS, (field) => choiceFor(start, field, lists)?.value ?? null);
  // Keep the make if its list couldn't be read. It is optional, so a save would remove it unnoticed.
  if (!lists.bikeMakeId?.length) equipment.bikeMakeId = start.bikeMakeId ?? null;

  return {
    bikeName: textOf(start.bikeName),
    bikeModel: textOf(start.bikeModel),
    bikeYear: textOf(Number(start.bikeYear) || null),
    bikeWeight: textOf(start.bikeWeight),
    bikeRollingResistance: textOf(start.manualMatrix?.crr),
    bikeMechanicalLoss: textOf(start.manualMatrix?.mLoss),
    defaultTrainingBike: isTrue(start.defaultTrainingBike),
    defaultRacingBike: isTrue(start.defaultRacingBike),
    equipment,
    drag: dragTextsOf(start.manualMatrix),
  };
}

/** Returns the fields that are sent both for a drag calculation and for a save. */
function descriptionOf({
  equipment,
  bikeModel,
  bikeName,
  defaultRacingBike,
  defaultTrainingBike,
  ...draft
}: BikeDraft) {
  return {
    ...recordOf(EQUIPMENT_FIELDS, (field) => equipment[field]),
    bikeModel,
    bikeName,
    bikeYear: typedNumber(draft.bikeYear),
    bikeWeight: typedNumber(draft.bikeWeight),
    defaultRacingBike,
    defaultTrainingBike,
  };
}

export function cdaRequestOf(draft: BikeDraft, cda: number | null): BikeCdaRequest {
  return { ...descriptionOf(draft), cda, active: true };
}

/** Returns the bike to save. Its resistances are those in the form, not those that a drag calculation has returned. */
export function bikeOf(bike: Partial<Bike>, draft: BikeDraft, baseCda: number | null, manuallyUpdated: boolean): Bike {
  const description = descriptionOf(draft);
  return {
    ...bike,
    ...description,
    bikeWeight: description.bikeWeight ?? undefined,
    manuallyUpdated,
    manualMatrix: {
      baseCda,
      crr: typedNumber(draft.bikeRollingResistance),
      mLoss: typedNumber(draft.bikeMechanicalLoss),
      ...recordOf(DRAG_FIELDS, (field) => typedNumber(draft.drag[field])),
    },
  };
}
