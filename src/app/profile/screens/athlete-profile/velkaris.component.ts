import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { form, type SchemaPath } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { isAlike } from '#core/edits';
import { Saving } from '#core/http/saving';
import { DecimalMarkPipe } from '#core/language/decimal-mark.pipe';
import { TranslationService } from '#core/language/translation.service';
import type { AthleteProfile, MeasurementSystem } from '#core/profile/profile.records';
import { convertedTo } from '#core/profile/profile-wire';
import { UserProfileService } from '#core/profile/user-profile.service';
import { ProfileRules } from '#library/body/body-rules';
import { DayInputComponent } from '#library/body/day-input.component';
import { HeightInputComponent } from '#library/body/height-input.component';
import { WeightInputComponent } from '#library/body/weight-input.component';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { EditCardComponent } from '#library/edit-card/edit-card.component';
import { SettingComponent } from '#library/edit-card/setting.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { OwnPictureComponent } from '#library/picture/own-picture.component';
import { injectVerifiedIdentity } from '../../id-verification.service';
import { IDENTITY_SUPPORT_LINK } from '../support-link';
import { VerifiedMarkComponent } from '../verified-mark.component';
import {
  compareWithIdentity,
  dateFormOf,
  dateText,
  lengthText,
  type PhysicalFactors,
  physicalFactorsOf,
  profileChangesOf,
  systemOf,
  weightText,
} from './physical-factors';

const ONE_TO_TEN = Array.from({ length: 10 }, (_, index) => index + 1);
const NAMES = Object.keys(physicalFactorsOf({})) as (keyof PhysicalFactors)[];

/** The card with the athlete's body data. */
@Component({
  selector: 'app-velkaris',
  imports: [
    DayInputComponent,
    DecimalMarkPipe,
    DropdownMenuComponent,
    EditCardComponent,
    FORM_PARTS,
    HeightInputComponent,
    NgTemplateOutlet,
    OwnPictureComponent,
    SettingComponent,
    TranslatePipe,
    VerifiedMarkComponent,
    WeightInputComponent,
  ],
  templateUrl: './velkaris.component.html',
  styles: `
    .mismatch {
      display: block;
      font: var(--type-label);
      color: var(--danger-strong);
    }
    @media (max-width: 575px) {
      [asValue] > .mismatch {
        max-width: 24ch;
        margin-left: auto;
      }
    }
  `,
})
export class VelkarisComponent {
  readonly profile = input.required<Partial<AthleteProfile>>();

  private readonly profiles = inject(UserProfileService);
  private readonly translation = inject(TranslationService);
  private readonly identity = injectVerifiedIdentity();
  private readonly savedHere = signal<Partial<AthleteProfile>>({});

  protected readonly supportLink = IDENTITY_SUPPORT_LINK;
  protected readonly ratings = ONE_TO_TEN.map((value) => ({ value, text: String(value) }));
  protected readonly hours = computed(() =>
    ONE_TO_TEN.map((value) => ({ value, text: `${value} ${this.text(value === 1 ? 'hour' : 'profile.hours')}` })),
  );
  protected readonly genders = computed(() => [
    { value: 'm', text: this.text('gender.male') },
    { value: 'f', text: this.text('gender.female') },
  ]);

  protected readonly system = computed(() => systemOf(this.profile()));
  protected readonly dateFormat = computed(() => dateFormOf(this.profile()));
  protected readonly saved = computed(() => physicalFactorsOf(this.profile(), this.savedHere()));
  protected readonly shown = computed(() => {
    const saved = this.saved();
    const system = this.system();
    const bmi = Number(this.profile().bmi);
    return {
      gender: this.genders().find(({ value }) => value === saved.gender)?.text,
      dob: dateText(saved.dob, this.profile()),
      height: lengthText(saved.height, system),
      weight: weightText(saved.weight, system),
      bmiInField: bmi ? bmi.toFixed(1).padStart(4, '0') : '',
      raceWeight: weightText(saved.typicalRaceWeigth, system),
      armSpan: lengthText(saved.armSpan, system),
    };
  });
  protected readonly verified = computed(() => {
    const identity = this.identity();
    return identity && compareWithIdentity(this.profile(), identity);
  });

  protected readonly isEditMode = signal(false);
  protected readonly saving = new Saving();
  /** The form's values. If the units change during an edit, the values are converted: 70 kg must not become 70 lbs. */
  private readonly typed = linkedSignal<MeasurementSystem, PhysicalFactors>({
    source: this.system,
    computation: (system, previous) => (previous ? convertedTo(system, previous.value) : physicalFactorsOf({})),
  });
  protected readonly form = form(this.typed, (path) => {
    this.onceVisited(path.dob, ProfileRules.birthDate);
    this.onceVisited(path.height, ProfileRules.height);
    this.onceVisited(path.weight, ProfileRules.weight);
    this.onceVisited(path.typicalRaceWeigth, ProfileRules.raceWeight);
    this.onceVisited(path.armSpan, ProfileRules.armSpan);
  });
  protected readonly isSaveDisabled = computed(() =>
    NAMES.some((name) => this.form[name]().touched() && this.form[name]().invalid()),
  );

  protected updateProfile(): void {
    const edited = NAMES.filter((name) => this.form[name]().dirty());
    for (const name of edited) this.form[name]().markAsTouched();
    if (this.form().invalid()) return;

    const [sent, system] = [this.form().value(), this.system()];
    const values = Object.fromEntries(edited.map((name) => [name, this.form[name]().value()]));
    const changes = profileChangesOf(values, this.profile());
    this.saving.run(() => this.profiles.saveProfile(changes), {
      done: () => {
        this.savedHere.update((before) => ({ ...before, ...changes }));
        const sentInUnitsOnShow = this.system() === system ? sent : convertedTo(this.system(), sent);
        this.isEditMode.set(!isAlike(this.form().value(), sentInUnitsOnShow));
      },
    });
  }

  /** Validates a field only after it was visited, so that a profile without an arm span, for example, can be saved. */
  private onceVisited<Value>(
    path: SchemaPath<Value>,
    faultOf: (value: Value, system: MeasurementSystem) => string | undefined,
  ): void {
    rule(path, (value, { state }) => state.touched() && faultOf(value, this.system()));
  }

  private text(key: string): string {
    return this.translation.instant(key);
  }
}
