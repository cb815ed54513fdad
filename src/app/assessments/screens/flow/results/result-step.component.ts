import {
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  linkedSignal,
  type OnInit,
  output,
  signal,
} from '@angular/core';
import { form, required } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationService } from '#core/language/translation.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { InputWithSuffixComponent } from '#library/input-with-suffix/input-with-suffix.component';
import { AdaptiveTooltipComponent } from '#library/tooltip/adaptive-tooltip.component';
import { isEmpty } from '../../../entry-rules';
import { systemOf } from '../../../environment';
import { joinErrorMessages } from '../threshold-validators';
import type { TrainingThresholdWizardState } from '../wizard-state';
import { type FieldName, NO_VALUES, type ResultField, type ResultForm, type ResultValues } from './result-form';
import { THRESHOLD_TEXTS } from './run-forms';

/** Shows the last step of a flow, as described by its `ResultForm`, and emits the state to save. */
@Component({
  selector: 'lib-result-step',
  imports: [AdaptiveTooltipComponent, DropdownMenuComponent, FORM_PARTS, InputWithSuffixComponent, TranslatePipe],
  templateUrl: './result-step.component.html',
  styleUrl: '../steps/step.css',
})
export class ResultStepComponent implements OnInit {
  readonly resultForm = input.required<ResultForm>();
  readonly trainingThresholdWizardState = input.required<TrainingThresholdWizardState>();
  /** The values that were typed into each form. They are restored when the member returns to that form. */
  readonly drafts = input.required<Map<ResultForm, ResultValues>>();
  readonly loading = input(false);
  readonly confirm = output<TrainingThresholdWizardState>();
  readonly onNext = output<TrainingThresholdWizardState>();
  readonly saveDraftChanges = output<TrainingThresholdWizardState>();

  private readonly athlete = inject(LocalstorageService).athlete;
  private readonly translation = inject(TranslationService);

  private readonly values = signal(NO_VALUES);

  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly form = form(this.values, (path) => {
    for (const name of Object.keys(NO_VALUES) as FieldName[]) {
      required(path[name], { when: () => this.fields().some((field) => field.name === name && !field.isOptional) });
      rule(path[name], () => this.fields().find((field) => field.name === name)?.fault);
    }
  });
  protected readonly isPace = linkedSignal(() => !!this.trainingThresholdWizardState().isPace);
  protected readonly isEdit = computed(() => {
    const { id, sessionActualAssessmentId } = this.trainingThresholdWizardState();
    return !isEmpty(id ?? sessionActualAssessmentId);
  });

  protected readonly fields = computed(() =>
    this.resultForm().fieldsOf(this.values(), { system: systemOf(this.athlete()), isPace: this.isPace() }),
  );
  protected readonly options = computed(() =>
    (this.fields()[0]?.options ?? []).map(({ value, text }) => ({ value, text: this.translation.instant(text) })),
  );
  protected readonly errorLine = computed(() => {
    const { hasModes } = this.resultForm();
    const told = this.fields().filter(({ name }) => !hasModes || this.form[name]().touched());
    return joinErrorMessages(
      told.map(({ fault }) => fault),
      hasModes ? THRESHOLD_TEXTS : undefined,
    );
  });

  constructor() {
    inject(DestroyRef).onDestroy(() => this.drafts().set(this.resultForm(), this.values()));
  }

  ngOnInit(): void {
    const draft = this.drafts().get(this.resultForm());
    if (draft) return this.bringBack(draft);
    const start = this.resultForm().startOf(this.trainingThresholdWizardState(), this.athlete().weight);
    const texts = Object.entries(start).map(([name, value]) => [name, String(value ?? '')]);
    this.values.set({ ...NO_VALUES, ...Object.fromEntries(texts) });
  }

  protected looksWrong({ name, staysPlain, isMissed }: ResultField): boolean {
    const state = this.form[name]();
    return !staysPlain && state.invalid() && (!!isMissed || state.touched());
  }

  protected onChoice(choice: string): void {
    const changes = this.resultForm().afterChoice?.(choice) ?? {};
    this.values.update((values) => ({ ...values, ...changes }));
    for (const name of Object.keys(changes) as FieldName[]) this.form[name]().markAsTouched();
  }

  protected toggleFtpMode(): void {
    this.isPace.update((isPace) => !isPace);
    this.form.ftp().reset('');
    this.saveDraftChanges.emit({ ...this.trainingThresholdWizardState(), isPace: this.isPace() });
  }

  /** Opens the step for a known threshold. The values that were entered here are not passed on. */
  protected switchToKnown(): void {
    this.onNext.emit({ ...this.trainingThresholdWizardState(), assessmentMethod: 'I_KNOW_MY_DETAILS' });
  }

  protected onConfirm(): void {
    if (this.form().invalid()) return;
    const state = this.trainingThresholdWizardState();
    const values = this.values();
    const resultForm = this.resultForm();
    const result = resultForm.resultOf(values, state);
    this.confirm.emit({ ...state, ...result, assessmentMethod: resultForm.method, currentWeight: values.bodyWeight });
  }

  /** Restores a draft. Its filled fields count as touched, so that their faults are shown again. */
  private bringBack(draft: ResultValues): void {
    this.values.set(draft);
    for (const name of Object.keys(draft) as FieldName[]) if (draft[name]) this.form[name]().markAsTouched();
  }
}
