import { DestroyRef, effect, inject, Injector, Service, type Type, untracked } from '@angular/core';
import { type DialogHandle, DialogService, type Inputs } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { sameId } from '#core/ids';
import { isIOS } from '#core/platform/platform';
import type { Day } from '#core/time/days';
import { SessionDialogs } from '#session-actions/session-dialogs';
import { type ActionOptions, ActionRunner } from '#schedule/actions/action-runner';
import { type ActionTarget, type MoveOrCopy, ScheduleActions } from '#schedule/actions/schedule-actions';
import type { ScheduledSession, TrainingDay } from '#schedule/schedule.records';
import { WeeklyService } from '#schedule/weekly.service';
import { DayStore } from '../day-store';
import { ExportSheetComponent } from './export-sheet.component';
import type { MenuChoice } from './menu-rules';
import { PreferencesSheetComponent } from './preferences-sheet.component';
import { SessionDetails } from './session-details';
import { SessionMenuComponent } from './session-menu.component';
import { StressInfoComponent } from './stress-info.component';

/** Opens the sheets of the day's page and runs their actions. The page loads this code when it is first needed. */
@Service({ autoProvided: false })
export class DayActions {
  private readonly store = inject(DayStore);
  private readonly injector = inject(Injector);
  private readonly dialogs = inject(DialogService);
  private readonly messages = inject(MessagesService);
  private readonly ask = inject(SessionDialogs);
  private readonly schedule = inject(ScheduleActions);
  private readonly runner = inject(ActionRunner);
  private readonly weekly = inject(WeeklyService);
  private readonly details = inject(SessionDetails);

  private readonly sheets = new Set<Pick<DialogHandle, 'hide'>>();
  private readonly reload = () => this.store.reload();
  private readonly usual: ActionOptions = { reload: this.reload, errorButton: 'dismiss' };

  static createFor(screen: Injector): DayActions {
    const actions = Injector.create({ providers: [DayActions, SessionDetails], parent: screen }).get(DayActions);
    screen.get(DestroyRef).onDestroy(() => actions.closeSheets());
    return actions;
  }

  toggleTopMenu(): void {
    if (this.sheets.size) return;
    const menu = this.openSheet(SessionMenuComponent);
    // After a change, the menu closes so that the result is visible.
    menu.instance.action.subscribe(async (action) => (await this.sessionAction(action)) && menu.hide());
  }

  togglePreferences(): void {
    if (!this.sheets.size) this.openSheet(PreferencesSheetComponent);
  }

  explainStress(): void {
    const ulv = this.store.session()?.plannedULV?.ulv ?? 0;
    this.dialogs.open(StressInfoComponent, { inputs: { ulv }, panelClass: 'dialog-lg' });
  }

  /** Adds a session and selects it. */
  async add(day: TrainingDay): Promise<boolean> {
    const reload = async () => {
      await this.reload();
      const isNew = ({ sessionId }: ScheduledSession) => day.sessions.every((old) => !sameId(old.sessionId, sessionId));
      const added = this.store.day()?.sessions.find(isNew);
      if (added) this.store.select(added);
    };
    return this.ask.add(day, { ...this.usual, reload, doneText: 'menuAction.addedNewSession' }, this.store.resources());
  }

  async upload(session: ScheduledSession | null): Promise<boolean> {
    const file = await this.ask.chooseFile();
    return !!file && (await this.schedule.upload(session, file, this.usual)).ok;
  }

  reviewFiles(day: TrainingDay): Promise<boolean> {
    return this.ask.manageFiles(day, this.usual);
  }

  /** Returns whether the note was saved. */
  async updateNotes(session: ScheduledSession, notes: string): Promise<boolean> {
    const texts = { title: 'dayPage.updatingNotes', wait: 'dayPage.updatingNotesWait', done: 'menuAction.updated' };
    const request = this.weekly.updateNotes(notes, session.sessionId);
    return (await this.runner.run(texts, [{ request }], { report: 'none', errorButton: 'dismiss' })).ok;
  }

  /** Runs an action of the menu. If this returns true, the schedule has changed, and the menu must close to show it. */
  private async sessionAction(action: MenuChoice): Promise<boolean> {
    // The session as the menu shows it, including changes that are still being saved.
    const [day, session] = [this.store.day()!, this.details.latestOf(this.store.session()!)];
    switch (action) {
      case 'moveAllSessions':
        return this.moveOrCopy('move', day);
      case 'copyAllSessions':
        return this.moveOrCopy('copy', day);
      case 'move':
      case 'copy':
        return this.moveOrCopy(action, [session]);
      case 'addASession':
        return this.add(day);
      case 'restore':
        return this.restore(day);
      case 'replace':
        return this.ask.replace(session, { reload: this.reload, report: 'none' });
      case 'edit':
        this.closeSheets();
        return this.ask.openCoachAddSessionModal(day, this.usual, this.store.resources(), session);
      case 'uploadFile':
        return this.upload(session);
      case 'delete':
        return this.delete(session);
      case 'unlink':
        return (await this.schedule.unlink([session], { ...this.usual, report: 'none', errorButton: 'tryAgain' })).ok;
      case 'revert':
        return this.ask.revert(session, this.store.showSaved);
      case 'complete':
        return this.ask.completeByHand(session, this.store.showSaved);
      case 'reviewFiles':
        return this.reviewFiles(day);
      case 'performAssessment':
        this.closeSheets();
        await this.ask.performAssessment(session, this.store.showSaved);
        return false;
      case 'downloadSession':
        this.openSheet(ExportSheetComponent, { session });
        return false;
    }
  }

  private moveOrCopy(action: MoveOrCopy, target: ActionTarget): Promise<boolean> {
    const errorText = action === 'move' ? 'error.movingErrorMessage' : 'error.copingError';
    const optionsFor = (to: Day): ActionOptions => ({
      ...this.usual,
      report: 'toast',
      errorText,
      // Copying to another day doesn't change the shown day, which is therefore not reloaded.
      reload: action === 'move' || to === this.store.date() ? this.reload : () => this.store.tellChange(),
    });
    return this.ask.moveOrCopy(action, target, this.store.date()!, optionsFor, {
      backdrop: isIOS() ? 'static' : true,
    });
  }

  private async delete(session: ScheduledSession): Promise<boolean> {
    const doomed = await this.schedule.confirmDelete([session]);
    return !!doomed && (await this.schedule.delete(doomed, this.usual)).ok;
  }

  private async restore(day: TrainingDay): Promise<boolean> {
    if (!(await this.schedule.confirm('menuAction.areYouSureToRestore'))) return false;
    const texts = { doneText: 'weeklyMenu.restored', errorText: 'error.onAlertChangeError' };
    return (await this.schedule.restore(day, { ...this.usual, ...texts })).ok;
  }

  /** Opens a sheet, which stays open beneath the dialogs opened from it, and closes when another session is shown. */
  private openSheet<Sheet>(component: Type<Sheet>, inputs?: Inputs<Sheet>): DialogHandle<Sheet> {
    const { injector } = this;
    const sheet = this.dialogs.open(component, { kind: 'sheet', inputs, injector });
    const sessionId = this.store.sessionId();
    const watch = effect(() => this.store.sessionId() !== sessionId && untracked(() => sheet.hide()), { injector });
    this.sheets.add(sheet);
    sheet.hidden.subscribe(() => {
      watch.destroy();
      this.sheets.delete(sheet);
    });
    return sheet;
  }

  private closeSheets(): void {
    for (const sheet of this.sheets) sheet.hide();
  }
}
