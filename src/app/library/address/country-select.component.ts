import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { FieldControlDirective } from '../field/field-control.directive';
import { TextboxControlValueAccessorDirective } from '../field/textbox-control-value-accessor.directive';
import { LoadErrorComponent } from '../load-error/load-error.component';
import { CountriesService } from './countries.service';

/**
 * A field for a country. Its value is the two-letter code, such as "US". `valueChange` emits only when the member
 * chooses another country, so the parent component can use it to clear the field for the state.
 */
@Component({
  selector: 'lib-country-select',
  imports: [FieldControlDirective, IconComponent, LoadErrorComponent, TranslatePipe],
  template: `
    <div class="input">
      <select
        #list
        autocomplete="country"
        [libFieldControl]="this"
        [disabled]="disabled()"
        (change)="choose(list.value)"
      >
        <option value="" [selected]="!current()">{{ 'account.country' | translate }}</option>
        @for (country of service.countries(); track country.code) {
          <option [value]="country.code" [selected]="country.code === current()">{{ country.name }}</option>
        }
      </select>
      <svg appIcon="chevron-down" />
    </div>
    @if (service.file.error()) {
      <lib-load-error [reading]="service.file" />
    }
  `,
  host: { class: 'field', '[class.has-error]': 'looksWrong()' },
})
export class CountrySelectComponent extends TextboxControlValueAccessorDirective<string> {
  protected readonly service = inject(CountriesService);

  /** Ignores the `change` event that a browser's autofill also sends for the country that was already chosen. */
  protected choose(country: string): void {
    if (country !== this.current()) this.report(country);
  }
}
