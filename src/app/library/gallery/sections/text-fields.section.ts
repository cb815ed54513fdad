import { JsonPipe } from '@angular/common';
import { Component, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { DISTANCE_UNIT_CHOICES } from '#core/constants/units';
import { InputDropdownComponent } from '../../input-dropdown/input-dropdown.component';
import { InputWithSuffixComponent } from '../../input-with-suffix/input-with-suffix.component';
import { OnlyNumbersDirective } from '../../number-filters/only-numbers.directive';
import { TimeFormatMaskDirective } from '../../time-format-mask/time-format-mask.directive';
import { KorvidTimepickerComponent } from '../../timepicker/korvid-timepicker.component';

@Component({
  selector: 'lib-text-fields-section',
  imports: [
    InputDropdownComponent,
    InputWithSuffixComponent,
    JsonPipe,
    KorvidTimepickerComponent,
    OnlyNumbersDirective,
    ReactiveFormsModule,
    TimeFormatMaskDirective,
  ],
  template: `
    <form class="split can-wrap" [formGroup]="form">
      <div class="field">
        <label for="sample-power">Power</label>
        <lib-input-with-suffix
          inputId="sample-power"
          formControlName="power"
          type="wholeNumbers"
          suffix="w"
          textPlaceHolder="000"
        />
      </div>
      <div class="field">
        <label for="sample-pace">Pace</label>
        <lib-input-with-suffix inputId="sample-pace" formControlName="pace" type="time" rightJustifiedValue="/km" />
      </div>
      <div class="field">
        <label for="sample-duration">Duration</label>
        <div class="input"><input id="sample-duration" formControlName="duration" timeFormatMask includeHour /></div>
      </div>
      <div class="field">
        <label for="sample-weight">Weight</label>
        <div class="input"><input id="sample-weight" formControlName="weight" onlyNumbers /></div>
      </div>
      <div class="field">
        <label for="sample-distance">Distance</label>
        <lib-input-dropdown inputId="sample-distance" formControlName="distance" [dropDownOptions]="units" />
      </div>
      <div class="field">
        <label for="sample-start">Start</label>
        <lib-input-dropdown
          inputId="sample-start"
          formControlName="start"
          inputType="timeInHoursAndMinutes"
          textPlaceHolder="HH:MM"
          [dropDownOptions]="halves"
        />
      </div>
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
      <button type="button" class="btn btn-default" (click)="form.reset()">Empty all</button>
      <button type="button" class="btn btn-default" (click)="form.enabled ? form.disable() : form.enable()">
        Disable or enable
      </button>
    </div>
    <output class="label" aria-live="off">{{ values() | json }}</output>
  `,
  host: { class: 'stack' },
})
export class TextFieldsSection {
  protected readonly units = DISTANCE_UNIT_CHOICES;
  protected readonly halves = ['AM', 'PM'].map((value) => ({ value, text: value }));
  protected readonly time = signal(new Date(2026, 2, 5, 19, 30));
  protected readonly form = new FormGroup({
    power: new FormControl(268),
    pace: new FormControl(''),
    duration: new FormControl(''),
    weight: new FormControl(''),
    distance: new FormControl(null),
    start: new FormControl({ textValue: '06:30', dropDownValue: 'PM' }),
  });
  protected readonly values = toSignal(this.form.valueChanges);
}
