import type { HttpEvent, HttpHandlerFn, HttpInterceptorFn, HttpRequest } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { asapScheduler, type Observable, observeOn, ReplaySubject, share } from 'rxjs';
import { LocalstorageService } from '../session/localstorage.service';

const KEPT_MS = 5000;

/** Sends a page's read requests before the page is built, so that network and processor work at the same time. */
@Service()
export class HeadStart {
  private readonly session = inject(LocalstorageService);
  private readonly answers = new Map<string, Observable<HttpEvent<unknown>>>();
  private isSending = false;

  /**
   * Sends the reads and keeps their answers for a few seconds. The first identical request gets the kept answer or
   * failure. Any request that isn't a GET discards the answers that are still unused.
   */
  send(reads: Observable<unknown>[]): void {
    this.isSending = true;
    for (const read of reads) read.subscribe({ error: () => undefined });
    this.isSending = false;
    setTimeout(() => this.answers.clear(), KEPT_MS);
  }

  pass(request: HttpRequest<unknown>, next: HttpHandlerFn): Observable<HttpEvent<unknown>> {
    if (request.method !== 'GET') this.answers.clear();
    if (!this.isSending && !this.answers.size) return next(request);
    const key = `${this.session.memberId()} ${request.urlWithParams}`;
    const answer = this.answers.get(key);
    this.answers.delete(key);
    // Answer asynchronously: no reader expects an answer while it is still subscribing.
    if (!this.isSending) return answer?.pipe(observeOn(asapScheduler)) ?? next(request);
    const sent = next(request).pipe(
      share({ connector: () => new ReplaySubject(), resetOnError: false, resetOnComplete: false }),
    );
    this.answers.set(key, sent);
    return sent;
  }
}

export const headStartInterceptor: HttpInterceptorFn = (request, next) => inject(HeadStart).pass(request, next);
