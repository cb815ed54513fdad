import { inject, Service } from '@angular/core';
import type { DialogOptions } from '../../core/dialogs/dialog.service';
import type { Day } from '../../core/time/days';
import type { ActionOptions } from '../../season-planner/actions/action-runner';
import type { NewSessionInput, ScheduleScope } from '../../season-planner/schedule-request.records';
import type { ScheduledSession, TrainingDay } from '../../season-planner/schedule.records';
import { DialogLoader } from './dialog-loader';
import type { SessionReplaceUpdate } from './replace/replace.component';
import type { RestoreAssessmentComponent } from './restore-assessment/restore-assessment.component';

type Closing = Pick<DialogOptions<unknown>, 'backdrop' | 'keyboard'>;

/** The dialogs of a day and its sessions, for every screen. A choice that was cancelled is undefined. */
@Service()
export class SessionDialogs {
  private readonly loader = inject(DialogLoader);

  // Choices, which the screen hands to `ScheduleActions`

  chooseDate(MoveOrCopy: 'move' | 'copy', dayOrSession: ScheduleScope, closing?: Closing): Promise<Day | undefined> {
    const code = import('./move-copy/move-copy.component').then((m) => m.MoveCopyComponent);
    return this.loader.ask(code, { ...closing, inputs: { MoveOrCopy, dayOrSession } }, (it) => it.setDate);
  }

  composeSession(): Promise<NewSessionInput | undefined> {
    const code = import('./add/add.component').then((m) => m.AddComponent);
    // A slip beside the dialog must not cost what was typed.
    return this.loader.ask(code, { backdrop: 'static' }, (it) => it.session);
  }

  chooseReplacement(currentSession: ScheduledSession): Promise<SessionReplaceUpdate | undefined> {
    const code = import('./replace/replace.component').then((m) => m.ReplaceComponent);
    return this.loader.ask(code, { inputs: { currentSession } }, (it) => it.sessionUpdated);
  }

  chooseFile(): Promise<File | undefined> {
    const code = import('./upload-data-file/upload-data-file.component').then((m) => m.UploadDataFileComponent);
    return this.loader.ask(code, {}, (it) => it.file);
  }

  // Dialogs that send their own requests

  /** It stays open while files are left; with `once`, only until the first is dealt with. */
  async manageFiles(day: TrainingDay, { once, ...actionOptions }: ActionOptions & { once?: true }): Promise<boolean> {
    const code = import('./manage-files/manage-files.component').then((m) => m.ManageFilesComponent);
    const dialog = await this.loader.open(code, { inputs: { day, actionOptions } });
    let hasChanged = false;
    dialog?.instance.updateWeek.subscribe(() => {
      hasChanged = true;
      if (once) dialog.hide();
    });
    if (dialog) await new Promise((resolve) => dialog.hidden.subscribe(resolve));
    return hasChanged;
  }

  async unlinkFiles(day: TrainingDay, actionOptions: ActionOptions): Promise<void> {
    const code = import('./unlink-file/unlink-file.component').then((m) => m.UnlinkFileComponent);
    await this.loader.ask(code, { inputs: { day, actionOptions } }, (it) => it.updateWeek);
  }

  /** True once the assessment has made way for the original session. */
  async revert(session: ScheduledSession): Promise<boolean> {
    const code = import('./restore-assessment/restore-assessment.component').then((m) => m.RestoreAssessmentComponent);
    const isBusy = (sheet: RestoreAssessmentComponent) => sheet.disableButton();
    const isReverted = await this.loader.ask(code, { inputs: { session }, kind: 'sheet', isBusy }, (sheet, dialog) => {
      // Its report of success follows its wish to be closed.
      sheet.closeComponent.subscribe(() => queueMicrotask(() => dialog.hide()));
      return sheet.successRequest;
    });
    return !!isReverted;
  }

  async performAssessment(session: ScheduledSession): Promise<void> {
    const code = import('./perform-assessment/perform-assessment-modal.component');
    const dialog = await this.loader.open(
      code.then((m) => m.PerformAssessmentModalComponent),
      { inputs: { session } },
    );
    dialog?.update({ performAssessmentModal: dialog });
  }
}
