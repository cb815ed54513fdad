import { afterNextRender, Component, computed, inject, Injector, input, output, viewChild } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { CountrySelectComponent } from '#library/address/country-select.component';
import { FieldComponent } from '#library/field/field.component';
import { wasLeftWrong } from './form-faults';
import type { HomeAddressDraft, SearchedLocation } from './home-address';
import { LocationInputComponent } from './location-input.component';
import './i18n/texts';

/**
 * How the fields look in a dialog and on a page. In a dialog they have labels, and the dialog lists their errors. On a
 * page they have only placeholders, and each error is below its field.
 */
const LOOKS = {
  dialog: {
    hideLabel: false,
    errorsOn: 'never',
    location: 'basicInfo.locationPlaceholder',
    city: 'basicInfo.enterCity',
    state: 'basicInfo.enterState',
  },
  page: {
    hideLabel: true,
    errorsOn: 'leaving',
    location: 'basicPersonalInfo.myLocation',
    city: 'basicPersonalInfo.cityOrTown',
    state: 'basicPersonalInfo.stateOrPrincipality',
  },
} as const;

/** A search for the town, or fields for town, state and country. `onManualAddressToggle` switches between them. */
@Component({
  selector: 'app-home-address-fields',
  imports: [CountrySelectComponent, FieldComponent, FormField, LocationInputComponent, TranslatePipe],
  template: `
    @let form = address();
    @let shown = look();
    @if (form.isManualAddressEntry().value()) {
      <lib-field
        [label]="'basicPersonalInfo.cityOrTown' | translate"
        [hideLabel]="shown.hideLabel"
        [errorsOn]="shown.errorsOn"
      >
        <input autocomplete="address-level2" [placeholder]="shown.city | translate" [formField]="form.city" />
      </lib-field>
      <lib-field
        [label]="'basicPersonalInfo.stateOrPrincipality' | translate"
        [hideLabel]="shown.hideLabel"
        [errorsOn]="shown.errorsOn"
      >
        <input autocomplete="address-level1" [placeholder]="shown.state | translate" [formField]="form.state" />
      </lib-field>
      <lib-field
        [label]="'basicPersonalInfo.country' | translate"
        [hideLabel]="shown.hideLabel"
        [errorsOn]="shown.errorsOn"
      >
        <lib-country-select [formField]="form.country" />
      </lib-field>
    } @else {
      <lib-field [label]="'basicInfo.location' | translate" [hideLabel]="shown.hideLabel" [errorsOn]="shown.errorsOn">
        <app-location-input
          [placeholder]="shown.location | translate"
          [isValid]="!wasLeftWrong(form.location)"
          [formField]="form.location"
          (placeChange)="placeChange.emit($event)"
        />
      </lib-field>
    }
  `,
  host: { class: 'form' },
})
export class HomeAddressFieldsComponent {
  readonly address = input.required<FieldTree<HomeAddressDraft>>();
  readonly standsIn = input.required<keyof typeof LOOKS>();
  readonly placeChange = output<SearchedLocation>();

  private readonly injector = inject(Injector);
  private readonly search = viewChild(LocationInputComponent);
  readonly isSearching = computed(() => !!this.search()?.isSearching());

  protected readonly look = computed(() => LOOKS[this.standsIn()]);
  protected readonly wasLeftWrong = wasLeftWrong;

  /** Fills in the town where the device is. Doesn't emit `placeChange`, since the member hasn't chosen the place. */
  setCurrentLocation(): Promise<SearchedLocation> | undefined {
    return this.search()?.setCurrentLocation();
  }

  /** Switches between search and manual entry. Focuses the first field, since the link that was pressed disappears. */
  onManualAddressToggle(): void {
    const { isManualAddressEntry, city, location } = this.address();
    isManualAddressEntry().value.update((isManual) => !isManual);
    afterNextRender(() => (isManualAddressEntry().value() ? city() : location()).focusBoundControl(), {
      injector: this.injector,
    });
  }
}
