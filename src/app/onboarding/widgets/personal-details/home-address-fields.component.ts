import { afterNextRender, Component, computed, inject, Injector, input, output, viewChild } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { CountrySelectComponent } from '#library/address/country-select.component';
import { FieldComponent } from '#library/field/field.component';
import { wasLeftWrong } from './form-faults';
import type { HomeAddressDraft, SearchedLocation } from './home-address';
import { LocationInputComponent } from './location-input.component';
import './i18n/texts';

/** A dialog labels its fields and lists the errors itself; a page names them in placeholders, with errors beneath. */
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

/** The place search, or town, state and country by hand. The host places the links that call `onManualAddressToggle`. */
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

  /** Not by the member's wish, so no `placeChange` follows. */
  setCurrentLocation(): Promise<SearchedLocation> | undefined {
    return this.search()?.setCurrentLocation();
  }

  /** The link that was pressed goes away, so the focus moves to the first field of the other mode. */
  onManualAddressToggle(): void {
    const { isManualAddressEntry, city, location } = this.address();
    isManualAddressEntry().value.update((isManual) => !isManual);
    afterNextRender(() => (isManualAddressEntry().value() ? city() : location()).focusBoundControl(), {
      injector: this.injector,
    });
  }
}
