import type { HttpResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { defer, finalize, map, type Observable, share } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import { GlobalService } from '#core/http/global.service';
import type { Id } from './schedule.records';
import type { SendWorkoutRequest, WorkoutDataAvailability, WorkoutExportOptions } from './workout-export.records';

export interface WorkoutFile {
  fileName: string;
  content: Blob;
}

const SESSIONS = '/athletesvcs/athlete/sessions';

const pathOf = (sessionId: Id, ending: string) => `${SESSIONS}/${encodeURIComponent(sessionId)}/${ending}`;

/**
 * Returns the file in an answer, and throws if it has no name or no content. Only the last segment of the name is used,
 * so that an answer can't choose the folder in which the file is saved.
 */
function fileOf({ headers, body }: HttpResponse<Blob>): WorkoutFile {
  const sent = /filename=("[^"]*"|[^;]*)/i.exec(headers.get('Content-Disposition') ?? '')?.[1] ?? '';
  const name = sent
    .replaceAll('"', '')
    .replace(/^.*[/\\]/, '')
    .replace(/^\.+/, '')
    .trim();
  if (!name || !body?.size) throw new Error('The answer holds no file');
  return { fileName: name, content: body };
}

/** Exports planned sessions as workouts, and sends them to devices. */
@Service()
export class SessionService {
  private readonly api = inject(ApiService);
  private readonly global = inject(GlobalService);
  private readonly availabilityRequests = new Map<string, Observable<WorkoutDataAvailability>>();

  exportSession(sessionId: Id, options: WorkoutExportOptions): Observable<WorkoutFile> {
    return this.api.download('POST', pathOf(sessionId, 'workout/export'), options).pipe(map(fileOf));
  }

  /** Reads the exported workout, to draw its profile. Unlike `exportSession`, needs no file name in the answer. */
  readWorkout(sessionId: Id, options: WorkoutExportOptions): Observable<Blob> {
    return this.api
      .download('POST', pathOf(sessionId, 'workout/export'), options)
      .pipe(map(({ body }) => body ?? new Blob()));
  }

  /** Exports a workout with the athlete's stored preferences. */
  exportWorkout(sessionId: Id, format: 'fit' | 'erg' | 'mrc' | 'zwo'): Observable<WorkoutFile> {
    return this.api.download('GET', pathOf(sessionId, `workout/${format}`)).pipe(map(fileOf));
  }

  /** Reads how a workout can be exported. Simultaneous calls by the menu and the workout's profile share a request. */
  isWorkoutDataAvailable(sessionId: Id): Observable<WorkoutDataAvailability> {
    const path = pathOf(sessionId, 'workouts');
    return defer(() => {
      const request =
        this.availabilityRequests.get(path) ??
        this.api.request<WorkoutDataAvailability>('GET', path).pipe(
          finalize(() => this.availabilityRequests.delete(path)),
          share(),
        );
      this.availabilityRequests.set(path, request);
      return request;
    });
  }

  pushWorkout(request: SendWorkoutRequest): Observable<unknown> {
    return this.api.send('POST', `${SESSIONS}/pushworkout`, request);
  }

  confirmAutoCreatedSessionReview(sessionId: Id): Observable<unknown> {
    return this.global.httpSend(pathOf(sessionId, 'confirm-auto-creation'));
  }
}
