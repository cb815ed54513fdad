import { JsonPipe } from '@angular/common';
import { Component, signal } from '@angular/core';
import { disabled, form } from '@angular/forms/signals';
import { DISTANCE_UNIT_CHOICES } from '#core/constants/units';
import { FORM_PARTS } from '../../field/form-parts';
import { InputDropdownComponent } from '../../input-dropdown/input-dropdown.component';
import { InputWithSuffixComponent } from '../../input-with-suffix/input-with-suffix.component';
import { OnlyNumbersDirective } from '../../number-filters/only-numbers.directive';
import { TimeFormatMaskDirective } from '../../time-format-mask/time-format-mask.directive';
import { KorvidTimepickerComponent } from '../../timepicker/korvid-timepicker.component';

@Component({
  selector: 'lib-text-fields-section',
  imports: [
    FORM_PARTS,
    InputDropdownComponent,
    InputWithSuffixComponent,
    JsonPipe,
    KorvidTimepickerComponent,
    OnlyNumbersDirective,
    TimeFormatMaskDirective,
  ],
  template: `
    <form class="split can-wrap" [formRoot]="form">
      <lib-field label="Power"
        ><lib-input-with-suffix [formField]="form.power" type="wholeNumbers" suffix="w" textPlaceHolder="000"
      /></lib-field>
      <lib-field label="Pace"
        ><lib-input-with-suffix [formField]="form.pace" type="time" rightJustifiedValue="/km"
      /></lib-field>
      <lib-field label="Duration"><input [formField]="form.duration" timeFormatMask includeHour /></lib-field>
      <lib-field label="Weight"><input [formField]="form.weight" onlyNumbers /></lib-field>
      <lib-field label="Distance"
        ><lib-input-dropdown [formField]="form.distance" [dropDownOptions]="units"
      /></lib-field>
      <lib-field label="Start"
        ><lib-input-dropdown
          [formField]="form.start"
          inputType="timeInHoursAndMinutes"
          textPlaceHolder="HH:MM"
          [dropDownOptions]="halves"
      /></lib-field>
      <lib-korvid-timepicker [takesFocus]="false" [(value)]="time" />
      <lib-input-with-suffix
        ariaLabel="Invalid"
        value="140"
        suffix="%"
        rightJustifiedType="icon"
        rightJustifiedValue="warning"
        [isValid]="false"
      />
    </form>
    <div class="samples">
      <button type="button" class="btn btn-default" (click)="form().reset(empty)">Empty all</button>
      <button type="button" class="btn btn-default" (click)="locked.set(!locked())">Disable or enable</button>
    </div>
    <output class="label" aria-live="off">{{ values() | json }}</output>
  `,
  host: { class: 'stack' },
})
export class TextFieldsSection {
  protected readonly units = DISTANCE_UNIT_CHOICES;
  protected readonly halves = ['AM', 'PM'].map((value) => ({ value, text: value }));
  protected readonly time = signal(new Date(2026, 2, 5, 19, 30));
  protected readonly locked = signal(false);
  protected readonly empty = {
    power: '',
    pace: '',
    duration: '',
    weight: '',
    distance: { textValue: '', dropDownValue: 'MILES' },
    start: { textValue: '', dropDownValue: 'AM' },
  };
  protected readonly values = signal({
    ...this.empty,
    power: '268',
    start: { textValue: '06:30', dropDownValue: 'PM' },
  });
  protected readonly form = form(this.values, (path) => disabled(path, { when: () => this.locked() }));
}
