import {
  Component,
  computed,
  effect,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { form } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { map, Subject, tap } from 'rxjs';
import { DialogService, type DisplayModal } from '#core/dialogs/dialog.service';
import { withEdits } from '#core/edits';
import { saveEdits } from '#core/http/save-edits';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { RadioButtonsComponent } from '#library/choice/radio-buttons.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { answersOf, type Draft, draftOf, maySaveStrokeRate, QUESTIONS } from '../../swim-form/questions';
import type { SwimFormAnswers } from '../../swim-form/swim-form.records';
import { SwimFormService } from '../../swim-form/swim-form.service';
import { LaneLineTestHelpComponent } from './lane-line-test-help.component';
import { StrokeRateMaskDirective } from './stroke-rate-mask.directive';

/** The answers to a questionnaire that was closed without a save: as they were stored, and as the member left them. */
export interface UnsavedAnswers {
  before: Draft;
  edited: Draft;
}

/** The questionnaire about how the member swims. The parent component keeps unsaved answers for the next time. */
@Component({
  selector: 'app-swim-form-diagnostics',
  imports: [
    DialogHeadComponent,
    DropdownMenuComponent,
    FORM_PARTS,
    IconComponent,
    RadioButtonsComponent,
    StrokeRateMaskDirective,
    TranslatePipe,
  ],
  templateUrl: './swim-form-diagnostics.component.html',
  styles: `
    .question {
      display: grid;
      align-items: center;
      gap: var(--s2) var(--s5);
    }
    .question + .question {
      padding-top: var(--s3);
      border-top: 1px solid var(--line);
    }
    :host .form {
      gap: var(--s3);
    }
    lib-radio-buttons ::ng-deep .choice {
      min-height: var(--control);
      padding-block: 0;
    }
    input,
    [role='status'] {
      text-align: center;
    }
    @media (min-width: 576px) {
      .question {
        grid-template-columns: minmax(0, 1fr) 240px;
      }
    }
  `,
})
export class SwimFormDiagnosticsComponent {
  private readonly swimForms = inject(SwimFormService);
  private readonly dialogs = inject(DialogService);
  private readonly translation = inject(TranslationService);

  readonly displayModal = input.required<DisplayModal>();
  readonly swimForm = input<SwimFormAnswers>({});
  /** The answers that weren't saved when the questionnaire was last closed. */
  readonly unsaved = input<UnsavedAnswers>();
  /** Emits whether a save has succeeded, even after the dialog has closed. Closing it with a button emits false. */
  readonly onClose = new Subject<boolean>();

  protected readonly questions = computed(() =>
    QUESTIONS.map((question) => ({
      ...question,
      items: question.choices?.map(({ value, label }) => ({ value, text: this.translation.instant(label) })) ?? [],
    })),
  );
  private readonly stored = computed(() => draftOf(this.swimForm()));
  private readonly draft = linkedSignal(() => {
    const [stored, unsaved] = [this.stored(), this.unsaved()];
    return unsaved ? withEdits(stored, unsaved.before, unsaved.edited) : stored;
  });
  protected readonly form = form(this.draft, (path) =>
    rule(
      path.strokeRateActual,
      (rate) => !maySaveStrokeRate(rate, this.stored().strokeRateActual) && 'diagnotics.swimform.strokeRateRange',
    ),
  );
  protected readonly saving = new Saving();
  protected readonly isSaved = signal(false);

  private readonly okButton = viewChild<ElementRef<HTMLElement>>('ok');

  constructor() {
    // Focus the "OK" button after a save, as the button that had the focus disappears together with the questions.
    effect(() => this.okButton()?.nativeElement.focus());
  }

  protected saveSwimForm(): void {
    const now = this.swimForms.swimForm().pipe(map((record) => draftOf(record?.swimForm ?? this.swimForm())));
    const write = () =>
      saveEdits(now, this.stored(), this.draft(), (draft) =>
        this.swimForms.saveSwimFormDiagnostics(answersOf(draft)),
      ).pipe(tap({ next: () => this.onClose.next(true), error: () => this.onClose.next(false) }));
    this.saving.submit(this.form, write, {
      done: () => this.isSaved.set(true),
      fallback: 'diagnotics.swimform.errorMsg',
    });
  }

  /** Returns the unsaved answers, to be passed in when the questionnaire is opened again. */
  answersToKeep(): UnsavedAnswers | undefined {
    return this.isSaved() ? undefined : { before: this.stored(), edited: this.draft() };
  }

  protected closeModal(): void {
    this.onClose.next(false);
    this.displayModal().hide();
  }

  protected openLaneLineTestHelp(): void {
    this.dialogs.open(LaneLineTestHelpComponent, { panelClass: 'dialog-lg' });
  }
}
