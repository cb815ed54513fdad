import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { sameId } from '#core/ids';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { LocalstorageService } from '#core/session/localstorage.service';
import { today, writeDay } from '#core/time/days';
import { injectDatePattern } from '#core/time/member-date';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { HvDatePickerComponent } from '#library/date-picker/hv-date-picker.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import type { ActionOptions, ActionOutcome } from '#schedule/actions/action-runner';
import { type SessionActionType, sessionsFor } from '#schedule/actions/allowed-actions';
import { ScheduleActions } from '#schedule/actions/schedule-actions';
import type { Id, ScheduledSession, TrainingDay } from '#schedule/schedule.records';
import { calendarDayOf } from '#schedule/session-rules';
import { DayCopy } from '../../day-copy';
import { SessionDialogs } from '../../session-dialogs';
import { SessionTicksComponent } from '../../screens/session-ticks/session-ticks.component';
import { entriesFor, type MenuEntry } from './menu-entries';

export interface DailyMenuActionResponse {
  /** The action that has succeeded. Missing after adding a session, uploading a file or reviewing unlinked files. */
  sessionActionType?: SessionActionType;
  response: 'success';
}

/** The menu of a day in the week grid. */
@Component({
  selector: 'app-daily-menu-component',
  imports: [
    DialogHeadComponent,
    BusyButtonComponent,
    HvDatePickerComponent,
    IconComponent,
    LocalizedDatePipe,
    SessionTicksComponent,
    TranslatePipe,
  ],
  templateUrl: './daily-menu.component.html',
  styles: `
    .menu-item {
      width: calc(100% + 2 * var(--s2));
      min-height: 48px;
      margin-inline: calc(-1 * var(--s2));
      padding-inline: var(--s2);
    }
    /* It keeps the room of its button, so that the rows stay under the finger. */
    footer {
      min-height: var(--control);
    }
    .menu-item[aria-expanded='true'] {
      margin-bottom: var(--s2);
    }
    .menu-item[aria-expanded='true'] > .disc {
      background: var(--ink);
      color: var(--on-ink);
    }
  `,
})
export class DailyMenuComponent {
  readonly day = input.required<TrainingDay>();
  /** The id of the phase to which the day's week belongs. */
  readonly phaseId = input<Id>();
  /** Reloads the weeks, after a failure too. The progress dialog stays open meanwhile. */
  readonly reload = input<ActionOptions['reload']>();
  readonly displayModal = input<DisplayModal>();
  /**
   * Emits after a successful action. This is a subject, not an output, since it must still emit after the menu has
   * closed: replacing a session, for example, closes the menu first.
   */
  readonly actionResponse = new Subject<DailyMenuActionResponse>();

  private readonly actions = inject(ScheduleActions);
  private readonly dialogs = inject(SessionDialogs);
  private readonly member = inject(LocalstorageService);
  private readonly isCoachAccess = this.member.actsAsAthlete();
  private readonly copy = new DayCopy(this.day);
  private readonly options = computed(() => ({ reload: this.reload(), idsAsGiven: true }));
  private readonly wholeDay = computed(() => ({ ...this.copy.value(), phaseId: this.phaseId() }));

  protected readonly sessionActionType = signal<SessionActionType | undefined>(undefined);
  protected readonly selectedSessions = signal<ScheduledSession[]>([]);
  protected readonly selectedDate = signal(today());
  protected readonly isBusy = signal(false);
  protected readonly dateFormat = injectDatePattern('long');

  protected readonly entries = computed(() => {
    const open = this.sessionActionType();
    return entriesFor(this.copy.value(), this.isCoachAccess).filter(({ action }) => !open || action === open);
  });
  protected readonly sessions = computed(() => {
    const open = this.sessionActionType();
    return open ? sessionsFor(open, this.copy.value(), this.isCoachAccess) : [];
  });
  protected readonly isFormValid = computed(
    () => this.sessionActionType() === 'restore' || this.selectedSessions().length > 0,
  );

  protected choose({ action }: MenuEntry): void {
    if (action === 'add') void this.add();
    else if (action === 'upload') void this.uploadFileWithoutSession();
    else if (action === 'manage_files') void this.manageFiles();
    else this.showSessions(action);
  }

  protected async confirm(action: SessionActionType): Promise<void> {
    this.isBusy.set(true);
    await this.confirmSessionAction(action);
    this.isBusy.set(false);
  }

  private async confirmSessionAction(action: SessionActionType): Promise<void> {
    const date = writeDay(calendarDayOf(this.day()), 'M/D/YYYY');
    const sessions = this.selectedSessions().map((session) => ({ ...session, date }));
    if (action === 'coach_replace') return this.replace(sessions[0]!);
    const outcome = await this.run(action, sessions);
    if (!outcome) return;
    if (outcome.ok) return this.report(action);
    this.selectedSessions.set(outcome.failed);
    if (!outcome.isInDoubt && outcome.failed.length === sessions.length) return;
    await this.copy.refresh();
    const isListed = ({ sessionId }: ScheduledSession) => this.sessions().some((it) => sameId(it.sessionId, sessionId));
    this.selectedSessions.update((ticked) => ticked.filter(isListed));
  }

  protected closeModal(): void {
    this.displayModal()?.hide();
  }

  /** Opens or closes the list for an action. Resets the ticks, since another action may list other sessions. */
  private showSessions(action: SessionActionType): void {
    this.sessionActionType.update((open) => (open === action ? undefined : action));
    this.selectedSessions.set(this.copy.value().sessions.length === 1 ? this.sessions() : []);
  }

  /** Runs an action. Returns undefined if the member cancels. */
  private async run(action: SessionActionType, sessions: ScheduledSession[]): Promise<ActionOutcome | undefined> {
    switch (action) {
      case 'move':
      case 'copy':
        return this.actions.moveOrCopy(action, sessions, this.selectedDate(), this.options());
      case 'unlink':
        return this.actions.unlink(sessions, this.options());
      case 'restore':
        return this.actions.restore(this.wholeDay(), this.options());
      case 'delete': {
        const doomed = await this.actions.confirmDelete(sessions, 'menuAction.areYouSureMsg');
        return doomed && this.actions.delete(doomed, this.options());
      }
      case 'manage_files':
      case 'coach_replace':
        return undefined;
    }
  }

  private async replace(session: ScheduledSession): Promise<void> {
    this.closeModal();
    if (await this.dialogs.replace(session, this.options())) this.report('coach_replace');
  }

  private async add(): Promise<void> {
    if (await this.dialogs.add(this.wholeDay(), { ...this.options(), report: 'dialog' })) this.report();
  }

  private async uploadFileWithoutSession(): Promise<void> {
    const file = await this.dialogs.chooseFile();
    if (file && (await this.actions.uploadWithoutSession(file, this.options())).ok) this.report();
  }

  private async manageFiles(): Promise<void> {
    this.closeModal();
    if (await this.dialogs.manageFiles(this.copy.value(), { ...this.options(), once: true })) this.report();
  }

  private report(sessionActionType?: SessionActionType): void {
    this.closeModal();
    this.actionResponse.next({ sessionActionType, response: 'success' });
  }
}
