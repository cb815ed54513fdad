import { computed, inject, linkedSignal, type Signal, untracked } from '@angular/core';
import { rxResource, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { forkJoin, map, type Observable, of, tap } from 'rxjs';
import { isTrue } from '#core/flag';
import { MessagesService } from '#core/dialogs/messages.service';
import { answerOf } from '#core/http/answer-of';
import { serverMessageOf } from '#core/http/failures';
import { Freshness } from '#core/http/freshness';
import { TranslateHolder } from '#core/language/translate-holder';
import { afterPaint } from '#core/platform/after-paint';
import { escapeHtml } from '#core/text';
import type { LinkedDataFile, ScheduledSession } from '#schedule/schedule.records';
import { disciplineOf } from '#schedule/session-rules';
import { DataFilesService } from '#schedule/data-files.service';
import type { LinkedSessionData } from './session-data.records';

/** One of a session's files, with its contents. */
export interface LoadedFile extends LinkedSessionData {
  file: LinkedDataFile;
}

const matchingFilesOf = (session: ScheduledSession): LinkedDataFile[] =>
  (session.linkedFiles ?? []).filter(
    (file) => isTrue(file.isLinkedSession) && disciplineOf(file) === disciplineOf(session),
  );

/** Reads the files of the shown session, and caches their contents until `day` changes. */
export class SessionFiles {
  private readonly service = inject(DataFilesService);
  private readonly messages = inject(MessagesService);

  /** Identifies the session and its files. Undefined for a session without files. */
  readonly key = computed(() => {
    const session = this.session();
    if (!session || !isTrue(session.isLinkedFile)) return undefined;
    return [session.sessionId, ...matchingFilesOf(session).map(({ internalId }) => internalId)].join();
  });

  /** The cached answers, by the kind of request and the session. Showing another day empties the cache. */
  private readonly kept = computed(() => (this.day(), new Map<string, { key: string; answer: unknown }>()));

  private readonly filesRead = rxResource({
    params: this.key,
    stream: () =>
      this.read('files', (files) => (files.length ? forkJoin(files.map((file) => this.load(file))) : of([]))).pipe(
        tap({
          error: (failure) => this.tell(serverMessageOf(failure) ?? TranslateHolder.instant('error.changeError')),
        }),
      ),
  });
  private readonly legacyRead = rxResource({
    params: computed(() => (this.session()?.activityStats ? undefined : this.key())),
    stream: () =>
      this.read('legacy', ([first], { sessionId }) =>
        first ? this.service.getSessionLegacyStats(sessionId, first.internalId, first.fileExtention) : of(undefined),
      ).pipe(tap({ error: (failure) => this.tellLegacyFailure(failure) })),
  });

  /** The session's files with their contents. Undefined until all of them have loaded. */
  readonly linkedData = answerOf(this.filesRead);
  readonly fallbackStats = answerOf(this.legacyRead);
  readonly hasFailed = computed(() => !!this.filesRead.error());
  private readonly hasRead = computed(() =>
    [this.filesRead, this.legacyRead].every((read) => !read.error() && !read.isLoading()),
  );
  readonly selectedDataFile = linkedSignal({ source: this.key, computation: () => 0 });
  private readonly isQuiet = linkedSignal({ source: this.key, computation: () => false });

  constructor(
    private readonly session: Signal<ScheduledSession | undefined>,
    private readonly day: Signal<unknown>,
  ) {
    inject(Freshness)
      .mayBeOld.pipe(takeUntilDestroyed())
      .subscribe(() => this.retry(true));
  }

  /** Reads again what couldn't be read. With `isQuiet`, another failure opens no message. */
  retry(isQuiet = false): void {
    const failed = [this.filesRead, this.legacyRead].filter((read) => read.error());
    if (failed.length) this.isQuiet.set(isQuiet);
    for (const read of failed) read.reload();
  }

  private read<Answer>(
    subject: string,
    request: (files: LinkedDataFile[], session: ScheduledSession) => Observable<Answer>,
  ): Observable<Answer> {
    const [session, key, kept] = untracked(() => [this.session()!, this.key()!, this.kept()] as const);
    const place = `${subject} ${session.sessionId}`;
    const former = kept.get(place);
    if (former?.key === key) return of(former.answer as Answer);
    kept.delete(place);
    return afterPaint(request(matchingFilesOf(session), session)).pipe(
      tap((answer) => kept.set(place, { key, answer })),
    );
  }

  private load(file: LinkedDataFile): Observable<LoadedFile> {
    return this.service.getSessionLinkedData(file.internalId).pipe(map((data) => ({ ...data, file })));
  }

  private tellLegacyFailure(failure: unknown): void {
    console.error('Failed to retrieve fallback stats', failure);
    this.tell(TranslateHolder.instant('error.statsFailError'));
  }

  private tell(message: string): void {
    if (this.isQuiet()) return;
    const button = TranslateHolder.instant('action.dismiss').toUpperCase();
    const { modalRef } = this.messages.modalMessage({
      modalTitle: TranslateHolder.instant('error.title'),
      message: escapeHtml(message),
      modalType: 'error',
      successBtnTxt: button,
    });
    modalRef.hideWhen(this.hasRead);
  }
}
