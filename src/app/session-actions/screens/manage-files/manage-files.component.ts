import { Component, computed, DestroyRef, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { type ActionOptions, type ActionOutcome, ActionRunner } from '#schedule/actions/action-runner';
import { ScheduleActions } from '#schedule/actions/schedule-actions';
import type { ScheduledSession, TrainingDay, UnlinkedFile } from '#schedule/schedule.records';
import { disciplineIconOf, disciplineOf } from '#schedule/session-rules';
import { DataFilesService } from '#schedule/data-files.service';
import { DayCopy } from '../../day-copy';
import { LinkSessionComponent } from '../link-session/link-session.component';
import { mergeableSessions } from './mergeable-sessions';

/** Lists a day's unlinked files. Each can be linked to or merged with a session, made into a new one, or deleted. */
@Component({
  selector: 'app-manage-files',
  imports: [BusyButtonComponent, DialogHeadComponent, IconComponent, TranslatePipe],
  templateUrl: './manage-files.component.html',
})
export class ManageFilesComponent {
  readonly day = input.required<TrainingDay>();
  readonly actionOptions = input<ActionOptions>();
  readonly displayModal = input<DisplayModal>();
  /** Emits after each successful action. */
  readonly updateWeek = output();

  private readonly actions = inject(ScheduleActions);
  private readonly runner = inject(ActionRunner);
  private readonly files = inject(DataFilesService);
  private readonly loader = inject(DialogLoader);
  private readonly lifetime = inject(DestroyRef);
  private readonly copy = new DayCopy(this.day);
  protected readonly isBusy = signal(false);

  protected readonly rows = computed(() =>
    this.copy.value().unlinkedFiles.map((file) => ({
      file,
      discipline: disciplineOf(file),
      icon: disciplineIconOf(file),
      isNamed: !['other', 'race'].includes(disciplineOf(file)),
      mergeable: mergeableSessions(file, this.copy.value()),
    })),
  );

  protected createSession(file: UnlinkedFile): void {
    void this.settle(file, () => this.actions.createSessionFromFile(file, this.actionOptions()));
  }

  protected link(file: UnlinkedFile): void {
    void this.settle(file, async () => {
      const candidates = await firstValueFrom(
        this.files.fetchAllIncompleteSessions(file.trainingsessionFileMetaId, file.sessionType, file.dateTime),
      ).catch((failure) => this.runner.showFailure(failure));
      const session = candidates && (await this.choose(candidates));
      return session ? this.actions.link(file, session.sessionId, this.actionOptions()) : undefined;
    });
  }

  protected merge(file: UnlinkedFile, candidates: ScheduledSession[]): void {
    void this.settle(file, async () => {
      const session = await this.choose(candidates);
      return session && this.actions.merge(file, session.sessionId, this.actionOptions());
    });
  }

  protected delete(file: UnlinkedFile): void {
    void this.settle(file, async () => {
      const isSure = await this.actions.confirm('manageFiles.areYouSure');
      return isSure ? this.actions.deleteUnlinkedFile(file, this.actionOptions()) : undefined;
    });
  }

  private async choose(files: ScheduledSession[]): Promise<ScheduledSession | undefined> {
    if (this.lifetime.destroyed) return undefined;
    return this.loader.ask(LinkSessionComponent, { inputs: { files }, panelClass: 'dialog-lg' }, (it) => it.session);
  }

  /**
   * Runs one action at a time. After a success, removes the file from the list and reads the day again, since there may
   * be another session with which the remaining files can be merged.
   */
  private async settle(file: UnlinkedFile, action: () => Promise<ActionOutcome | undefined>): Promise<void> {
    if (this.isBusy()) return;
    this.isBusy.set(true);
    const outcome = await action();
    this.isBusy.set(false);
    if (outcome?.isInDoubt) await this.copy.refresh();
    if (!outcome?.ok || this.lifetime.destroyed) return;

    const unlinkedFiles = this.copy
      .value()
      .unlinkedFiles.filter((other) => other.trainingsessionFileMetaId !== file.trainingsessionFileMetaId);
    this.copy.value.update((day) => ({ ...day, unlinkedFiles }));
    this.updateWeek.emit();
    if (!unlinkedFiles.length) this.displayModal()?.hide();
    else if (!this.lifetime.destroyed) await this.copy.refresh();
  }
}
