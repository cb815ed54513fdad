import { inject, Service } from '@angular/core';
import { firstValueFrom, isObservable, map, type Observable, race, timer } from 'rxjs';
import { environment } from '#environment';
import { LONGEST_RELOAD_MS } from '#core/constants/app-constants';
import { MessagesService } from '#core/dialogs/messages.service';
import { cameFromBackEnd, serverMessageOf } from '#core/http/failures';
import { Freshness } from '#core/http/freshness';
import { TranslationService } from '#core/language/translation.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { escapeHtml } from '#core/text';
import { ToastService } from '#core/toast/toast.service';
import type { SessionPatch } from '../schedule-request.records';
import type { Id, ScheduledSession } from '../schedule.records';

/** The message keys of an action. */
export interface ActionTexts {
  title: string;
  wait: string;
  done: string;
  /** Stands below `done` in the result dialog. */
  note?: string;
}

export interface ActionOptions {
  /**
   * Reads again what is on show, after a refusal too; it is told whether anything was changed here, or may have been.
   * Where its page has gone, as when a phone was turned, it tells `Freshness`, so that the page in its place does so.
   * The progress dialog waits for the stream or promise that it returns.
   */
  reload?: (mayHaveChanged: boolean) => unknown;
  /** How a plain success is told; a dialog unless said otherwise. */
  report?: 'dialog' | 'toast' | 'none';
  /** Message keys in place of the usual ones. `errorText` is for a failure without a message from the server. */
  doneText?: string;
  errorText?: string;
  errorButton?: 'tryAgain' | 'dismiss';
  /** The day menu sends session ids in the form in which they came; every other screen sends numbers. */
  idsAsGiven?: boolean;
}

/** For a dialog that saves a session by itself: settles once the page under it shows what was saved. */
export type ShowSaved = (sessionId: Id, saved?: SessionPatch) => Promise<void>;

export interface ActionOutcome {
  /** Everything that was asked for has been done. */
  ok: boolean;
  /** The sessions for which it has not. */
  failed: ScheduledSession[];
  /** An answer was lost, so one of those may have been done all the same. */
  isInDoubt?: true;
}

/** One request of an action. */
export interface Step {
  request: Observable<unknown>;
  session?: ScheduledSession;
  /** For a step that does something else than its action's name says. */
  done?: string;
}

interface Result extends Step {
  failure?: { cause: unknown };
}

/** Nothing for a request that ends without a word: the member thought better of it. */
const settle = (step: Step): Promise<Result | undefined> =>
  firstValueFrom(step.request.pipe(map(() => step)), { defaultValue: undefined }).catch((cause: unknown) => ({
    ...step,
    failure: { cause },
  }));

/** The course of every action: progress, requests side by side, reload, and a true account of what was done. */
@Service()
export class ActionRunner {
  private readonly messages = inject(MessagesService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslationService);
  private readonly session = inject(LocalstorageService);
  private readonly freshness = inject(Freshness);

  /** Never rejects, and never leaves its progress dialog open. */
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
    // After a failure too: the change may have been stored all the same, or refused for what was changed elsewhere.
    if (isInDoubt && !options.reload) this.freshness.tellChange();
    const isFresh = !results.length || (await this.readAgain(options.reload, !!isInDoubt || done.length > 0));
    // Who has gone on meanwhile is told, but not held up again.
    const report = isDismissed ? 'toast' : options.report;
    progress.modalRef.hide();
    // It concerns nobody who is there by now.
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

  /** A question with "Cancel". All texts are plain. */
  ask(question: string, title = '', yes?: string): Promise<boolean> {
    return this.messages.ask(escapeHtml(question), title, yes).answer;
  }

  /** For a request that ran without a progress dialog. */
  showFailure(cause: unknown): void {
    this.showError([this.reasonFor(cause, {})]);
  }

  /** Whether that has worked. When it takes long it holds nobody up, and says by itself if it fails. */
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

/** Whether the reload has worked. */
export async function reloaded(reload: ActionOptions['reload'], mayHaveChanged = true): Promise<boolean> {
  try {
    const loading = reload?.(mayHaveChanged);
    await (isObservable(loading) ? firstValueFrom(loading, { defaultValue: undefined }) : loading);
    return true;
  } catch {
    return false;
  }
}
