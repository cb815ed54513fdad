import { HttpClient, HttpContext, HttpErrorResponse, type HttpResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import {
  catchError,
  map,
  type MonoTypeOperatorFunction,
  type Observable,
  type OperatorFunction,
  switchMap,
} from 'rxjs';
import { TranslateHolder } from '../language/translate-holder';
import { moduleData } from '../module-data';
import { LocalstorageService } from '../session/localstorage.service';
import type { RequestEnvelope, RequestHeader, ServiceEnvelope } from './envelope.records';
import { isAnswerLost, isRefusal, parseOrKeep } from './failures';
import { SIGNED_FOR, type Signer } from './signer';

export interface RequestOptions {
  /** The query parameters, encoded and in this order. Undefined values are omitted; null is sent as "null". */
  query?: Record<string, string | number | boolean | null | undefined>;
  signedFor?: Signer;
  /** Whether the request changes nothing, like a GET. It may then be aborted and repeated. */
  onlyReads?: boolean;
  /** Further flags for the HTTP interceptors. */
  context?: HttpContext;
}

/** The options for a POST request that only reads data. */
export const ONLY_READS: RequestOptions = { onlyReads: true };

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/**
 * The time limit for a read. A write has none: it may calculate a whole training plan, and a timeout would report it as
 * failed.
 */
const READ_LIMIT_MS = 60_000;
const DOWNLOAD_LIMIT_MS = 5 * 60_000;
/** A refusal is shorter than this, so a larger file needn't be checked for one. */
const LONGEST_REFUSAL_BYTES = 64_000;

/**
 * Emits `body.response` of an answer, or undefined if a "success" has none. An answer without an envelope is an error.
 */
export function payload<Payload>(): OperatorFunction<ServiceEnvelope<Payload>, Payload> {
  return map((answer: Partial<ServiceEnvelope<Payload>> | null) => {
    if (!answer?.body && answer?.header?.status !== 'success') throw new Error('The answer is no envelope');
    return answer.body?.response as Payload;
  });
}

/**
 * Emits the payload of an answer, or undefined if there is none. Mainly for writes, which have worked even if the
 * answer has no envelope.
 */
export function payloadIfAny<Payload>(): OperatorFunction<
  Partial<ServiceEnvelope<Payload>> | null,
  Payload | undefined
> {
  return map((answer) => answer?.body?.response);
}

/** Emits an empty list if the back end has sent null, or anything else that isn't a list. */
export function listOrEmpty<Item>(): OperatorFunction<Item[] | null | undefined, Item[]> {
  return map((list) => (Array.isArray(list) ? list : []));
}

/**
 * Sends requests to the back end. Paths are relative to its base URL. A refusal (see `isRefusal`) makes the stream
 * fail, like a failed request, so every answer that is emitted is a success. docs/requests.md says when to use which
 * method.
 */
@Service()
export class ApiService {
  private readonly http = inject(HttpClient);
  private readonly session = inject(LocalstorageService);
  private readonly base = inject(moduleData).baseApiUrl;

  /**
   * Sends a write whose answer isn't needed. The answer may even be empty; only a refusal or a web page is a failure.
   */
  send(method: Method, path: string, body: unknown = null, options?: RequestOptions): Observable<void> {
    return this.http
      .request(method, this.base + path, { ...httpOptions(method, body, options), responseType: 'text' })
      .pipe(
        map((text) => {
          // The answer came from a proxy or a sign-in page instead of the back end. No JSON begins with "<".
          if (/^\s*</.test(text)) throw new Error('The answer is a web page');
          unlessRefused(parseOrKeep(text));
        }),
        unlessInDoubt(method, options),
      );
  }

  /** Like `send`, with the body inside a request envelope. */
  sendEnvelope(path: string, body: unknown, options?: RequestOptions): Observable<void> {
    return this.send('POST', path, this.envelope(body, {}, options?.signedFor), options);
  }

  /** Sends a GET request, and emits the payload of the answer's envelope. */
  read<Payload>(path: string, options?: RequestOptions): Observable<Payload> {
    return this.request<ServiceEnvelope<Payload>>('GET', path, null, options).pipe(payload());
  }

  /** Sends a POST request with a bare JSON body or form data, and emits the payload of the answer's envelope. */
  post<Payload = unknown>(path: string, body: unknown, options?: RequestOptions): Observable<Payload> {
    return this.request<ServiceEnvelope<Payload>>('POST', path, body, options).pipe(payload());
  }

  /** Like `post`, with the body inside a request envelope. */
  postEnvelope<Payload = unknown>(path: string, body: unknown, options?: RequestOptions): Observable<Payload> {
    return this.post(path, this.envelope(body, {}, options?.signedFor), options);
  }

  /** Sends any request, and emits the whole JSON answer, which may have no envelope. Emits null for an empty answer. */
  request<Answer = unknown>(
    method: Method,
    path: string,
    body: unknown = null,
    options?: RequestOptions,
  ): Observable<Answer> {
    return this.http
      .request<Answer>(method, this.base + path, httpOptions(method, body, options))
      .pipe(map(unlessRefused), unlessInDoubt(method, options));
  }

  /**
   * Like `request`, but an empty answer is an error. For requests to which the back end never sends an empty answer.
   */
  confirmed<Answer = unknown>(
    method: Method,
    path: string,
    body: unknown = null,
    options?: RequestOptions,
  ): Observable<Answer> {
    return this.request<Answer>(method, path, body, options).pipe(
      map((answer) => {
        if (answer == null || answer === '') throw new Error('The answer is empty');
        return answer;
      }),
    );
  }

  /** Requests a file, and emits the whole HTTP response with its headers. */
  download(
    method: Method,
    path: string,
    body: unknown = null,
    options?: RequestOptions,
  ): Observable<HttpResponse<Blob>> {
    return this.http
      .request(method, this.base + path, {
        ...httpOptions(method, body, options),
        timeout: DOWNLOAD_LIMIT_MS,
        responseType: 'blob',
        observe: 'response',
      })
      .pipe(
        switchMap(async (response) => {
          const file = response.body;
          if (file && file.size <= LONGEST_REFUSAL_BYTES) unlessRefused(parseOrKeep(await file.text()));
          return response;
        }),
      );
  }

  envelope<Body>(body: Body, header: RequestHeader = {}, signedFor: Signer = 'member'): RequestEnvelope<Body> {
    const stored = {
      member: this.session.getAccessToken(),
      coach: this.session.getCoachAccessToken(),
      coachAlone: this.session.getCoachAccessToken(),
      nobody: undefined,
    };
    const accessToken = typeof signedFor === 'object' ? signedFor.token : stored[signedFor];
    return { header: { accessToken, ...header }, body };
  }
}

function unlessRefused<Answer>(answer: Answer): Answer {
  if (isRefusal(answer)) throw answer;
  return answer;
}

/**
 * If the answer to a write was lost, replaces the failure with one that says that the outcome is unknown. Requests
 * signed for nobody keep their failure: a visitor has no stored data to check.
 */
function unlessInDoubt<Answer>(
  method: Method,
  { signedFor, onlyReads = method === 'GET' }: RequestOptions = {},
): MonoTypeOperatorFunction<Answer> {
  return catchError((failure: unknown) => {
    if (onlyReads || signedFor === 'nobody' || !isAnswerLost(failure)) throw failure;
    throw new HttpErrorResponse({ status: 504, error: { msg: TranslateHolder.instant('saving.notKnown') } });
  });
}

function httpOptions(
  method: Method,
  body: unknown,
  { query = {}, signedFor, onlyReads = method === 'GET', context = new HttpContext() }: RequestOptions = {},
) {
  const given = Object.entries(query).filter(([, value]) => value !== undefined);
  return {
    body,
    timeout: onlyReads ? READ_LIMIT_MS : undefined,
    params: Object.fromEntries(given.map(([name, value]) => [name, String(value)])),
    context: context.set(SIGNED_FOR, signedFor),
  };
}
