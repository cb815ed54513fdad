import { Component, inject, input, linkedSignal, signal } from '@angular/core';
import { form, maxLength } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { isAlike } from '#core/edits';
import { Saving } from '#core/http/saving';
import type { AthleteProfile } from '#core/profile/profile.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { EditCardComponent } from '#library/edit-card/edit-card.component';
import { FORM_PARTS } from '#library/field/form-parts';

type Bio = Record<'trainingBackground' | 'triathlonGoals', string>;

const LONGEST_TEXT = 300;

const bioOf = ({ trainingBackground, triathlonGoals }: Partial<AthleteProfile>): Bio => ({
  trainingBackground: trainingBackground ?? '',
  triathlonGoals: triathlonGoals ?? '',
});

@Component({
  selector: 'app-athlete-bio',
  imports: [EditCardComponent, FORM_PARTS, TranslatePipe],
  template: `
    <form
      libEditCard
      [heading]="'profile.athleteBio' | translate"
      [saving]="saving"
      [(editing)]="bEdit"
      (edit)="form().reset()"
      (save)="updateProfile()"
    >
      <div class="form">
        @for (part of parts; track part.name) {
          @if (bEdit()) {
            <lib-field errorsOn="typing" [label]="part.label | translate">
              <textarea rows="3" [formField]="form[part.name]"></textarea>
            </lib-field>
          } @else {
            <div class="field">
              <b>{{ part.label | translate }}</b>
              <p>{{ texts()[part.name] }}</p>
            </div>
          }
        }
      </div>
    </form>
  `,
  styles: `
    .form {
      padding: var(--s4) 0;
    }
    textarea {
      field-sizing: content;
      min-height: 88px;
    }
    p {
      min-height: var(--control);
      padding: 10px var(--s3);
      border-radius: var(--r2);
      background: var(--sunken);
      font: var(--type-body);
      white-space: pre-wrap;
      overflow-wrap: anywhere;
    }
  `,
})
export class AthleteBioComponent {
  readonly profile = input.required<Partial<AthleteProfile>>();

  protected readonly parts = [
    { name: 'trainingBackground', label: 'profile.myTrainingBackground' },
    { name: 'triathlonGoals', label: 'profile.myRacingGoals' },
  ] as const;

  private readonly profiles = inject(UserProfileService);
  protected readonly bEdit = signal(false);
  protected readonly saving = new Saving();

  /**
   * The stored texts. They don't follow the profile during an edit: otherwise, another card's save would discard the
   * edit.
   */
  private readonly saved = linkedSignal<Bio | undefined, Bio>({
    source: () => (this.bEdit() ? undefined : bioOf(this.profile())),
    computation: (now, before) => now ?? before!.value,
  });
  protected readonly texts = linkedSignal(this.saved);

  protected readonly form = form(this.texts, (path) => {
    maxLength(path.trainingBackground, LONGEST_TEXT);
    maxLength(path.triathlonGoals, LONGEST_TEXT);
  });

  protected updateProfile(): void {
    const sent = this.texts();
    // Send every text that was edited, even if it equals `saved` again: an earlier save during this edit may have
    // stored a different text.
    const edited = Object.entries(sent).filter(([name]) => this.form[name as keyof Bio]().dirty());
    this.saving.submit(this.form, () => this.profiles.saveProfile(Object.fromEntries(edited)), {
      done: () => this.bEdit.set(!isAlike(this.texts(), sent)),
    });
  }
}
