import { Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { map, type Observable, Subject, tap } from 'rxjs';
import { ConfirmationModalComponent } from '#core/dialogs/confirmation-modal.component';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import { answerOf, latestOf, readAgain } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { sameId } from '#core/ids';
import { TranslateHolder } from '#core/language/translate-holder';
import type { MeasurementSystem, MemberPreferences } from '#core/profile/profile.records';
import { LocalstorageService } from '#core/session/localstorage.service';
import { escapeHtml } from '#core/text';
import { ToastService } from '#core/toast/toast.service';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { PaginationComponent } from '#library/pagination/pagination.component';
import type { AccountAddress, AssessedDiscipline, Assessment, AssessmentSaveBody } from '../../assessment.records';
import { identityOf, isSameEntry, isWaiting, newestFirst } from '../../entry-rules';
import { ThresholdHistoryService } from '../../threshold-history.service';
import { KorvidDetailsScoreComponent } from '../../widgets/score-gauge/korvid-details-score.component';
import { DisciplineSwitchComponent } from '../discipline-switch.component';
import { PageTitleComponent } from '../page-title.component';
import { AssessmentRowComponent } from '../row/assessment-row.component';
import { SCORE_NAMES } from './columns';
import { dateTextOf } from './entry-facts';
import { ThresholdTableComponent } from './threshold-table.component';

const ITEMS_PER_PAGE = 8;

@Component({
  selector: 'lib-threshold-history',
  imports: [
    AssessmentRowComponent,
    DisciplineSwitchComponent,
    IconComponent,
    KorvidDetailsScoreComponent,
    LoadErrorComponent,
    PageTitleComponent,
    PaginationComponent,
    ThresholdTableComponent,
    TranslatePipe,
  ],
  templateUrl: './threshold-history.component.html',
  styleUrl: './threshold-history.component.css',
})
export class ThresholdHistoryComponent {
  readonly measurementSystem = input<MeasurementSystem>('standard');
  readonly prefDateFormat = input('MM/DD/YYYY');
  readonly accountAddress = input<AccountAddress>();
  readonly memberPreference = input<MemberPreferences>();
  /** Whether to show only runs. */
  readonly isRunQor = input(false);
  readonly onError = output<unknown>();
  /** Emits when an entry was saved or deleted, which may have changed the profile's thresholds and scores. */
  readonly postUpdate = output();

  private readonly thresholdHistoryService = inject(ThresholdHistoryService);
  private readonly dialogs = inject(DialogLoader);
  private readonly memberId = inject(LocalstorageService).memberId;
  private readonly freshness = inject(Freshness);
  private readonly toasts = inject(ToastService);
  /** After an entry's notes were saved, emits the list with the new notes. */
  private readonly replaced = new Subject<Assessment[]>();
  private hasChanged = false;
  /** Whether the list is read by an automatic retry, whose failure isn't reported. */
  private isQuiet = false;
  private readonly deleting = new Saving();

  protected readonly itemsPerPage = ITEMS_PER_PAGE;
  protected readonly rowSaving = new Saving();
  protected readonly selectedDiscipline = linkedSignal((): AssessedDiscipline => (this.isRunQor() ? 'run' : 'swim'));
  protected readonly currentPage = signal(1);
  protected readonly cVentOrLocalToggle = signal<'cvent' | 'local'>('local');
  protected readonly editAssessment = signal<Assessment | undefined>(undefined);
  protected readonly isAddEditMode = signal(false);

  protected readonly list = rxResource({
    params: this.selectedDiscipline,
    stream: ({ params }) =>
      this.freshness
        .follow(() => this.getAssessments(params), this.replaced)
        .pipe(
          tap({
            next: () => (this.hasChanged = false),
            // If the list can't be read after a change, say that the change was saved.
            error: (failure: unknown) => {
              if (this.hasChanged) this.toasts.show(TranslateHolder.instant('saving.done'));
              else if (!this.isQuiet) this.onError.emit(failure);
            },
          }),
        ),
  });
  private readonly answer = answerOf(this.list);
  private readonly latest = latestOf(this.list);
  private readonly entries = computed(() => (this.list.isLoading() ? [] : (this.answer() ?? [])));

  readonly currentAssessment = computed(() => this.entries().find((entry) => !isWaiting(entry)));
  protected readonly loading = computed(() => this.list.isLoading() || this.deleting.pending());
  protected readonly totalItems = computed(() => this.latest()?.length ?? 0);
  protected readonly scoreName = computed(() => SCORE_NAMES[this.selectedDiscipline()]);
  protected readonly data = computed(() =>
    this.entries()
      .slice((this.currentPage() - 1) * ITEMS_PER_PAGE, this.currentPage() * ITEMS_PER_PAGE)
      .map((entry) => (entry === this.editAssessment() && isWaiting(entry) ? { ...entry, beingUpdated: true } : entry)),
  );
  protected readonly defaultAssessmentType = computed(() => {
    const field = this.selectedDiscipline() === 'swim' ? 'courseType' : 'assessmentType';
    return this.entries().find((entry) => entry[field])?.[field];
  });

  /**
   * Opens the row that adds or edits an entry without the dialog. Only a page for developers calls this, since all
   * three disciplines have a dialog.
   */
  openRow(entry?: Assessment): void {
    this.editAssessment.set(entry);
    this.isAddEditMode.set(true);
  }

  protected read(isQuiet: boolean): void {
    this.isQuiet = isQuiet;
    this.list.reload();
  }

  protected changeDescipline(discipline: AssessedDiscipline): void {
    this.isQuiet = false;
    if (discipline === this.selectedDiscipline()) this.list.reload();
    this.selectedDiscipline.set(discipline);
    this.currentPage.set(1);
    this.onAddEditAssessmentRowClose();
  }

  protected onEdit(entry?: Assessment): void {
    this.onAddEditAssessmentRowClose();
    if (entry) void this.openThresholdAddFlow(entry);
  }

  protected onAddEditAssessmentRowClose(): void {
    this.isAddEditMode.set(false);
    this.editAssessment.set(undefined);
  }

  protected async openThresholdAddFlow(entry?: Assessment): Promise<void> {
    const code = import('../flow/add-threshold-flow.component').then((m) => m.AddThresholdFlowComponent);
    const edit = entry && { initialWizardState: entry, startStepIndex: 1, isEdit: true };
    const dialog = await this.dialogs.open(code, {
      inputs: { discipline: this.selectedDiscipline(), ...edit },
      panelClass: ['default-modal-small-screen', 'is-full'],
      backdrop: 'static',
      animated: false,
      isBusy: (flow) => flow.saving.holds(),
    });
    if (!dialog) return;
    this.editAssessment.set(entry);
    dialog.hidden.subscribe(() => this.editAssessment.set(undefined));
    dialog.instance.close.subscribe(() => dialog.hide());
    dialog.instance.success.subscribe(() => {
      this.afterChange();
      dialog.hide();
    });
  }

  protected onAssessmentAdd(record: AssessmentSaveBody): void {
    const discipline = this.selectedDiscipline();
    const save = this.thresholdHistoryService.save(discipline, this.memberId()!, record);
    this.rowSaving.run(() => this.rowSaving.once.send([discipline, record], save), {
      done: () => {
        this.afterChange();
        this.currentPage.set(1);
        this.onAddEditAssessmentRowClose();
      },
      failed: (_text, cause) => this.onError.emit(cause),
    });
  }

  protected async delete(entry: Assessment): Promise<void> {
    const discipline = this.selectedDiscipline();
    const service = this.thresholdHistoryService;
    const question = isWaiting(entry) ? 'dontUseThisEntry' : 'areYouSureYouWantToDelete';
    // The question doesn't say which entry it means, so name the entry for screen readers.
    const subject = [TranslateHolder.instant(`sessionType.${discipline}`), dateTextOf(entry, this.prefDateFormat())];
    const hidden = `<span class="visually-hidden">${escapeHtml(subject.join(', '))}</span>`;
    const inputs = { message: `${TranslateHolder.instant(`lib.thresholdHistory.${question}`)} ${hidden}` };
    if (!(await this.dialogs.ask(ConfirmationModalComponent, { inputs }, ({ confirmation }) => confirmation))) return;

    const isGone = () =>
      service
        .getAssessments(discipline, this.memberId()!)
        .pipe(map((entries) => !entries.some((other) => isSameEntry(other, entry)) || undefined));
    const remove = () => {
      const request = isWaiting(entry)
        ? service.deleteFtpAssessment(discipline, entry)
        : service.deleteAssessment(discipline, entry);
      const content = ['deleteAssessment', identityOf(entry)];
      return this.deleting.once.send<unknown>(content, request, isGone);
    };
    this.deleting.run(remove, {
      subject: entry.id ?? entry.sessionActualAssessmentId,
      done: () => this.afterChange(),
      failed: (_text, cause) => this.onError.emit(cause),
    });
  }

  protected replace(entry: Assessment): void {
    this.replaced.next((this.answer() ?? []).map((each) => (sameId(each.id, entry.id) ? entry : each)));
  }

  private afterChange(): void {
    this.postUpdate.emit();
    this.hasChanged = true;
    readAgain(this.list);
  }

  private getAssessments(discipline: AssessedDiscipline): Observable<Assessment[]> {
    return this.thresholdHistoryService.getAssessments(discipline, this.memberId()!).pipe(
      map(newestFirst),
      tap(({ length }) => this.currentPage.update((page) => Math.min(page, Math.ceil(length / ITEMS_PER_PAGE) || 1))),
    );
  }
}
