import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService, ONLY_READS, type RequestOptions } from '#core/http/api.service';
import { GlobalService } from '#core/http/global.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { Id } from './schedule.records';

export const ATHLETE = '/athletesvcs/athlete';
export const SCHEDULE = `${ATHLETE}/schedule`;

export const segments = (...parts: Id[]) => parts.map(encodeURIComponent).join('/');

/** Base class of the schedule's services. A `name` is the part of a request's path that follows `SCHEDULE`. */
export abstract class ScheduleRequests {
  protected readonly api = inject(ApiService);
  protected readonly global = inject(GlobalService);
  protected readonly session = inject(LocalstorageService);

  protected get memberId(): Id {
    return this.session.getMemberId() ?? '';
  }

  protected post<Payload>(name: string, body?: object, options?: RequestOptions): Observable<Payload> {
    return this.global.httpPost(`${SCHEDULE}/${name}`, body, options);
  }

  protected ask<Payload>(name: string, body?: object): Observable<Payload> {
    return this.post(name, body, ONLY_READS);
  }

  protected send(name: string, body: object): Observable<void> {
    return this.global.httpSend(`${SCHEDULE}/${name}`, body);
  }
}
