import { HttpErrorResponse } from '@angular/common/http';

export const ErrorCode = { SESSION_EXPIRED: '18002', LOGIN_MISMATCH: '18003', NOT_VERIFIED: '18005' } as const;

function at(value: unknown, ...path: string[]): unknown {
  return path.reduce((inner, name) => (inner as Record<string, unknown> | null | undefined)?.[name], value);
}

/**
 * Returns the back end's answer from a failure. A failure is either an `HttpErrorResponse` with the answer in it, or
 * the refusal itself.
 */
function answerOf(failure: unknown): unknown {
  if (!(failure instanceof HttpErrorResponse)) return failure;
  // Status 0 means that there was no answer. `error` then comes from the browser, and may have a `code` of its own.
  return failure.status ? failure.error : undefined;
}

/** Whether an answer is a refusal, in an envelope or bare, even if its HTTP status was good. Always use this test. */
export function isRefusal(answer: unknown): boolean {
  const status = at(answer, 'header', 'status');
  // An answer without an envelope may be a record with a `code` of its own, such as "US". Only a number is a status.
  const code = Number(at(answer, 'code') || 200);
  return (status != null && status !== 'success') || (!Number.isNaN(code) && code !== 200);
}

/**
 * Whether the back end itself refused the request. After any other failure, such as a lost connection, a timeout, an
 * empty answer or a proxy's page, nobody knows whether a change was stored.
 */
export function cameFromBackEnd(failure: unknown): boolean {
  if (isAnswerLost(failure)) return false;
  const answer = answerOf(failure);
  // `onboardErrorInterceptor` wraps a failure without an envelope in one whose status is the HTTP status or empty.
  const isMadeUp = /^\d*$/.test(String(at(answer, 'header', 'status')));
  return !!errorCodeOf(failure) || (isRefusal(answer) && !isMadeUp);
}

/** Whether no answer came, or only a proxy's message that there was none. A change may have been stored anyway. */
export function isAnswerLost(failure: unknown): boolean {
  const isOwnWord = !!errorCodeOf(failure) || /\D/.test(String(at(answerOf(failure), 'header', 'status') ?? ''));
  return !isOwnWord && statusesOf(failure).some((status) => /^(0|50[234])$/.test(status));
}

function statusesOf(failure: unknown): string[] {
  const answer = answerOf(failure);
  return [at(failure, 'status'), at(answer, 'code'), at(answer, 'header', 'status')].map(String);
}

export function errorCodeOf(failure: unknown): string | undefined {
  const code = at(answerOf(failure), 'body', 'response', 'code');
  return code == null || code === '' ? undefined : String(code);
}

/** Returns the server's message as plain text, whatever form the answer has, or undefined if there is none. */
export function serverMessageOf(failure: unknown): string | undefined {
  const answer = answerOf(failure);
  const messages = [at(answer, 'body', 'response')].flat().map((entry) => at(entry, 'msg'));
  const texts = (values: unknown[]) => values.filter((value) => typeof value === 'string' && value !== '').join('\n');
  return texts(messages) || texts([at(answer, 'body', 'errorMessage') ?? at(answer, 'msg')]) || undefined;
}

/**
 * Returns `own`, the caller's message for a failed save. If the answer was lost, the save may have worked, so the
 * failure's message, if any, is returned instead.
 */
export const failureText = (failure: unknown, own: string): string =>
  (isAnswerLost(failure) && serverMessageOf(failure)) || own;

/** Parses a text as JSON, such as an answer or a stored value. Returns the text itself if it isn't JSON. */
export function parseOrKeep(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
