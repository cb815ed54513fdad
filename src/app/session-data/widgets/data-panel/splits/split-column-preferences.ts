import { computed, inject, linkedSignal, type Signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { tap } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { answerOf, readAgain } from '#core/http/answer-of';
import { serverMessageOf } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import type { SplitColumn } from '#core/profile/account.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { builtInColumns } from '../../../split-catalogue';
import { arranged, selectionsOf } from './column-rules';

const isFilled = (answer: unknown): answer is SplitColumn[] => Array.isArray(answer) && answer.length > 0;

/** The member's columns for the splits of one discipline: read, edited and saved. */
export class SplitColumnPreferences {
  private readonly account = inject(UserProfileService);
  private readonly messages = inject(MessagesService);
  private readonly saving = new Saving();

  private readonly read = rxResource({
    params: () => this.sessionType(),
    stream: ({ params }) => this.account.getSplitPreference(params).pipe(tap({ error: console.error })),
  });
  private readonly answer = answerOf(this.read);
  private readonly saved = computed(() => {
    const answer = this.answer();
    if (isFilled(answer)) return arranged(answer);
    return this.read.status() === 'loading' ? undefined : arranged(builtInColumns(this.sessionType()));
  });
  private readonly draft = linkedSignal<string, SplitColumn[] | undefined>({
    source: computed(() => this.sessionType()),
    computation: () => undefined,
  });

  /** Nothing until the first load has ended. */
  readonly fields = computed(() => this.draft() ?? this.saved());
  readonly isEditing = computed(() => !!this.draft());
  readonly isSaving = this.saving.pending;
  /** After a failed load the built-in columns stand in, and saving those would overwrite the member's own. */
  readonly canEdit = computed(() => {
    const columns = this.saved() ?? [];
    return !this.read.error() && columns.length > 0 && columns.every(({ selectionOrder }) => selectionOrder > 0);
  });

  constructor(private readonly sessionType: Signal<string>) {}

  retryIfFailed(): void {
    if (this.read.error()) readAgain(this.read);
  }

  startEditing(): void {
    if (this.canEdit()) this.draft.set(this.saved());
  }

  edit(change: (columns: SplitColumn[]) => SplitColumn[]): void {
    if (!this.isSaving()) this.draft.update((columns) => columns && change(columns));
  }

  finishEditing(): void {
    const columns = this.draft();
    if (!columns) return;
    this.saving.run(() => this.account.setSplitPreference(this.sessionType(), selectionsOf(columns)), {
      done: (answer) => {
        this.read.set(isFilled(answer) ? answer : columns.map((column, index) => ({ ...column, displayOrder: index })));
        this.draft.set(undefined);
      },
      failed: (_text, cause) => this.messages.defaultErrorModalMessage(serverMessageOf(cause)),
    });
  }

  cancelEditing(): void {
    this.draft.set(undefined);
    readAgain(this.read);
  }
}
