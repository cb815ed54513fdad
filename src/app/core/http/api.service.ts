import { HttpClient, HttpContext, type HttpResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { map, type Observable, type OperatorFunction } from 'rxjs';
import { moduleData } from '../module-data';
import { LocalstorageService } from '../session/localstorage.service';
import type { RequestEnvelope, RequestHeader, ServiceEnvelope } from './envelope.records';
import { isRefusal, parseOrKeep } from './failures';
import { SIGNED_FOR, type Signer } from './signer';

export interface RequestOptions {
  /** Encoded, and in this order. Undefined values are left out; null travels as the text "null". */
  query?: Record<string, string | number | boolean | null | undefined>;
  signedFor?: Signer;
  /** Further flags for the request chain. */
  context?: HttpContext;
}

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** Takes `body.response` out of an answer. */
export function payload<Payload>(): OperatorFunction<ServiceEnvelope<Payload>, Payload> {
  return map((answer) => answer.body.response);
}

/**
 * The way to the back end. Paths follow its base address. An answer that refuses (`header.status`
 * "error", or a `code` other than 200) fails the stream like a failed request: what arrives has worked.
 */
@Service()
export class ApiService {
  private readonly http = inject(HttpClient);
  private readonly session = inject(LocalstorageService);
  private readonly base = inject(moduleData).baseApiUrl;

  /** GET, delivering the payload of the answer's envelope. */
  read<Payload>(path: string, options?: RequestOptions): Observable<Payload> {
    return this.request<ServiceEnvelope<Payload>>('GET', path, null, options).pipe(payload());
  }

  /** POST of a bare JSON body or a form, delivering the payload. */
  post<Payload = unknown>(path: string, body: unknown, options?: RequestOptions): Observable<Payload> {
    return this.request<ServiceEnvelope<Payload>>('POST', path, body, options).pipe(payload());
  }

  /** POST of the body inside a request envelope, delivering the payload. */
  postEnvelope<Payload = unknown>(path: string, body: unknown, options?: RequestOptions): Observable<Payload> {
    return this.post(path, this.envelope(body, {}, options?.signedFor), options);
  }

  /** Any request, delivering the whole JSON answer. */
  request<Answer = unknown>(
    method: Method,
    path: string,
    body: unknown = null,
    options?: RequestOptions,
  ): Observable<Answer> {
    return this.http.request<Answer>(method, this.base + path, { body, ...httpOptions(options) }).pipe(
      map((answer) => {
        if (isRefusal(answer)) throw answer;
        return answer;
      }),
    );
  }

  /** For an answer that is a plain text, or whose content does not matter. */
  text(method: Method, path: string, body: unknown = null, options?: RequestOptions): Observable<string> {
    return this.http.request(method, this.base + path, { body, ...httpOptions(options), responseType: 'text' }).pipe(
      map((text) => {
        if (isRefusal(parseOrKeep(text))) throw parseOrKeep(text);
        return text;
      }),
    );
  }

  /** For a file: the whole HTTP answer with its headers. */
  download(
    method: Method,
    path: string,
    body: unknown = null,
    options?: RequestOptions,
  ): Observable<HttpResponse<Blob>> {
    return this.http.request(method, this.base + path, {
      body,
      ...httpOptions(options),
      responseType: 'blob',
      observe: 'response',
    });
  }

  envelope<Body>(body: Body, header: RequestHeader = {}, signedFor: Signer = 'member'): RequestEnvelope<Body> {
    const stored = {
      member: this.session.getAccessToken(),
      coach: this.session.getCoachAccessToken(),
      nobody: undefined,
    };
    const accessToken = typeof signedFor === 'object' ? signedFor.token : stored[signedFor];
    return { header: { accessToken, ...header }, body };
  }
}

function httpOptions({ query = {}, signedFor, context = new HttpContext() }: RequestOptions = {}) {
  const given = Object.entries(query).filter(([, value]) => value !== undefined);
  return {
    params: Object.fromEntries(given.map(([name, value]) => [name, String(value)])),
    context: context.set(SIGNED_FOR, signedFor),
  };
}
