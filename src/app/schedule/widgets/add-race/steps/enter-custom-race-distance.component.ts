import { Component, computed, linkedSignal } from '@angular/core';
import { applyEach, form } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import type { RaceType } from '#core/constants/races';
import { DISTANCE_UNIT_CHOICES, type DistanceUnit } from '#core/constants/units';
import type { SegmentType } from '#core/profile/profile.records';
import type { DropdownItem } from '#library/dropdown/dropdown-item';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { InputDropdownComponent } from '#library/input-dropdown/input-dropdown.component';
import { AddRaceStepBase } from './add-race-step';
import { distanceEntry, distanceFault } from './distance-entry';

const POOL_UNITS: DropdownItem<DistanceUnit>[] = [
  { text: 'units.yards', value: 'YARDS' },
  { text: 'units.meters', value: 'METERS' },
];

const leg = (name: string, segmentType: SegmentType) => ({
  title: `lib.addRace.enterRaceDistance.${name}Distance`,
  segmentType,
  units: [...(segmentType === 'SWIM' ? POOL_UNITS : []), ...DISTANCE_UNIT_CHOICES],
});

const LEGS: Partial<Record<RaceType, ReturnType<typeof leg>[]>> = {
  aquarun: [leg('swim', 'SWIM'), leg('run', 'RUN')],
  aquabike: [leg('swim', 'SWIM'), leg('bike', 'BIKE')],
  aquathlon: [leg('run1', 'RUN'), leg('swim', 'SWIM'), leg('run2', 'RUN')],
  duathlon: [leg('run1', 'RUN'), leg('bike', 'BIKE'), leg('run2', 'RUN')],
};

/** The step for entering the length of each leg, for a multi-sport race that isn't listed. */
@Component({
  selector: 'lib-enter-custom-race-distance',
  imports: [FORM_PARTS, InputDropdownComponent, TranslatePipe],
  template: `
    <form class="form" [formRoot]="form" (submit)="handOn()">
      @for (leg of legs(); track leg.title) {
        <lib-field [label]="leg.title | translate">
          <lib-input-dropdown [dropDownOptions]="leg.units" [formField]="form[$index]!.distance" />
        </lib-field>
      }
      <footer>
        <button class="btn btn-primary" [disabled]="form().invalid()">{{ 'action.continue' | translate }}</button>
      </footer>
    </form>
  `,
  styleUrl: './step.css',
})
export class EnterCustomRaceDistanceComponent extends AddRaceStepBase {
  protected readonly legs = computed(() => LEGS[this.wizardStepState().raceType!] ?? []);

  private readonly entries = linkedSignal(() =>
    this.legs().map(({ segmentType }, index) => {
      const saved = this.wizardStepState().segmentDetails?.[index];
      return {
        segmentType,
        distance: distanceEntry(saved?.segmentDistance, saved?.segmentUnits ?? this.preferredUnit()),
      };
    }),
  );
  protected readonly form = form(this.entries, (path) => applyEach(path, (leg) => rule(leg.distance, distanceFault)));

  protected handOn(): void {
    const segmentDetails = this.entries().map(({ segmentType, distance }, index) => ({
      segmentNumber: index + 1,
      segmentType,
      segmentDistance: Number(distance.textValue),
      segmentUnits: distance.dropDownValue!,
    }));
    this.next({ segmentDetails });
  }
}
