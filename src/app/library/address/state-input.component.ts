import { Component, computed, type ElementRef, inject, input, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { FieldControlDirective } from '../field/field-control.directive';
import { showText } from '../field/show-text';
import { TextboxControlValueAccessorDirective } from '../field/textbox-control-value-accessor.directive';
import { CountriesService } from './countries.service';

/** A field for a state. Its value is the code of one of the country's states, or free text if the country has none. */
@Component({
  selector: 'lib-state-input',
  imports: [FieldControlDirective, IconComponent, TranslatePipe],
  template: `
    @if (states().length) {
      <select
        #list
        autocomplete="address-level1"
        [libFieldControl]="this"
        [disabled]="disabled()"
        (change)="report(list.value)"
      >
        <option value="" [selected]="!chosen()">{{ 'account.stateOrProvince' | translate }}</option>
        @for (state of states(); track state) {
          <option [value]="state.code" [selected]="state === chosen()">{{ state.name }}</option>
        }
      </select>
      <svg appIcon="chevron-down" />
    } @else {
      <input
        #field
        type="text"
        autocomplete="address-level1"
        [libFieldControl]="this"
        [disabled]="disabled()"
        [placeholder]="'account.stateOrProvince' | translate"
        (input)="report(field.value)"
      />
    }
  `,
  host: { class: 'input' },
})
export class StateInputComponent extends TextboxControlValueAccessorDirective<string> {
  /** The two-letter code of the country whose states can be chosen, such as "US". */
  readonly country = input.required<string>();

  private readonly service = inject(CountriesService);
  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');

  protected readonly states = computed(() => this.service.statesOf(this.country()));
  /**
   * The selected state. A stored record may contain the state's name instead of its code. The value then stays a name
   * until the member chooses another state.
   */
  protected readonly chosen = computed(() =>
    this.states().find(({ code, name }) => code === this.current() || name === this.current()),
  );

  constructor() {
    super();
    showText(this.field, () => this.current() ?? '');
  }
}
