import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { form, hidden, required, type SchemaPath } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import type { MeasurementSystem } from '#core/profile/profile.records';
import { usualDateOrder } from '#core/time/date-order';
import { type Day, writeDay } from '#core/time/days';
import { NewMemberRules } from '#library/body/body-rules';
import { DayInputComponent } from '#library/body/day-input.component';
import { HeightInputComponent } from '#library/body/height-input.component';
import { HeightPartInputComponent } from '#library/body/height-part-input.component';
import { WeightInputComponent } from '#library/body/weight-input.component';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import { RadioButtonsComponent } from '#library/choice/radio-buttons.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { MousePress } from '#library/field/mouse-press';
import { rule } from '#library/field/rules';
import { SpeechBubbleComponent } from '#library/speech-bubble/speech-bubble.component';
import { ChecklistStepDirective } from './checklist-step.directive';
import { faultOf, isEmpty, REQUIRED_FIELDS, wasLeftEmpty, wasLeftWrong } from './form-faults';
import './i18n/texts';

interface Attributes {
  gender: 'm' | 'f' | null;
  dob: Day | null;
  heightInFt: number | null;
  heightInInches: number | null;
  heightInCM: number | null;
  weight: number | null;
}

const NO_MEASURES = { dob: null, heightInFt: null, heightInInches: null, heightInCM: null, weight: null };

/** The checklist's second step: gender, units, date of birth, height and weight. */
@Component({
  selector: 'app-physical-attributes',
  imports: [
    DayInputComponent,
    DialogHeadComponent,
    FORM_PARTS,
    HeightInputComponent,
    HeightPartInputComponent,
    HorizontalSwitchComponent,
    RadioButtonsComponent,
    SpeechBubbleComponent,
    TranslatePipe,
    WeightInputComponent,
  ],
  templateUrl: './physical-attributes.component.html',
  styleUrl: './checklist-step.css',
  host: { class: 'is-full' },
})
export class PhysicalAttributesComponent extends ChecklistStepDirective {
  /** The measurement system that is selected at first. */
  readonly preferredMeasurementSystem = input<MeasurementSystem>('standard');

  protected readonly entryKey = 'physicalAttributes';
  protected readonly texts = 'lib.physicalAttributes';
  protected readonly wasLeftWrong = wasLeftWrong;
  protected readonly genders = [
    { label: 'gender.male', value: 'm' },
    { label: 'gender.female', value: 'f' },
  ] as const;
  protected readonly metrics = [
    { displayValue: 'Standard', value: 'standard' },
    { displayValue: 'Metric', value: 'metric' },
  ] as const;

  protected readonly system = linkedSignal(this.preferredMeasurementSystem);
  protected readonly isMetric = computed(() => this.system() === 'metric');
  protected readonly dateFormat = computed(() => usualDateOrder(this.system()));

  protected readonly physicalAttributesForm = form(signal<Attributes>({ gender: null, ...NO_MEASURES }), (path) => {
    const { gender, dob, heightInFt, heightInInches, heightInCM, weight } = path;
    for (const field of [gender, dob, heightInFt, heightInInches, heightInCM, weight] as SchemaPath<unknown>[])
      required(field, { message: REQUIRED_FIELDS });
    for (const part of [heightInFt, heightInInches]) {
      hidden(part, { when: () => this.isMetric() });
      rule(part, (_, { valueOf }) => NewMemberRules.feetAndInches(valueOf(heightInFt), valueOf(heightInInches)));
    }
    hidden(heightInCM, { when: () => !this.isMetric() });
    rule(heightInCM, (height) => NewMemberRules.height(height, 'metric'));
    rule(dob, NewMemberRules.birthDate);
    rule(weight, (value) => NewMemberRules.weight(value, this.system()));
  });

  protected readonly dobError = computed(
    () => this.physicalAttributesForm.dob().touched() && faultOf(this.physicalAttributesForm.dob),
  );
  protected readonly errors = inject(MousePress).steady(() => {
    const { gender, dob, heightInFt, heightInInches, heightInCM, weight } = this.physicalAttributesForm;
    const heights = this.isMetric() ? [heightInCM] : [heightInFt, heightInInches];
    const lacksHeight = heights.some(wasLeftWrong) && heights.some(isEmpty);
    const isMissing = lacksHeight || wasLeftEmpty(gender) || wasLeftEmpty(dob) || wasLeftEmpty(weight);
    const messages = [isMissing && REQUIRED_FIELDS, heights.map(faultOf).find(Boolean), faultOf(weight)];
    return messages.filter((message) => typeof message === 'string');
  });

  /** Changes the units. Clears height, weight and birth date, since the date format depends on the units as well. */
  protected onMeasurementChange(system: MeasurementSystem): void {
    if (system === this.system()) return;
    this.system.set(system);
    this.physicalAttributesForm().reset({ ...this.physicalAttributesForm().value(), ...NO_MEASURES });
  }

  protected onSubmit(): void {
    const { gender, dob, heightInFt, heightInInches, heightInCM, weight } = this.physicalAttributesForm().value();
    if (this.physicalAttributesForm().invalid()) return;
    this.send(
      this.shared.savePhysicalAttributes({
        memberId: this.session.memberId(),
        gender: gender!,
        birthDate: writeDay(dob!, this.dateFormat()),
        preferredMeasurementSystem: this.system(),
        height: this.isMetric() ? heightInCM! : 12 * heightInFt! + heightInInches!,
        weight: weight!,
      }),
    );
  }
}
