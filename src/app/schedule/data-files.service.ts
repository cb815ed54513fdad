import { Service } from '@angular/core';
import type { HttpResponse } from '@angular/common/http';
import { map, type Observable } from 'rxjs';
import { listOrEmpty } from '#core/http/api.service';
import type { Day } from '#core/time/days';
import type { LegacyActivityStats, LinkedSessionData } from '#session-data/session-data.records';
import type { FileUploadAnswer, FileUploadMetadata, NewlyGenerated } from './schedule-request.records';
import type { Id, ScheduledSession } from './schedule.records';
import { ScheduleRequests, segments } from './schedule-requests';
import { forSession, sessionOf } from './schedule-wire';

const FILES = '/dipsvc/file';

/** Uploads, reads and links the files that devices record. Screens change them through `ScheduleActions`. */
@Service()
export class DataFilesService extends ScheduleRequests {
  /**
   * Uploads a file for a session. Without `approved`, the back end doesn't store the file, but only compares its
   * discipline with the session's. `ScheduleActions.upload` first calls this without `approved`, and then with it.
   */
  uploadFile(
    sessionType: string | null,
    sessionId: number | null,
    file: File,
    approved = false,
  ): Observable<FileUploadAnswer> {
    return this.upload(`${FILES}/schedule/receive`, file, forSession(sessionType, sessionId, approved));
  }

  uploadFileWithoutSession(file: File): Observable<FileUploadAnswer> {
    return this.upload(`${FILES}/schedule/receive`, file, { userType: 'athlete' });
  }

  upload2ndFile(
    sessionType: string,
    date: Day,
    sessionId: number,
    file: File,
    approved = false,
  ): Observable<FileUploadAnswer> {
    const path = `/dipsvc/session/file/${this.memberId}/secondaryfile/${sessionId}`;
    return this.upload(path, file, { ...forSession(sessionType, sessionId, approved), session_date: date });
  }

  /** Links a file to a session. Emits the id of the session that now has the file. */
  link(trainingsessionFileMetaId: Id, sessionId: Id): Observable<NewlyGenerated> {
    return this.post('link', { trainingsessionFileMetaId, sessionId });
  }

  merge(trainingsessionFileMetaId: Id[], sessionId: Id): Observable<unknown> {
    return this.post('merge', { trainingsessionFileMetaId, sessionId });
  }

  /** Unlinks all files of the session. */
  unlinkFile(sessionId: Id): Observable<unknown> {
    return this.send('unlinkFiles', { sessionId });
  }

  createSessionFromFile(trainingsessionFileMetaId: Id): Observable<unknown> {
    return this.post('createsessionfromfile', { trainingsessionFileMetaId });
  }

  deleteUnlinkedFile(trainingsessionFileMetaId: Id): Observable<unknown> {
    return this.post('deletesessionfile', { trainingsessionFileMetaId });
  }

  /**
   * Returns the sessions to offer for linking the file: those without a file, at most a week before or after it. Unless
   * the file's discipline is "other", they are all of that discipline. A race on the same day is offered for any file.
   * The nearest comes first.
   */
  fetchAllIncompleteSessions(
    trainingsessionFileMetaId: Id,
    trainingsessionType: string,
    trainingsessionFileMetaDate: string,
  ): Observable<ScheduledSession[]> {
    const body = { trainingsessionFileMetaId, trainingsessionType, trainingsessionFileMetaDate };
    return this.ask<ScheduledSession[]>('fetchAllIncompleteSessions', body).pipe(
      listOrEmpty(),
      map((sessions) => sessions.map(sessionOf)),
    );
  }

  getSessionLinkedData(internalId: Id): Observable<LinkedSessionData> {
    return this.api
      .request<Partial<LinkedSessionData>[]>('GET', `${FILES}/ui/sessionget/${segments(internalId)}`)
      .pipe(map(([data]) => ({ trackpoints: data?.trackpoints ?? [], activitySplits: data?.activitySplits ?? [] })));
  }

  downloadSessionOriginal(internalId: Id, fileExtention: string): Observable<HttpResponse<Blob>> {
    return this.api.download('GET', `${FILES}/ui/session-original/${segments(internalId, fileExtention)}`);
  }

  getSessionLegacyStats(sessionId: Id, internalId: Id, fileExtention: string): Observable<LegacyActivityStats> {
    return this.api
      .read<string>(`${FILES}/schedule/sessionget/${segments(this.memberId, sessionId, internalId, fileExtention)}`)
      .pipe(map((text) => JSON.parse(text) as LegacyActivityStats));
  }

  private upload(path: string, file: File, about: FileUploadMetadata['body']): Observable<FileUploadAnswer> {
    const form = new FormData();
    form.set('uploadMetaData', JSON.stringify(this.api.envelope({ ...about, userId: this.memberId })));
    form.set('file', file);
    return this.api.confirmed('POST', path, form);
  }
}
