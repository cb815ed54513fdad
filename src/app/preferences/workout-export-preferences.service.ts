import { inject, Service } from '@angular/core';
import { type Observable, throwError } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { Id } from '#schedule/schedule.records';
import { MINUTE_FIELDS, readMinutes } from './workout-export-preferences';
import type { ExportDiscipline, WorkoutExportPreferences } from './workout-export-preferences.records';

@Service()
export class WorkoutExportPreferencesService {
  private readonly api = inject(ApiService);
  private readonly session = inject(LocalstorageService);

  get memberId(): string {
    return String(this.session.getMemberId() ?? '');
  }

  getWorkoutExportPreferences(discipline: ExportDiscipline): Observable<Partial<WorkoutExportPreferences>> {
    return this.api.read(this.path(discipline));
  }

  getWorkoutExportPreferencesForSession(sessionId: Id): Observable<Partial<WorkoutExportPreferences>> {
    return this.api.read(this.path(`session/${encodeURIComponent(sessionId)}`));
  }

  /** Sends minutes as numbers. If a minute field isn't a whole number, the stream fails and nothing is sent. */
  saveWorkoutExportPreferences(
    preferences: WorkoutExportPreferences,
    discipline: ExportDiscipline,
  ): Observable<unknown> {
    const sent = { ...preferences };
    for (const field of MINUTE_FIELDS.filter((each) => each in preferences)) {
      const minutes = readMinutes(preferences[field]);
      if (minutes === null) return throwError(() => new RangeError(`${field} is not a whole number of minutes`));
      sent[field] = minutes;
    }
    return this.api.send('POST', this.path(discipline), sent);
  }

  private path(ending: string): string {
    return `/athletesvcs/athlete/workout-preferences/${this.memberId}/${ending}`;
  }
}
