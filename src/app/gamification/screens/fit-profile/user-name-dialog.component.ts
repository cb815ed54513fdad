import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { form, maxLength } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { failureText, serverMessageOf } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { WeeklyService } from '#schedule/weekly.service';
import { LONGEST_USER_NAME, userNameFaults } from './user-name-rules';

@Component({
  selector: 'app-user-name-dialog',
  imports: [DialogHeadComponent, FORM_PARTS, IconComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="close()">
      <h2>{{ 'fitProfile.updateUserName' | translate }}</h2>
    </lib-dialog-head>
    <form class="form" [formRoot]="form" (submit)="updateUserName()">
      <lib-field
        hideLabel
        errorsOn="never"
        [label]="'fitProfile.userName' | translate"
        [hint]="'*' + ('fitProfile.alphaNumericAndUnderScoresOnly' | translate)"
        [error]="faults()"
      >
        <input
          cdkFocusInitial
          autocomplete="off"
          autocapitalize="off"
          spellcheck="false"
          [formField]="form.fitUserName"
        />
      </lib-field>
      @if (saving.failure()) {
        <p class="notice is-error" role="alert"><svg appIcon="alert-triangle" />{{ reason() }}</p>
      }
      <footer>
        <button class="btn btn-primary" [disabled]="isDisabled()" [libBusy]="saving.pending()">
          {{ 'action.confirm' | translate }}
        </button>
      </footer>
    </form>
  `,
  styles: `
    lib-field {
      white-space: pre-line;
    }
    .notice {
      color: var(--text);
    }
  `,
})
export class UserNameDialogComponent {
  private readonly weeklyService = inject(WeeklyService);
  private readonly session = inject(LocalstorageService);
  private readonly translation = inject(TranslationService);

  readonly userName = input('');
  readonly displayModal = input<DisplayModal>();

  readonly saving = new Saving();
  protected readonly form = form(
    linkedSignal(() => ({ fitUserName: this.userName() })),
    (path) => {
      maxLength(path.fitUserName, LONGEST_USER_NAME);
      rule(path.fitUserName, (name) => userNameFaults(name)[0]);
    },
  );
  /** The messages for all rules that the name breaks, one per line. By itself, the field would only show the first. */
  protected readonly faults = computed(() => {
    const field = this.form.fitUserName();
    const keys = field.dirty() ? userNameFaults(field.value()) : [];
    return keys.map((key) => this.translation.instant(key)).join('\n');
  });
  protected readonly reason = computed(() => {
    const cause = this.saving.cause();
    const failed = this.translation.instant('fitProfile.updateFitProfileFailed');
    return failureText(cause, `${failed} ${serverMessageOf(cause) ?? ''}`);
  });
  protected readonly isDisabled = computed(
    () => this.form().invalid() || this.form.fitUserName().value() === this.userName(),
  );

  protected updateUserName(): void {
    const { athleteId } = this.session.athlete();
    this.saving.submit(this.form, ({ fitUserName }) => this.weeklyService.updateFitUserName(athleteId!, fitUserName), {
      fallback: 'fitProfile.updateFitProfileFailed',
      done: () => this.displayModal()?.hide(),
    });
  }

  /** Closes the dialog, but not during a save, as the page would still show the old name. */
  protected close(): void {
    if (!this.saving.pending()) this.displayModal()?.hide();
  }
}
