import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import { type Day, writeDay } from '#core/time/days';
import type { AssessedDiscipline } from './assessment.records';

@Service()
export class DataIQService {
  private readonly api = inject(ApiService);

  getDataIQByDateAndSessionType(day: Day, discipline: AssessedDiscipline): Observable<unknown> {
    const date = writeDay(day, 'DDMMYYYY');
    return this.api.request('GET', '/athletesvcs/athlete/data-iq', null, { query: { date, discipline } });
  }
}
