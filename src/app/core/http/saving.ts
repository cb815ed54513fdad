import { computed, DestroyRef, inject, signal } from '@angular/core';
import type { FieldTree, FormFieldBinding } from '@angular/forms/signals';
import { defer, type Observable, timer, toArray } from 'rxjs';
import { SLOW_WRITE_MS } from '../constants/app-constants';
import { TranslateHolder } from '../language/translate-holder';
import { LocalstorageService, OvertakenError } from '../session/localstorage.service';
import { ToastService } from '../toast/toast.service';
import { serverMessageOf } from './failures';
import { Freshness } from './freshness';
import { OnceOnly } from './once-only';
import { countWrite } from './running-writes';

type Write<Answer> = Observable<Answer> | Promise<Answer>;

/**
 * What happens after a write. Once the screen is destroyed, neither `done` nor `failed` is called; only records that
 * are kept fresh are read again. Anything else that must always happen belongs in the write itself.
 */
export interface SaveOutcome<Answer> {
  done?: (answer: Answer) => void;
  /** Called if the write fails. For a screen that doesn't report the failure with `<lib-save-error>`. */
  failed?: (text: string, cause: unknown) => void;
  /** The message, or its key, for a failure without a message from the server. */
  fallback?: string;
  /**
   * Whether to omit the toasts about a slow request. For a request that changes nothing, such as a login or a download,
   * and for a screen that already says that saving may take a while.
   */
  isQuiet?: true;
  /** Identifies the record that is saved, on a screen that can save several at the same time. */
  subject?: unknown;
}

/**
 * Runs the writes of a screen, one at a time for each subject: `protected readonly saving = new Saving()`. Leaving the
 * screen never cancels a write. If the write is slow or fails, a toast then reports how it has ended. A failure stays
 * visible until the member closes it.
 */
export class Saving {
  private readonly screen = inject(DestroyRef);
  private readonly toasts = inject(ToastService);
  private readonly session = inject(LocalstorageService);
  private readonly freshness = inject(Freshness);
  private readonly subjects = signal<unknown[]>([]);
  private readonly slow = signal<unknown[]>([]);
  private readonly lastFailure = signal<{ text: string; cause: unknown } | undefined>(undefined);

  /** For a write that must not happen twice: `run(() => saving.once.send(content, request, look))`. */
  readonly once = inject(OnceOnly);
  readonly pending = computed(() => this.subjects().length > 0);
  /** Whether a save for `subject` is running. */
  readonly isWriting = (subject: unknown): boolean => this.subjects().includes(subject);
  /**
   * Whether a running write must keep its dialog open. A slow write no longer does, so that the member needn't wait.
   */
  readonly holds = computed(() => this.subjects().length > this.slow().length);
  /** Why the last write failed, as plain text for the member. The next write clears it. */
  readonly failure = computed(() => this.lastFailure()?.text);
  /** The error of the last failed write, for `errorCodeOf`. */
  readonly cause = computed(() => this.lastFailure()?.cause);

  /**
   * Starts a write. Does nothing while one for the same subject is running, as after a second press of the button. If
   * the stream ends without a value, or with `false`, neither `done` nor `failed` is called: the write has reported the
   * outcome itself.
   */
  run<Answer>(write: () => Write<Answer>, outcome: SaveOutcome<Answer> = {}): void {
    const { subject, isQuiet } = outcome;
    if (this.isWriting(subject)) return;
    this.subjects.update((subjects) => [...subjects, subject]);
    this.clear();
    const notice = this.session.following(timer(SLOW_WRITE_MS)).subscribe(() => {
      this.slow.update((slow) => [...slow, subject]);
      if (!isQuiet) this.toasts.show(TranslateHolder.instant('saving.stillRunning'), 'waiting');
    });
    /** Cleans up after the write, and returns whether it was slow. */
    const end = () => {
      const wasSlow = this.slow().includes(subject);
      notice.unsubscribe();
      if (wasSlow && this.toasts.shown()?.kind === 'waiting') this.toasts.hide();
      for (const list of [this.subjects, this.slow]) list.update((all) => all.filter((each) => each !== subject));
      return wasSlow;
    };
    countWrite(defer(write))
      .pipe(toArray())
      .subscribe({
        next: (answers) => {
          const wasSlow = end();
          const hasWorked = answers.length > 0 && answers.at(-1) !== false;
          if (hasWorked && !this.screen.destroyed) outcome.done?.(answers.at(-1)!);
          else if (hasWorked && wasSlow && !isQuiet) this.toasts.show(TranslateHolder.instant('saving.done'));
          // Report a change even if there is no result: of several requests in the write, some may have worked.
          this.freshness.tellChange();
        },
        error: (cause: unknown) => {
          end();
          // The failure doesn't concern anybody who has signed in since.
          if (!(cause instanceof OvertakenError && this.screen.destroyed)) this.fail(cause, outcome);
        },
      });
  }

  /** Saves the value of a valid form. An invalid form shows its errors, and its first invalid field gets the focus. */
  submit<Value, Answer>(
    form: FieldTree<Value>,
    write: (value: Value) => Write<Answer>,
    outcome?: SaveOutcome<Answer>,
  ): void {
    if (checkForm(form)) this.run(() => write(form().value() as Value), outcome);
  }

  /** Forgets the failure, as when an edit is cancelled. */
  clear(): void {
    this.lastFailure.set(undefined);
  }

  private fail<Answer>(cause: unknown, { failed, fallback, isQuiet }: SaveOutcome<Answer>): void {
    const text = serverMessageOf(cause) ?? TranslateHolder.instant(fallback ?? 'error.somethingWrongTryAgain');
    this.lastFailure.set({ text, cause });
    // The write may have been stored anyway, or refused because of a change made elsewhere.
    this.freshness.tellChange();
    if (!this.screen.destroyed) failed?.(text, cause);
    else if (isQuiet) this.toasts.show(text, 'error');
    // If the answer was lost, the change may have been saved.
    else if (text === TranslateHolder.instant('saving.notKnown')) this.toasts.show(text, 'unsaved');
    else this.toasts.show(`${TranslateHolder.instant('saving.notSaved')} ${text}`, 'unsaved');
  }
}

/**
 * Shows the errors of a form, focuses its first invalid field, and returns whether the form is valid. Call it directly
 * only where `Saving.submit` doesn't fit, for example in a wizard's step that saves nothing yet.
 */
export function checkForm<Value>(form: FieldTree<Value>): boolean {
  const state = form();
  state.markAsTouched();
  const [first] = wrongControlsOf(form as FieldTree<unknown>).sort((one, other) =>
    one.element.compareDocumentPosition(other.element) & Node.DOCUMENT_POSITION_FOLLOWING ? -1 : 1,
  );
  first?.focus();
  return !state.invalid();
}

/**
 * Returns the controls of all invalid fields. Searches from the top down, since one control may edit several values,
 * such as a number and its unit.
 */
function wrongControlsOf(field: FieldTree<unknown>): FormFieldBinding[] {
  const state = field();
  const [controls, value] = [state.formFieldBindings(), state.value()];
  if (!state.invalid()) return [];
  if (controls.length) return [...controls];
  const parts = field as unknown as Record<string, FieldTree<unknown> | undefined>;
  const names = typeof value === 'object' ? Object.keys(value ?? {}) : [];
  return names.flatMap((name) => (parts[name] ? wrongControlsOf(parts[name]) : []));
}
