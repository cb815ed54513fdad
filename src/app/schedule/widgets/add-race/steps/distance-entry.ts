import type { DistanceUnit } from '#core/constants/units';
import type { InputDropdownValue } from '#library/input-dropdown/input-dropdown.component';

/** A distance and its unit, in the form that the input field uses. */
export type DistanceEntry = InputDropdownValue<DistanceUnit>;

export const distanceEntry = (distance: number | undefined, unit: DistanceUnit): DistanceEntry => ({
  textValue: String(distance ?? ''),
  dropDownValue: unit,
});

export function distanceFault({ textValue }: DistanceEntry): string | undefined {
  if (!textValue) return 'error.requiredField';
  return Number(textValue) > 0 ? undefined : 'lib.addRace.distanceAboveZero';
}
