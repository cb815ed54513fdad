import { inject, Service } from '@angular/core';
import {
  catchError,
  defer,
  EMPTY,
  finalize,
  from,
  type Observable,
  of,
  ReplaySubject,
  switchMap,
  tap,
  throwError,
} from 'rxjs';
import { MessagesService } from '../dialogs/messages.service';
import { TranslateHolder } from '../language/translate-holder';
import { LocalstorageService } from '../session/localstorage.service';
import { cameFromBackEnd } from './failures';

/** Looks for the change in the stored data. If it is there, emits a substitute for the lost answer, else undefined. */
type Look<Answer> = () => Observable<Answer | undefined>;

/** Sends requests that must not happen twice, such as one that adds a record. */
@Service()
export class OnceOnly {
  private readonly memberId = inject(LocalstorageService).memberId;
  private readonly messages = inject(MessagesService);
  /**
   * The requests whose outcome is unknown, each with its first `look`: a later one wouldn't know what was stored before
   * the first try.
   */
  private readonly doubts = new Map<string, Look<unknown> | undefined>();
  private question?: Promise<boolean>;
  /** The running requests. An identical request, from any screen, gets the same answer. */
  private readonly running = new Map<string, Observable<unknown>>();

  /**
   * Sends the request. If its answer is lost, `look` finds out whether the change was stored anyway. The next try of
   * the same `content` begins with that `look`, since the change may have arrived in the meantime. Omit `look` if the
   * stored data can't show whether the request has arrived: the member is then told that the outcome is unknown, and
   * asked before the request is sent again. `wasTried` marks content that was sent before, perhaps before this page was
   * loaded.
   */
  send<Answer>(
    content: unknown,
    request: Observable<Answer>,
    look?: Look<Answer>,
    wasTried = false,
  ): Observable<Answer> {
    return defer(() => {
      const key = JSON.stringify([this.memberId(), content]);
      const running = this.running.get(key) as Observable<Answer> | undefined;
      if (running) return running;
      const answer = new ReplaySubject<Answer>();
      this.running.set(key, answer);
      if (wasTried && !this.doubts.has(key)) this.doubts.set(key, look);
      this.sendOnce(key, request, look)
        .pipe(finalize(() => this.running.delete(key)))
        .subscribe(answer);
      return answer;
    });
  }

  private sendOnce<Answer>(key: string, request: Observable<Answer>, look?: Look<Answer>): Observable<Answer> {
    return defer(() => {
      const isRepeated = this.doubts.has(key);
      const known = isRepeated ? (this.doubts.get(key) as Look<Answer> | undefined) : look;
      const settle = () => this.doubts.delete(key);
      const foundOr = (otherwise: Observable<Answer>) =>
        defer(known!).pipe(switchMap((answer) => (answer === undefined ? otherwise : of(answer).pipe(tap(settle)))));
      const send = request.pipe(
        tap(settle),
        catchError((cause: unknown) => {
          const failure = throwError(() => cause);
          if (cameFromBackEnd(cause)) {
            settle();
            return failure;
          }
          this.doubts.set(key, known);
          if (!known) return throwError(() => ({ msg: TranslateHolder.instant('saving.notKnown') }));
          return foundOr(failure).pipe(catchError(() => failure));
        }),
      );
      if (!isRepeated) return send;
      return known ? foundOr(send) : from(this.mayRepeat()).pipe(switchMap((yes) => (yes ? send : EMPTY)));
    });
  }

  /**
   * Asks whether to repeat a request whose outcome is unknown. If several requests are repeated at the same time, asks
   * only once.
   */
  private mayRepeat(): Promise<boolean> {
    const [question, yes] = ['saving.mayRepeat', 'saving.repeat'].map((key) => TranslateHolder.instant(key));
    this.question ??= this.messages.ask(question!, '', yes).answer.finally(() => (this.question = undefined));
    return this.question;
  }
}
