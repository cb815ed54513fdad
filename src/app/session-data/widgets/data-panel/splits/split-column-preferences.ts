import { computed, inject, linkedSignal, type Signal } from '@angular/core';
import { map } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { EditedRecord } from '#core/http/edited-record';
import { serverMessageOf } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import type { SplitColumn } from '#core/profile/account.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { builtInColumns } from '../../../split-catalogue';
import { arranged, selectionsOf, withColumnEdits } from './column-rules';

const isFilled = (answer: unknown): answer is SplitColumn[] => Array.isArray(answer) && answer.length > 0;

/** Reads, edits and saves the member's columns for the splits of one discipline. */
export class SplitColumnPreferences {
  private readonly account = inject(UserProfileService);
  private readonly messages = inject(MessagesService);
  private readonly saving = new Saving();

  private readonly columns = new EditedRecord({
    of: () => this.sessionType(),
    read: () =>
      this.account
        .getSplitPreference(this.sessionType())
        .pipe(map((answer) => arranged(isFilled(answer) ? answer : builtInColumns(this.sessionType())))),
    save: (columns) => this.account.setSplitPreference(this.sessionType(), selectionsOf(columns)),
    merge: withColumnEdits,
    failed: console.error,
  });

  /**
   * The columns, including unsaved edits. Undefined until the first load has ended. If that has failed, these are the
   * built-in columns.
   */
  readonly fields = computed(
    () => this.columns.draft() ?? (this.columns.hasFailed() ? arranged(builtInColumns(this.sessionType())) : undefined),
  );
  readonly isEditing = linkedSignal({ source: () => this.sessionType(), computation: () => false });
  readonly isSaving = this.saving.pending;
  readonly canEdit = computed(() => {
    const columns = this.columns.stored() ?? [];
    return columns.length > 0 && columns.every(({ selectionOrder }) => selectionOrder > 0);
  });

  constructor(private readonly sessionType: Signal<string>) {}

  retryIfFailed(): void {
    if (this.columns.hasFailed()) this.columns.reload();
  }

  startEditing(): void {
    this.isEditing.set(this.canEdit());
  }

  edit(change: (columns: SplitColumn[]) => SplitColumn[]): void {
    if (!this.isSaving()) this.columns.draft.update((columns) => columns && change(columns));
  }

  finishEditing(): void {
    if (!this.isEditing()) return;
    this.saving.run(() => this.columns.save(), {
      done: () => this.isEditing.set(false),
      failed: (_text, cause) => this.messages.defaultErrorModalMessage(serverMessageOf(cause)),
    });
  }

  cancelEditing(): void {
    this.columns.cancel();
    this.isEditing.set(false);
  }
}
