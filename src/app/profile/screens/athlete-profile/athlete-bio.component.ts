import { Component, inject, input, linkedSignal, signal } from '@angular/core';
import { form, maxLength, readonly } from '@angular/forms/signals';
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
        <lib-field errorsOn="never" [label]="'profile.myTrainingBackground' | translate">
          <textarea rows="3" [formField]="form.trainingBackground"></textarea>
        </lib-field>
        <lib-field errorsOn="never" [label]="'profile.myRacingGoals' | translate">
          <textarea rows="3" [formField]="form.triathlonGoals"></textarea>
        </lib-field>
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
    textarea:read-only {
      min-height: var(--control);
      resize: none;
    }
    :host ::ng-deep .input:has(> textarea:read-only) {
      border-color: transparent;
      background: var(--sunken);
      box-shadow: none;
    }
  `,
})
export class AthleteBioComponent {
  readonly profile = input.required<Partial<AthleteProfile>>();

  private readonly profiles = inject(UserProfileService);
  protected readonly bEdit = signal(false);
  protected readonly saving = new Saving();

  /** Follows the profile, except during an edit: another card's save must not take the typed texts away. */
  private readonly saved = linkedSignal<Bio | undefined, Bio>({
    source: () => (this.bEdit() ? undefined : bioOf(this.profile())),
    computation: (now, before) => now ?? before!.value,
  });
  private readonly texts = linkedSignal(this.saved);

  protected readonly form = form(this.texts, (path) => {
    readonly(path, { when: () => !this.bEdit() });
    maxLength(path.trainingBackground, LONGEST_TEXT);
    maxLength(path.triathlonGoals, LONGEST_TEXT);
  });

  protected updateProfile(): void {
    const sent = this.texts();
    // A text may be set back after a save, which is an edit then.
    const edited = Object.entries(sent).filter(([name]) => this.form[name as keyof Bio]().dirty());
    this.saving.run(() => this.profiles.saveProfile(Object.fromEntries(edited)), {
      done: () => this.bEdit.set(!isAlike(this.texts(), sent)),
    });
  }
}
