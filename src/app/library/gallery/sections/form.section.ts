/*
 * Binds many kinds of field widgets to a single signal form, to show how they take their value and
 * their disabled state from it. `EMPTY` sets the shape of the form, the fields that are required
 * and the value that Start over restores. Sending goes through `Saving`, whose pending flag
 * disables the form and marks the button as busy while a timer stands in for the request.
 */
import { JsonPipe } from '@angular/common';
import { Component, signal } from '@angular/core';
import { disabled, form, required } from '@angular/forms/signals';
import { timer } from 'rxjs';
import { Saving } from '#core/http/saving';
import { HorizontalSwitchComponent } from '../../choice/horizontal-switch.component';
import { LabelCheckboxComponent } from '../../choice/label-checkbox.component';
import { RadioButtonsComponent } from '../../choice/radio-buttons.component';
import { HvDatePickerComponent } from '../../date-picker/hv-date-picker.component';
import { DropdownMenuComponent } from '../../dropdown/dropdown-menu.component';
import { SearchDropdownMenuComponent } from '../../dropdown/search-dropdown-menu.component';
import { SearchDropdownComponent } from '../../dropdown/search-dropdown.component';
import { FORM_PARTS } from '../../field/form-parts';
import type { GeoPlace } from '../../geo-autocomplete/geo-settings';
import { HvGeoAutocompleteComponent } from '../../geo-autocomplete/hv-geo-autocomplete.component';
import { InputDropdownComponent } from '../../input-dropdown/input-dropdown.component';
import { InputWithSuffixComponent } from '../../input-with-suffix/input-with-suffix.component';
import { RichTextEditorComponent } from '../../rich-text/rich-text-editor.component';
import { TimeFormatMaskDirective } from '../../time-format-mask/time-format-mask.directive';
import { KorvidTimepickerComponent } from '../../timepicker/korvid-timepicker.component';

/**
 * The widgets look for an option's text under different names: dropdowns use `text`, radio buttons
 * `label` and switches `displayValue`. Repeating the name under each lets one list serve them all.
 */
const SPORTS = ['Row', 'Ski'].map((name) => ({ value: name, text: name, label: name, displayValue: name }));

/**
 * The casts are needed because a bare null would give the field a type that accepts nothing else.
 * `measured` already has a unit, so only its text is missing at the start. The same object is the
 * first value of the form and the one it is reset to, so it must not be changed in place.
 */
const EMPTY = {
  native: '',
  masked: '',
  suffixed: '',
  measured: { textValue: '', dropDownValue: 'Row' },
  clock: null as Date | null,
  day: '',
  listed: '',
  narrowed: null as string | null,
  searched: '',
  place: null as GeoPlace | null,
  radio: '',
  switched: '',
  ticked: false,
  written: '',
};

@Component({
  selector: 'lib-form-section',
  imports: [
    DropdownMenuComponent,
    FORM_PARTS,
    HorizontalSwitchComponent,
    HvDatePickerComponent,
    HvGeoAutocompleteComponent,
    InputDropdownComponent,
    InputWithSuffixComponent,
    JsonPipe,
    KorvidTimepickerComponent,
    LabelCheckboxComponent,
    RadioButtonsComponent,
    RichTextEditorComponent,
    SearchDropdownComponent,
    SearchDropdownMenuComponent,
    TimeFormatMaskDirective,
  ],
  template: `
    <form class="form" [formRoot]="form" (submit)="save()">
      <div class="split can-wrap">
        <lib-field label="Native" hint="With a hint">
          <select [formField]="form.native">
            <option value=""></option>
            <option>Row</option>
          </select>
        </lib-field>
        <lib-field label="Masked"><input timeFormatMask [formField]="form.masked" /></lib-field>
        <lib-field label="Suffixed"><lib-input-with-suffix suffix="w" [formField]="form.suffixed" /></lib-field>
        <lib-field label="Measured"
          ><lib-input-dropdown [dropDownOptions]="sports" [formField]="form.measured"
        /></lib-field>
        <lib-field label="Clock"><lib-korvid-timepicker [takesFocus]="false" [formField]="form.clock" /></lib-field>
        <lib-field label="Picked"><hv-date-picker [formField]="form.day" /></lib-field>
        <lib-field label="Listed"><lib-dropdown-menu [items]="sports" [formField]="form.listed" /></lib-field>
        <lib-field label="Narrowed"
          ><lib-search-dropdown-menu [items]="sports" [formField]="form.narrowed"
        /></lib-field>
        <lib-field label="Searched"
          ><lib-search-dropdown [dropDownOptions]="sports" [formField]="form.searched"
        /></lib-field>
        <lib-field label="Located"><lib-hv-geo-autocomplete [formField]="form.place" /></lib-field>
        <lib-field label="Radio"><lib-radio-buttons [options]="sports" [formField]="form.radio" /></lib-field>
        <lib-field label="Switched"><lib-horizontal-switch [options]="sports" [formField]="form.switched" /></lib-field>
        <lib-field><lib-label-checkbox label="Ticked" [formField]="form.ticked" /></lib-field>
      </div>
      <lib-field label="Written"><lib-rich-text-editor [formField]="form.written" /></lib-field>
      <lib-save-error [saving]="saving" />
      <div class="samples">
        <button class="btn btn-primary" [libBusy]="saving.pending()">Send</button>
        <button type="button" class="btn btn-default" (click)="form().reset(empty)">Start over</button>
      </div>
    </form>
    <output class="label" aria-live="off">{{ form().value() | json }}</output>
  `,
  host: { class: 'stack' },
})
export class FormSection {
  protected readonly sports = SPORTS;
  /**
   * Passed to `reset` by the Start over button, which restores the values and clears the touched
   * and dirty marks together.
   */
  protected readonly empty = EMPTY;
  protected readonly saving = new Saving();
  /**
   * The schema callback runs once, while the form is created. Conditions that change later, such
   * as the pending flag, therefore have to be read inside a function.
   */
  protected readonly form = form(signal(EMPTY), (path) => {
    // Goes by the keys of `EMPTY`, so a field added there becomes required without another line.
    // `Object.keys` returns plain strings, hence the cast, and `unknown` lets one call accept
    // paths of different types. For `ticked`, false counts as empty, so the box has to be ticked.
    for (const name of Object.keys(EMPTY) as (keyof typeof EMPTY)[]) required<unknown>(path[name]);
    // `measured` is an object and so doesn't count as empty, even when its text is. The text needs
    // a rule of its own.
    required(path.measured.textValue);
    // Disabling the root disables the fields below it too, so nothing can be edited while the form
    // is being sent. They become usable again once the flag falls.
    disabled(path, { when: () => this.saving.pending() });
  });

  /**
   * `timer(1000)` emits once after a second and completes, like a request that succeeds. It is
   * handed over inside a function, so `submit` decides when it is created. The values aren't sent
   * anywhere.
   */
  protected save(): void {
    this.saving.submit(this.form, () => timer(1000));
  }
}
