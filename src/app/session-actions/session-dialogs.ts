import { inject, Service } from '@angular/core';
import { firstValueFrom, race, timer } from 'rxjs';
import { LONGEST_RELOAD_MS } from '#core/constants/app-constants';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import type { DialogOptions } from '#core/dialogs/dialog.service';
import { TranslateHolder } from '#core/language/translate-holder';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { Day } from '#core/time/days';
import { ToastService } from '#core/toast/toast.service';
import { type ActionOptions, reloaded, type ShowSaved } from '#schedule/actions/action-runner';
import {
  type ActionTarget,
  type DayTarget,
  type MoveOrCopy,
  ScheduleActions,
} from '#schedule/actions/schedule-actions';
import type { DisplayedMetric, MetricValues } from '#schedule/metrics.records';
import type { ScheduledSession, TrainingDay, WorkoutResource } from '#schedule/schedule.records';
import type { RestoreAssessmentComponent } from './screens/restore-assessment/restore-assessment.component';
import { weatherOf } from '#schedule/weather';

type Closing = Pick<DialogOptions<unknown>, 'backdrop' | 'keyboard'>;

const valuesOf = (metrics: DisplayedMetric[]): MetricValues =>
  Object.fromEntries(metrics.map(({ metricId, model }) => [metricId, model]));

/** Opens the dialogs of a day and its sessions, for every screen. */
@Service()
export class SessionDialogs {
  private readonly loader = inject(DialogLoader);
  private readonly actions = inject(ScheduleActions);
  private readonly member = inject(LocalstorageService);
  private readonly toasts = inject(ToastService);

  /**
   * Asks for a day, and moves or copies the target to that day. `optionsFor` returns the options of the action, which
   * may depend on the day. Returns whether the action has worked.
   */
  async moveOrCopy(
    action: MoveOrCopy,
    target: ActionTarget,
    fromDay: Day,
    optionsFor: (to: Day) => ActionOptions,
    closing: Closing = { backdrop: 'static', keyboard: false },
  ): Promise<boolean> {
    const dayOrSession = Array.isArray(target) ? 'session' : 'day';
    const code = import('./screens/move-copy/move-copy.component').then((m) => m.MoveCopyComponent);
    const inputs = { MoveOrCopy: action, dayOrSession, fromDay } as const;
    const to = await this.loader.ask(code, { ...closing, inputs }, (it) => it.setDate);
    return !!to && (await this.actions.moveOrCopy(action, target, to, optionsFor(to))).ok;
  }

  /** Asks for a data file, which the screen passes to `ScheduleActions`. Returns undefined if the member cancels. */
  chooseFile(): Promise<File | undefined> {
    const code = import('./screens/upload-data-file/upload-data-file.component').then((m) => m.UploadDataFileComponent);
    return this.loader.ask(code, {}, (it) => it.file);
  }

  // Forms. Each stays open until its entries are saved or the member cancels, and returns whether they were saved.

  /**
   * Opens the form for a new session or, for an acting coach, the coach's wizard. In the wizard's texts, the keys of
   * drills are replaced by their titles from `resources`.
   */
  add(day: DayTarget, options: ActionOptions, resources?: WorkoutResource[]): Promise<boolean> {
    if (this.member.actsAsAthlete()) return this.openCoachAddSessionModal(day, options, resources);
    return this.loader.askUntilSaved(
      import('./screens/add/add.component').then((m) => m.AddComponent),
      // An accidental click outside the dialog must not discard what was typed.
      { backdrop: 'static' },
      (it) => it.session,
      (input) => this.actions.add(day, input, options),
    );
  }

  replace(currentSession: ScheduledSession, options: ActionOptions): Promise<boolean> {
    return this.loader.askUntilSaved(
      import('./screens/replace/replace.component').then((m) => m.ReplaceComponent),
      { inputs: { currentSession } },
      (it) => it.sessionUpdated,
      (update) => this.actions.replace(currentSession, update, options),
    );
  }

  enterMetrics(
    metric: DisplayedMetric,
    metrics: DisplayedMetric[],
    date: string,
    options: ActionOptions,
  ): Promise<boolean> {
    return this.loader.askUntilSaved(
      import('./screens/add-entry-multiple/add-entry-multiple.component').then((m) => m.AddEntryMultipleComponent),
      { inputs: { metric, metrics }, panelClass: 'dialog-lg' },
      (it) => it.metricsToSave,
      (entries) => {
        return this.actions.saveMetricValues(valuesOf(entries), valuesOf(metrics), date, {
          errorButton: 'dismiss',
          ...options,
        });
      },
    );
  }

  // Dialogs that send their own requests. They close once the page under them shows what was saved.

  /**
   * Opens the coach's wizard, which edits the given session or, without one, adds a new one. Returns whether it has
   * saved. The wizard reports its result itself; the usual dialog for a success follows only if `report` is "dialog".
   */
  async openCoachAddSessionModal(
    { date, phaseId }: DayTarget,
    { reload, report }: Pick<ActionOptions, 'reload' | 'report'>,
    resources?: WorkoutResource[],
    session?: ScheduledSession,
  ): Promise<boolean> {
    const code = import('#coaching/widgets/coach-add-session/coach-add-session.component');
    const readAgain = async () => {
      if (!(await reloaded(reload))) this.toasts.show(TranslateHolder.instant('menuAction.notReloaded'), 'error');
    };
    const dialog = await this.loader.open(
      code.then((m) => m.CoachAddSessionComponent),
      {
        inputs: {
          phaseId,
          plannedDate: date,
          athleteId: this.member.getMemberId(),
          isEditMode: !!session,
          planSessionOnEditMode: session ?? null,
          resources,
          reload: report === 'dialog' ? undefined : () => firstValueFrom(race(readAgain(), timer(LONGEST_RELOAD_MS))),
        },
        panelClass: 'coach-add-session-component-modal-dialog',
        backdrop: 'static',
        isBusy: (it) => it.saving.holds(),
      },
    );
    if (!dialog) return false;

    let isSaved = false;
    dialog.instance.sessionCreated.subscribe(async () => {
      isSaved = true;
      if (report === 'dialog') await this.actions.reportAdded({ reload });
    });
    await firstValueFrom(dialog.hidden);
    return isSaved;
  }

  /** Opens the completion dialog. Returns whether the completion was changed. */
  async completeByHand(session: ScheduledSession, showSaved: ShowSaved): Promise<boolean> {
    const code = import('./screens/manual-completion/manual-completion-mobile-modal.component');
    const profile = this.member.athlete();
    const saved = await this.loader.ask(
      code.then((m) => m.ManualCompletionMobileModalComponent),
      {
        inputs: { session, profile, ...weatherOf(session, profile), showSaved },
        backdrop: 'static',
        isBusy: (it) => it.isHeld(),
      },
      (it) => it.sessionChange,
    );
    return !!saved;
  }

  /**
   * Opens the list of unlinked files. It closes once no file is left or, with `once`, after the first successful
   * action. Returns whether any action has succeeded.
   */
  async manageFiles(day: TrainingDay, { once, ...actionOptions }: ActionOptions & { once?: true }): Promise<boolean> {
    const code = import('./screens/manage-files/manage-files.component').then((m) => m.ManageFilesComponent);
    const dialog = await this.loader.open(code, { inputs: { day, actionOptions } });
    let hasChanged = false;
    dialog?.instance.updateWeek.subscribe(() => {
      hasChanged = true;
      if (once) dialog.hide();
    });
    if (dialog) await firstValueFrom(dialog.hidden);
    return hasChanged;
  }

  async unlinkFiles(day: TrainingDay, actionOptions: ActionOptions): Promise<void> {
    const code = import('./screens/unlink-file/unlink-file.component').then((m) => m.UnlinkFileComponent);
    await this.loader.ask(code, { inputs: { day, actionOptions } }, (it) => it.updateWeek);
  }

  /** Asks whether to revert an assessment to the original session. Returns whether this was done. */
  async revert(session: ScheduledSession, showSaved: ShowSaved): Promise<boolean> {
    const code = import('./screens/restore-assessment/restore-assessment.component').then(
      (m) => m.RestoreAssessmentComponent,
    );
    const isBusy = (sheet: RestoreAssessmentComponent) => sheet.saving.holds();
    const isReverted = await this.loader.ask(
      code,
      { inputs: { session, showSaved }, kind: 'sheet', isBusy },
      (sheet, dialog) => {
        // The sheet emits `successRequest` only after `closeComponent`, so don't close it before then.
        sheet.closeComponent.subscribe(() => queueMicrotask(() => dialog.hide()));
        return sheet.successRequest;
      },
    );
    return !!isReverted;
  }

  async performAssessment(session: ScheduledSession, showSaved: ShowSaved): Promise<void> {
    const code = import('./screens/perform-assessment/perform-assessment-modal.component');
    const dialog = await this.loader.open(
      code.then((m) => m.PerformAssessmentModalComponent),
      { inputs: { session, showSaved } },
    );
    dialog?.update({ performAssessmentModal: dialog });
  }
}
