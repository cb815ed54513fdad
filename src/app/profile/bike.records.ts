import type { Id } from '#core/ids';
import type { BikeEquipment } from '#core/profile/profile.records';

/** An entry of an equipment list. Which field holds its name depends on the list: see `BIKE_LISTS`. */
export interface BikeLookupItem {
  id: Id;
  /** Whether the entry is preselected for a new bike. */
  default?: boolean | string;
  [nameField: string]: unknown;
}

export interface BikeCdaRequest extends BikeEquipment {
  bikeModel: string;
  bikeName: string;
  bikeYear: number | null;
  bikeWeight: number | null;
  defaultRacingBike: boolean;
  defaultTrainingBike: boolean;
  /** The drag area that the member typed for the standard position at 0°, or null to let the back end estimate it. */
  cda: number | null;
  active: true;
}
