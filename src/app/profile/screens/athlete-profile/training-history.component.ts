import { Component, computed, inject, input, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { RACE_DIVISIONS } from '#core/constants/app-constants';
import { isAlike } from '#core/edits';
import { Saving } from '#core/http/saving';
import { TranslationService } from '#core/language/translation.service';
import type { AthleteProfile } from '#core/profile/profile.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { type Day, readDay, today, writeDay } from '#core/time/days';
import { DayInputComponent } from '#library/body/day-input.component';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { EditCardComponent } from '#library/edit-card/edit-card.component';
import { SettingComponent } from '#library/edit-card/setting.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { sportAgesOf, SPORTS } from '../../sport-age';
import { dateFormOf, dateText } from './physical-factors';

const historyOf = (profile: Partial<AthleteProfile>) => ({
  swim: readDay(profile.swimStartDate),
  bike: readDay(profile.bikeStartDate),
  run: readDay(profile.runStartDate),
  raceDivision: profile.raceDivision ?? null,
});

/**
 * The card with the start date of each sport, the full years of practice since then (the "sport age"), and the race
 * division.
 */
@Component({
  selector: 'app-training-history',
  imports: [DayInputComponent, DropdownMenuComponent, EditCardComponent, FORM_PARTS, SettingComponent, TranslatePipe],
  template: `
    <form
      libEditCard
      [heading]="'profile.trainingInformation' | translate"
      [saving]="saving"
      [(editing)]="isEditMode"
      (edit)="form().reset(saved())"
      (save)="updateProfile()"
    >
      <p class="small">
        {{ 'profile.whatIsTheApproximateDateThatYouBeganActivelyRunningForFitnessOrCompetition' | translate }}
      </p>
      @for (row of rows(); track row.sport) {
        <lib-setting [value]="row.start">
          @if (row.age !== null) {
            <span besideLabel class="age" [class]="row.sport">{{ row.age }}</span>
          }
          <lib-field hideLabel [label]="row.label | translate">
            <lib-day-input [dateFormat]="dateFormat()" [formatError]="formatError()" [formField]="form[row.sport]" />
          </lib-field>
        </lib-setting>
      }
      <lib-setting [value]="activeRaceDivision()">
        <lib-field hideLabel [label]="'profile.raceDivision' | translate">
          <lib-dropdown-menu defaultLabel="" [items]="divisions()" [formField]="form.raceDivision" />
        </lib-field>
      </lib-setting>
    </form>
  `,
  styles: `
    p {
      padding: var(--s4) 0 var(--s2);
    }
    .age {
      display: inline-grid;
      place-items: center;
      min-width: 26px;
      height: 26px;
      margin-left: var(--s2);
      border-radius: var(--r1);
      background: var(--c);
      color: var(--on-color);
      font-weight: 650;
    }
  `,
})
export class TrainingHistoryComponent {
  readonly profile = input.required<Partial<AthleteProfile>>();

  private readonly profiles = inject(UserProfileService);
  private readonly translation = inject(TranslationService);

  protected readonly saved = computed(() => historyOf(this.profile()));
  protected readonly dateFormat = computed(() => dateFormOf(this.profile()));
  protected readonly formatError = computed(
    () => `Please enter correct date in ${this.dateFormat().toLowerCase()} format!`,
  );
  protected readonly rows = computed(() =>
    SPORTS.map((sport) => ({
      sport,
      label: `profile.${sport}Age`,
      age: this.profile()[`${sport}Age`] ?? null,
      start: dateText(this.saved()[sport], this.profile()) || '-',
    })),
  );
  protected readonly divisions = computed(() =>
    RACE_DIVISIONS.map(({ value, translateKey }) => ({ value, text: this.translation.instant(translateKey) })),
  );
  protected readonly activeRaceDivision = computed(
    () => this.divisions().find(({ value }) => value === this.saved().raceDivision)?.text,
  );

  protected readonly isEditMode = signal(false);
  protected readonly saving = new Saving();
  protected readonly form = form(signal(historyOf({})), (path) => {
    for (const sport of SPORTS) rule(path[sport], (start) => this.faultOf(start, this.saved()[sport]));
  });

  protected updateProfile(): void {
    const sent = this.form().value();
    this.saving.submit(this.form, () => this.profiles.saveProfile(this.changes()), {
      done: () => this.isEditMode.set(!isAlike(this.form().value(), sent)),
    });
  }

  /** Returns the error for a start date, if any. The date may be empty if none is stored. */
  private faultOf(start: Day | null, stored: Day | null): string | undefined {
    if (!start) return stored ? this.formatError() : undefined;
    return start > today() ? 'profile.validationMsg.startInTheFuture' : undefined;
  }

  private changes(): Partial<AthleteProfile> {
    const { raceDivision, ...starts } = this.form().value();
    const changes: Partial<AthleteProfile> = raceDivision && this.form.raceDivision().dirty() ? { raceDivision } : {};
    for (const sport of SPORTS) {
      const start = starts[sport];
      if (start && this.form[sport]().dirty()) changes[`${sport}StartDate`] = writeDay(start, 'MM/DD/YYYY');
    }
    return { ...changes, ...sportAgesOf({ ...this.profile(), ...changes }, new Date()) };
  }
}
