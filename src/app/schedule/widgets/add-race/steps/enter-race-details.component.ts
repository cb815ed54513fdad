import { Component, computed, linkedSignal } from '@angular/core';
import { form, required } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { RaceDistanceId } from '#core/constants/races';
import { DISTANCE_UNIT_CHOICES } from '#core/constants/units';
import { getShortAddressComponent } from '#core/position/place-labels';
import { today } from '#core/time/days';
import { HvDatePickerComponent } from '#library/date-picker/hv-date-picker.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import type { GeoPlace } from '#library/geo-autocomplete/geo-settings';
import { HvGeoAutocompleteComponent } from '#library/geo-autocomplete/hv-geo-autocomplete.component';
import { InputDropdownComponent } from '#library/input-dropdown/input-dropdown.component';
import { type AddRaceWizardState, hasOwnDistance } from '../add-race-state';
import { AddRaceStepBase } from './add-race-step';
import { distanceEntry, distanceFault } from './distance-entry';

/** The suggested length of an ultra marathon: 50 miles, also in kilometres. */
const USUAL_ULTRA = { standard: 50, metric: 80.47 };

function placeFieldsOf(place: GeoPlace): Partial<AddRaceWizardState> {
  const part = (type: string) => getShortAddressComponent(place, type) ?? '';
  return {
    place,
    location: place.description,
    city: part('locality'),
    state: part('administrative_area_level_1'),
    country: part('country'),
    latitude: String(place.geometry.location.lat),
    logitude: String(place.geometry.location.lng),
  };
}

/**
 * The step for the name, place and day of a race that isn't listed. It also asks for the length of an ultra marathon,
 * and of any other run or ride without a standard distance.
 */
@Component({
  selector: 'lib-enter-race-details',
  imports: [FORM_PARTS, HvDatePickerComponent, HvGeoAutocompleteComponent, InputDropdownComponent, TranslatePipe],
  template: `
    <form class="form" [formRoot]="form" (submit)="handOn()">
      <lib-field [label]="'lib.addRace.enterRaceDetails.raceName' | translate">
        <input
          autocomplete="off"
          [placeholder]="'lib.addRace.enterRaceDetails.enterRaceName' | translate"
          [formField]="form.raceName"
        />
      </lib-field>
      <lib-field [label]="'lib.addRace.enterRaceDetails.raceLocation' | translate">
        <lib-hv-geo-autocomplete
          [userSettings]="placeSettings()"
          [formField]="form.place"
          (input)="isPlaceEdited.set(true)"
        />
      </lib-field>
      <lib-field [label]="'lib.addRace.enterRaceDetails.raceDate' | translate">
        <hv-date-picker
          [placeholder]="'lib.addRace.enterRaceDetails.selectRaceDate' | translate"
          [format]="dateFormat()"
          [minDate]="today"
          [formField]="form.raceDate"
        />
      </lib-field>
      @if (showsDistance()) {
        <lib-field [label]="'lib.addRace.enterRaceDetails.raceDistance' | translate">
          <lib-input-dropdown [dropDownOptions]="units" [formField]="form.distance" />
        </lib-field>
      }
      <footer>
        <button class="btn btn-primary" [disabled]="form().invalid()">{{ 'action.continue' | translate }}</button>
      </footer>
    </form>
  `,
  styleUrl: './step.css',
})
export class EnterRaceDetailsComponent extends AddRaceStepBase {
  protected readonly today = today();
  protected readonly units = DISTANCE_UNIT_CHOICES;
  protected readonly showsDistance = computed(() => hasOwnDistance(this.wizardStepState().raceDistanceId));
  protected readonly placeSettings = computed(() => ({
    inputString: this.wizardStepState().place?.description,
    inputPlaceholderText: 'lib.addRace.enterRaceDetails.enterRaceLocation',
    geoTypes: ['geocode'],
    showCurrentLocation: false,
    showRecentSearch: false,
  }));

  private readonly entries = linkedSignal(() => {
    const { raceName = '', raceDate = '', place = null, raceDistanceId, ...saved } = this.wizardStepState();
    const usual =
      raceDistanceId === RaceDistanceId.ULTRA_MARATHON
        ? USUAL_ULTRA[this.isStandard() ? 'standard' : 'metric']
        : undefined;
    const distance = distanceEntry(saved.customDistance ?? usual, saved.customDistanceUnits ?? this.preferredUnit());
    return { raceName, raceDate, place: place as GeoPlace | null, distance };
  });
  /** Whether the text in the place field was edited after choosing a place. A place must then be chosen again. */
  protected readonly isPlaceEdited = linkedSignal({
    source: computed(() => this.entries().place),
    computation: () => false,
  });

  protected readonly form = form(this.entries, (path) => {
    rule(path.raceName, (name) => !name.trim() && 'error.requiredField');
    rule(path.place, (place) => (!place || this.isPlaceEdited()) && 'lib.addRace.enterRaceDetails.locationError');
    required(path.raceDate);
    rule(path.distance, (distance) => this.showsDistance() && distanceFault(distance));
  });

  protected handOn(): void {
    const { raceName, raceDate, place, distance } = this.entries();
    this.next({
      isListedRace: false,
      raceName: raceName.trim(),
      raceDate,
      ...placeFieldsOf(place!),
      ...(this.showsDistance() && {
        customDistance: Number(distance.textValue),
        customDistanceUnits: distance.dropDownValue,
      }),
    });
  }
}
