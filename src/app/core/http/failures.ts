import { HttpErrorResponse } from '@angular/common/http';

export const ErrorCode = { SESSION_EXPIRED: '18002', LOGIN_MISMATCH: '18003', NOT_VERIFIED: '18005' } as const;

function at(value: unknown, ...path: string[]): unknown {
  return path.reduce((inner, name) => (inner as Record<string, unknown> | null | undefined)?.[name], value);
}

/** A failure is a failed request with the answer in it, or the refusing answer itself. */
function answerOf(failure: unknown): unknown {
  if (!(failure instanceof HttpErrorResponse)) return failure;
  // Without a status nothing came, and `error` is the browser's own, which has a `code` too.
  return failure.status ? failure.error : undefined;
}

/** The one test of "did it say no?" for an answer that came with a good HTTP status, in an envelope or bare. */
export function isRefusal(answer: unknown): boolean {
  const status = at(answer, 'header', 'status');
  // A bare record may have a `code` of its own, such as a country's: only a number is a verdict.
  const code = Number(at(answer, 'code') || 200);
  return (status != null && status !== 'success') || (!Number.isNaN(code) && code !== 200);
}

/**
 * Whether the back end itself said no, as opposed to a lost connection, a time limit, an empty answer or a proxy's page.
 * After one of those nobody knows whether a change was stored.
 */
export function cameFromBackEnd(failure: unknown): boolean {
  const answer = answerOf(failure);
  // Whoever stands before the back end had no answer from it.
  if (statusesOf(failure).some((status) => /^50[234]$/.test(status))) return false;
  // Onboarding pages get those others in an envelope too, whose status is the HTTP status or empty.
  const isMadeUp = /^\d*$/.test(String(at(answer, 'header', 'status')));
  return !!errorCodeOf(failure) || (isRefusal(answer) && !isMadeUp);
}

/** Nothing came, or only a proxy's word that nothing has: a change may have been stored all the same. */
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

/** The server's message as plain text, in whichever shape it came; nothing when there is none. */
export function serverMessageOf(failure: unknown): string | undefined {
  const answer = answerOf(failure);
  const messages = [at(answer, 'body', 'response')].flat().map((entry) => at(entry, 'msg'));
  const texts = (values: unknown[]) => values.filter((value) => typeof value === 'string' && value !== '').join('\n');
  return texts(messages) || texts([at(answer, 'body', 'errorMessage') ?? at(answer, 'msg')]) || undefined;
}

/** For a screen that always names a failed save in its own words: after a lost answer these would claim too much. */
export const failureText = (failure: unknown, own: string): string =>
  (isAnswerLost(failure) && serverMessageOf(failure)) || own;

/** An answer that was read as text: its JSON value where it has one. */
export function parseOrKeep(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
