import { inject, Service } from '@angular/core';
import { firstValueFrom, isObservable, map, type Observable, race, timer } from 'rxjs';
import { environment } from '#environment';
import { LONGEST_RELOAD_MS } from '#core/constants/app-constants';
import { MessagesService } from '#core/dialogs/messages.service';
import { cameFromBackEnd, serverMessageOf } from '#core/http/failures';
import { Freshness } from '#core/http/freshness';
import { countWrite } from '#core/http/running-writes';
import { TranslationService } from '#core/language/translation.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { escapeHtml } from '#core/text';
import { ToastService } from '#core/toast/toast.service';
import type { SessionPatch } from '../schedule-request.records';
import type { Id, ScheduledSession } from '../schedule.records';

/** The message keys for an action: the title and text of its progress dialog, and the message after a success. */
export interface ActionTexts {
  title: string;
  wait: string;
  done: string;
  /** Shown below `done` in the result dialog. */
  note?: string;
}

export interface ActionOptions {
  /**
   * Reloads the page's data, after a failure too. `mayHaveChanged` is false if the action has certainly changed
   * nothing. The progress dialog waits for the returned stream or promise. If the page no longer exists, for example
   * because the phone was rotated, this must call `Freshness.tellChange` instead, so that the new page reloads its
   * data.
   */
  reload?: (mayHaveChanged: boolean) => unknown;
  /** How to report a success, by default in a dialog. If the steps had different results, a dialog is always used. */
  report?: 'dialog' | 'toast' | 'none';
  /**
   * Message keys that replace the defaults: `doneText` after a success, and `errorText` after a failure for which the
   * back end has sent no message.
   */
  doneText?: string;
  errorText?: string;
  errorButton?: 'tryAgain' | 'dismiss';
  /** Whether to send session ids in the form in which they were received. By default, they are converted to numbers. */
  idsAsGiven?: boolean;
}

/** A dialog that saves a session itself calls this to update the page. Resolves once the page shows the change. */
export type ShowSaved = (sessionId: Id, saved?: SessionPatch) => Promise<void>;

export interface ActionOutcome {
  /** Whether every step has succeeded. */
  ok: boolean;
  /** The sessions whose steps have failed. */
  failed: ScheduledSession[];
  /** Whether an answer was lost, so that one of the failed steps may have been carried out anyway. */
  isInDoubt?: true;
}

/** One request of an action. */
export interface Step {
  request: Observable<unknown>;
  session?: ScheduledSession;
  /**
   * The message key for this step's success, if it differs from the action's `done`. For example, deleting a session
   * that has data files only unlinks the files.
   */
  done?: string;
}

interface Result extends Step {
  failure?: { cause: unknown };
}

/** Sends a step's request. Returns undefined if the request ends without a value: the member has then cancelled it. */
const settle = (step: Step): Promise<Result | undefined> =>
  firstValueFrom(countWrite(step.request).pipe(map(() => step)), { defaultValue: undefined }).catch(
    (cause: unknown) => ({ ...step, failure: { cause } }),
  );

/** Runs an action: shows its progress, sends its requests in parallel, reloads the data and reports what was done. */
@Service()
export class ActionRunner {
  private readonly messages = inject(MessagesService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslationService);
  private readonly session = inject(LocalstorageService);
  private readonly freshness = inject(Freshness);

  /** Never rejects: the outcome says which steps have failed. The progress dialog is closed in any case. */
  async run(texts: ActionTexts, steps: Step[], options: ActionOptions = {}): Promise<ActionOutcome> {
    const progress = this.messages.modalMessage({
      modalTitle: this.text(texts.title),
      message: this.text(texts.wait),
      modalType: 'loading',
    });
    let isDismissed = false;
    progress.modalRef.hidden.subscribe(() => (isDismissed = true));
    const results = (await Promise.all(steps.map(settle))).filter((result) => !!result);
    const hasAskerLeft = this.session.hasAskerLeft();
    const done = results.filter(({ failure }) => !failure);
    const failed = results.filter(({ failure }) => failure);
    const isInDoubt = failed.some(({ failure }) => !cameFromBackEnd(failure?.cause)) || undefined;
    const outcome: ActionOutcome = {
      ok: done.length === steps.length,
      failed: failed.flatMap(({ session }) => session ?? []),
      isInDoubt,
    };
    // Reload after a failure too: the change may have been stored, or refused because the data has changed elsewhere.
    if (isInDoubt && !options.reload) this.freshness.tellChange();
    const isFresh = !results.length || (await this.readAgain(options.reload, !!isInDoubt || done.length > 0));
    // A member who has closed the progress dialog is doing something else, so a success is reported in a toast.
    const report = isDismissed ? 'toast' : options.report;
    progress.modalRef.hide();
    // Report nothing if the member who started the action is no longer signed in.
    if (hasAskerLeft) return outcome;

    const doneTextOf = (step: Step) => this.text(step.done ?? options.doneText ?? texts.done);
    const account = results.map((result) => {
      const text = result.failure ? this.reasonFor(result.failure.cause, options) : doneTextOf(result);
      return results.length > 1 && result.session ? `${result.session.sessionZoneLabel}: ${text}` : text;
    });
    const titles = [...new Set(done.map(doneTextOf))];

    if (failed.length) this.showError(account, options.errorButton);
    else if (!isFresh)
      this.showError(['menuAction.notReloaded', 'error.somethingWrongTryAgain'].map(this.text), 'dismiss');
    else if (titles.length > 1) this.showSuccess(this.text('menuAction.scheduleUpdated'), account);
    else if (titles[0]) this.report(titles[0], texts, report);

    return outcome;
  }

  /** Asks a question that the member can confirm or cancel. All strings are plain text, not markup. */
  ask(question: string, title = '', yes?: string): Promise<boolean> {
    return this.messages.ask(escapeHtml(question), title, yes).answer;
  }

  /** Shows the reason for a failure in a dialog. For requests not sent by `run`, which reports its own failures. */
  showFailure(cause: unknown): void {
    this.showError([this.reasonFor(cause, {})]);
  }

  /**
   * Calls `reload` and returns whether it has worked. If it takes longer than `LONGEST_RELOAD_MS`, returns true at that
   * point, and reports a later failure in a toast.
   */
  private readAgain(reload: ActionOptions['reload'], mayHaveChanged: boolean): Promise<boolean> {
    let isLate = false;
    const reading = reloaded(reload, mayHaveChanged).then((isRead) => {
      if (isLate && !isRead) this.toasts.show(this.text('menuAction.notReloaded'), 'error');
      return isRead;
    });
    return firstValueFrom(race(reading, timer(LONGEST_RELOAD_MS).pipe(map(() => (isLate = true)))));
  }

  private readonly text = (key: string) => this.translate.instant(key);

  private reasonFor(cause: unknown, { errorText = 'menuAction.defaultError' }: ActionOptions): string {
    return serverMessageOf(cause) ?? this.translate.instant(errorText, { email: environment.SUPPORT_EMAIL });
  }

  private report(title: string, { note }: ActionTexts, report: ActionOptions['report'] = 'dialog'): void {
    if (report === 'dialog') this.showSuccess(title, note ? [this.text(note)] : []);
    if (report === 'toast') this.toasts.show(title);
  }

  private showSuccess(title: string, lines: string[]): void {
    this.messages.modalMessage({
      modalTitle: title,
      message: asMarkup(lines),
      modalType: 'success',
      successBtnTxt: this.text('weeklyMenu.viewSessions'),
    });
  }

  private showError(lines: string[], button: ActionOptions['errorButton'] = 'tryAgain'): void {
    const label = button === 'dismiss' ? this.text('action.dismiss').toUpperCase() : this.text('error.tryAgain');
    this.messages.modalMessage({
      modalTitle: this.text('error.title'),
      message: asMarkup(lines),
      modalType: 'error',
      successBtnTxt: label,
    });
  }
}

const asMarkup = (lines: string[]) => lines.map(escapeHtml).join('<br>');

/** Calls `reload` and returns whether it has worked. Waits for its promise, or for the first value of its stream. */
export async function reloaded(reload: ActionOptions['reload'], mayHaveChanged = true): Promise<boolean> {
  try {
    const loading = reload?.(mayHaveChanged);
    await (isObservable(loading) ? firstValueFrom(loading, { defaultValue: undefined }) : loading);
    return true;
  } catch {
    return false;
  }
}
