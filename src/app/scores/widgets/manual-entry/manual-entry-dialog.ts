import { computed, DestroyRef, Directive, inject, input, linkedSignal, output, signal } from '@angular/core';
import { outputToObservable } from '@angular/core/rxjs-interop';
import { form, maxLength } from '@angular/forms/signals';
import { catchError, EMPTY, merge, type Observable, take, tap } from 'rxjs';
import type { AssessedDiscipline } from '#assessments/assessment.records';
import { DialogService, type DisplayModal } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { failureText } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { TranslationService } from '#core/language/translation.service';
import type { MeasurementSystem } from '#core/profile/profile.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { DropdownItem } from '#library/dropdown/dropdown-item';
import { rule } from '#library/field/rules';
import { OnboardSharedService } from '#sign-in/onboard-shared.service';
import { QorScoreModalComponent } from '../score-modal/qor-score-modal.component';
import type { Entry } from './entry-records';
import { ENTRY_TABLES, type FieldName, type RunDistance, type Unit } from './entry-tables';

/** The dropdown in which the member chooses the distance of the best effort. */
export interface DistanceList {
  items: DropdownItem<string | number>[];
  chosen: string | number | null;
  choose(value: string | number): void;
}

/**
 * The base of the dialogs in which a member types performance data: a best effort or a threshold, and the longest
 * recent session. Saves them and shows the score.
 */
@Directive()
export abstract class ManualEntryDialog {
  protected readonly shared = inject(OnboardSharedService);
  protected readonly translation = inject(TranslationService);
  private readonly dialogs = inject(DialogService);
  private readonly messages = inject(MessagesService);
  private readonly session = inject(LocalstorageService);
  private readonly profiles = inject(UserProfileService);
  private readonly screen = inject(DestroyRef);

  readonly displayModal = input<DisplayModal>();
  readonly preferredMeasurementSystem = input<MeasurementSystem | undefined>('standard');
  /**
   * Emits when the back arrow closes this dialog. If the dialog asks for the threshold, the arrow leads to the best
   * effort instead.
   */
  readonly onBack = output();

  protected abstract readonly discipline: AssessedDiscipline;
  protected abstract distanceList(): DistanceList | undefined;
  protected abstract showsUnitSwitch(): boolean;
  protected abstract send(entry: Entry): Observable<unknown>;

  protected readonly table = computed(() => ENTRY_TABLES[this.discipline]);
  protected readonly isThresholdEntry = linkedSignal(() => this.opensWithThreshold());
  protected readonly metric = linkedSignal<Unit>(
    () => this.table().units[(this.preferredMeasurementSystem() ?? 'standard') === 'standard' ? 0 : 1].value,
  );
  protected readonly selectedRunDistance = signal<RunDistance | null>(null);
  private readonly choices = computed(() => ({ unit: this.metric(), distance: this.selectedRunDistance() }));

  protected readonly unitOptions = computed(() =>
    this.table().units.map(({ value, label }) => ({ value, displayValue: this.translation.instant(label) })),
  );
  protected readonly questions = computed(() => this.table().questions(this.choices()));
  protected readonly effortName = computed<FieldName>(() => (this.isThresholdEntry() ? 'threshold' : 'best'));

  protected readonly form = form(signal({ best: '', threshold: '', longest: '' }), (path) => {
    for (const name of ['best', 'threshold', 'longest'] as const) {
      rule(path[name], (text) => {
        const { check, whenEmpty } = this.questions()[name];
        if (name !== 'longest' && name !== this.effortName()) return undefined;
        return text ? check(text) : whenEmpty;
      });
    }
    maxLength(path.threshold, () => (this.questions().threshold.kind === 'power' ? 3 : undefined));
  });
  protected readonly saving = new Saving();
  protected readonly canSave = computed(() => this.form().valid() && this.distanceList()?.chosen !== null);

  protected opensWithThreshold(): boolean {
    return false;
  }

  protected onMeasurementChange(unit: Unit): void {
    this.metric.set(unit);
  }

  protected changeMode(): void {
    this.empty(this.effortName());
    this.isThresholdEntry.update((isThreshold) => !isThreshold);
  }

  /** Empties a field. If the member has touched it, it then shows that a value is missing. */
  protected empty(name: FieldName): void {
    this.form[name]().value.set('');
  }

  protected displayPreviousModal(): void {
    if (this.isThresholdEntry()) return this.changeMode();
    this.onBack.emit();
    this.closeModal();
  }

  protected closeModal(): void {
    this.displayModal()?.hide();
  }

  protected save(): void {
    if (!this.canSave()) return;
    const { email = '', weight } = this.session.athlete();
    const { longest, [this.effortName()]: effort } = this.form().value();
    const entry = { ...this.choices(), isThreshold: this.isThresholdEntry(), effort, longest, email, weight };
    this.saving.run(() => this.send(entry).pipe(tap(() => this.afterSave())), {
      fallback: this.table().saveFailed,
      failed: (_, cause) => {
        const usual = this.translation.instant(this.table().saveFailed);
        this.messages.defaultErrorModalMessage(failureText(cause, usual));
      },
    });
  }

  private afterSave(): void {
    // Reload the profile, to update the scores in the side bar. If this fails, the checklist reloads it anyway.
    this.profiles
      .profile()
      .pipe(catchError(() => EMPTY))
      .subscribe();

    const complete = () => this.shared.completeSection(`${this.discipline}QorScore`);
    if (this.screen.destroyed) return complete();

    this.closeModal();
    const inputs = { discipline: this.discipline };
    const score = this.dialogs.open(QorScoreModalComponent, { inputs, panelClass: 'qor-score-modal', animated: false });
    score.update({ modal: score });
    // The score is already saved, so complete the checklist's entry however the dialog is closed, even with Escape.
    merge(outputToObservable(score.instance.onComplete), score.hidden).pipe(take(1)).subscribe(complete);
  }
}
