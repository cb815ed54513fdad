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

/** A name that the back end sends must not steer where the file is saved: only its last segment counts. */
function fileOf({ headers, body }: HttpResponse<Blob>, format: string): WorkoutFile {
  const sent = /filename=("[^"]*"|[^;]*)/i.exec(headers.get('Content-Disposition') ?? '')?.[1] ?? '';
  const name = sent
    .replaceAll('"', '')
    .replace(/^.*[/\\]/, '')
    .replace(/^\.+/, '')
    .trim();
  return { fileName: name || `workout.${format.toLowerCase()}`, content: body ?? new Blob() };
}

/** A planned session as a workout for a device. */
@Service()
export class SessionService {
  private readonly api = inject(ApiService);
  private readonly global = inject(GlobalService);
  private readonly availabilityRequests = new Map<string, Observable<WorkoutDataAvailability>>();

  exportSession(sessionId: Id, options: WorkoutExportOptions): Observable<WorkoutFile> {
    return this.api
      .download('POST', pathOf(sessionId, 'workout/export'), options)
      .pipe(map((response) => fileOf(response, options.prefExportFileType)));
  }

  /** With the athlete's stored preferences. */
  exportWorkout(sessionId: Id, format: 'fit' | 'erg' | 'mrc' | 'zwo'): Observable<WorkoutFile> {
    return this.api
      .download('GET', pathOf(sessionId, `workout/${format}`))
      .pipe(map((response) => fileOf(response, format)));
  }

  /** The menu and the workout's profile ask at the same moment: they share the request while it is under way. */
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
    return this.api.request('POST', `${SESSIONS}/pushworkout`, request);
  }

  confirmAutoCreatedSessionReview(sessionId: Id): Observable<unknown> {
    return this.global.httpPost(pathOf(sessionId, 'confirm-auto-creation'));
  }
}
