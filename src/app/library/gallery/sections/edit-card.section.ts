/*
 * Profile data flows from the signed-in athlete through `saved` into `shown`, the text for
 * reading, while the form holds its own copy for typing. Starting an edit resets that copy to the
 * saved values. Saving sends it to the profile service and closes the card only if nothing was
 * typed in the meantime. The address form is separate from this: its value is only printed below
 * the fields.
 */
import { JsonPipe } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { isAlike } from '#core/edits';
import { Saving } from '#core/http/saving';
import { feetAndInches, WEIGHT_RANGES } from '#core/profile/body-measures';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { readDay, writeDay } from '#core/time/days';
import { injectDatePattern, MemberDatePipe } from '#core/time/member-date';
import { blankFault } from '../../address/address-rules';
import { CountrySelectComponent } from '../../address/country-select.component';
import { StateInputComponent } from '../../address/state-input.component';
import { ProfileRules } from '../../body/body-rules';
import { DayInputComponent } from '../../body/day-input.component';
import { HeightInputComponent } from '../../body/height-input.component';
import { WeightInputComponent } from '../../body/weight-input.component';
import { EditCardComponent } from '../../edit-card/edit-card.component';
import { SettingComponent } from '../../edit-card/setting.component';
import { FORM_PARTS } from '../../field/form-parts';
import { rule } from '../../field/rules';
import { OwnPictureComponent } from '../../picture/own-picture.component';

/**
 * Samples of an edit card and of fields for an address. Saving the card really changes the signed-in athlete's profile.
 */
@Component({
  selector: 'lib-edit-card-section',
  imports: [
    CountrySelectComponent,
    DayInputComponent,
    EditCardComponent,
    FORM_PARTS,
    HeightInputComponent,
    JsonPipe,
    MemberDatePipe,
    OwnPictureComponent,
    SettingComponent,
    StateInputComponent,
    WeightInputComponent,
  ],
  template: `
    <form
      libEditCard
      heading="Your body"
      [saving]="saving"
      [(editing)]="editing"
      (edit)="form().reset(saved())"
      (save)="save()"
    >
      <div class="setting"><span>Picture</span><lib-own-picture [canEdit]="editing()" /></div>
      <lib-setting [value]="saved().dob | memberDate">
        <lib-field label="Born" hideLabel>
          <lib-day-input withMark [dateFormat]="dateFormat()" [formField]="form.dob" />
        </lib-field>
      </lib-setting>
      <lib-setting hint="Without shoes" [value]="shown().height">
        <lib-field label="Body height" hideLabel>
          <lib-height-input withMark [system]="system()" [formField]="form.height" />
        </lib-field>
      </lib-setting>
      <lib-setting [value]="shown().weight">
        <lib-field label="Body weight" hideLabel>
          <lib-weight-input withMark [system]="system()" [formField]="form.weight" />
        </lib-field>
      </lib-setting>
    </form>

    <div class="split can-wrap">
      <lib-field label="Country">
        <lib-country-select [formField]="address.country" (valueChange)="address.state().reset('')" />
      </lib-field>
      <lib-field label="State">
        <lib-state-input [country]="address.country().value()" [formField]="address.state" />
      </lib-field>
    </div>
    <output class="label" aria-live="off">{{ address().value() | json }}</output>
  `,
  host: { class: 'stack' },
})
export class EditCardSection {
  private readonly profiles = inject(UserProfileService);
  /**
   * Keeps the signal itself, not its present value, so the computed fields below follow later
   * changes to the profile.
   */
  private readonly athlete = inject(LocalstorageService).athlete;

  protected readonly system = computed(() => this.athlete().measurementSystem ?? 'standard');
  protected readonly dateFormat = injectDatePattern();
  /**
   * Converts the stored profile into the types the form works with. A missing, empty, zero or
   * non-numeric height or weight becomes null: '180' gives 180, while '' gives 0 and then null.
   */
  protected readonly saved = computed(() => {
    const { dob, height, weight } = this.athlete();
    return { dob: readDay(dob), height: Number(height) || null, weight: Number(weight) || null };
  });
  /**
   * `&&` passes null on, so a missing measure doesn't turn into a text such as 'null cm'. A height
   * of 180 reads '180 cm' in the metric system and goes through `feetAndInches` otherwise. The
   * weight isn't converted here, it only gets the unit of the current system.
   */
  protected readonly shown = computed(() => {
    const { height, weight } = this.saved();
    return {
      height: height && (this.system() === 'metric' ? `${height} cm` : feetAndInches(height)),
      weight: weight && `${weight} ${WEIGHT_RANGES[this.system()].unit}`,
    };
  });

  protected readonly editing = signal(false);
  protected readonly saving = new Saving();
  // The form works on a copy of the profile. With a linked signal, saving another card would discard what was entered
  // here.
  protected readonly form = form(signal(this.saved()), (path) => {
    rule(path.dob, ProfileRules.birthDate);
    // The system is read inside the callback, so each check uses the limits of the system that is
    // current at that time. The same holds for the weight.
    rule(path.height, (height) => ProfileRules.height(height, this.system()));
    rule(path.weight, (weight) => ProfileRules.weight(weight, this.system()));
  });

  /**
   * A state belongs to its country, so the template resets `state` to an empty text when the
   * country changes. `reset` also clears the touched and dirty marks, which setting the value
   * alone would not do.
   */
  protected readonly address = form(signal({ country: 'US', state: 'Texas' }), (path) => {
    rule(path.country, blankFault);
    rule(path.state, blankFault);
  });

  protected save(): void {
    // Remembers what is being sent, because the form's value may have changed by the time `done`
    // runs.
    const sent = this.form().value();
    // Spreading a null `dob` adds nothing, so an empty birth date is left out of the request
    // instead of being sent as null. The `!` marks check nothing at run time, so the rules have to
    // refuse an empty height or weight beforehand. If the weight was sent as 70 and the form says
    // 71 when `done` runs, the values differ and the card stays open, keeping the new entry.
    this.saving.submit(
      this.form,
      ({ dob, height, weight }) =>
        this.profiles.saveProfile({
          ...(dob && { dob: writeDay(dob, 'MM/DD/YYYY') }),
          height: height!,
          weight: weight!,
        }),
      { done: () => this.editing.set(!isAlike(this.form().value(), sent)) },
    );
  }
}
