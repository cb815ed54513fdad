import { HttpErrorResponse } from '@angular/common/http';
import type { ErrorHandler } from '@angular/core';
import { ErrorCode, errorCodeOf } from './http/failures';
import { browserWindow } from './platform/browser-window';

function consoleText(failure: unknown): unknown {
  if (failure instanceof HttpErrorResponse) return failure.message;
  if (!(failure instanceof Error) || !failure.stack) return failure;
  const frames = failure.stack.split('\n').filter((line) => !line.includes(failure.message));
  return [String(failure), ...frames.map((line) => `    at ${line.trim().replace(/^at /, '')}`)].join('\n');
}

/** Logs the errors that nothing else has handled. Never throws an error itself. */
export class GlobalErrorHandler implements ErrorHandler {
  handleError(failure: unknown): void {
    try {
      console.error(consoleText(failure));
      // `authInterceptor` has already handled failed requests, and knows whose token has expired.
      const unseen = !(failure instanceof HttpErrorResponse);
      if (unseen && errorCodeOf(failure) === ErrorCode.SESSION_EXPIRED) browserWindow.load('/login');
    } catch (fault) {
      console.log(fault);
    }
  }
}
