import { Component, signal } from '@angular/core';
import { FieldComponent } from '../../field/field.component';
import { LeftRightArrowChangeValueComponent } from '../../stepper/left-right-arrow-change-value.component';

@Component({
  selector: 'lib-stepper-section',
  imports: [FieldComponent, LeftRightArrowChangeValueComponent],
  template: `
    <lib-field label="Planned time">
      <lib-left-right-arrow-change-value
        ctrlType="TIME"
        tooltip="HH:MM, ten minutes or more"
        [displayValue]="seconds()"
        [isValid]="seconds() >= 600"
        [isEnabledPreviousButton]="seconds() >= 300"
        (onDecrementValue)="seconds.set(seconds() - 300)"
        (onIncrementValue)="seconds.set(seconds() + 300)"
        (onChangeInputValue)="takeTime($event)"
      />
    </lib-field>
    <lib-field label="Added minutes">
      <lib-left-right-arrow-change-value
        buttons="signs"
        [displayValue]="minutes()"
        [isEnabledPreviousButton]="minutes() > 0"
        [isEnableNextButton]="minutes() < 90"
        (onDecrementValue)="minutes.set(minutes() - 1)"
        (onIncrementValue)="minutes.set(minutes() + 1)"
        (onChangeInputValue)="minutes.set(+$event)"
      />
    </lib-field>
  `,
  host: { class: 'stack' },
})
export class StepperSection {
  protected readonly seconds = signal(2700);
  protected readonly minutes = signal(0);

  protected takeTime(text: string): void {
    const [hours = 0, minutes = 0] = text.split(':').map(Number);
    this.seconds.set(hours * 3600 + minutes * 60);
  }
}
