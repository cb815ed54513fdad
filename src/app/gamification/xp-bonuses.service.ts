import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import type { Day } from '#core/time/days';
import type { WeeklyXpBonusDetails } from './xp.records';

@Service()
export class XpBonusesService {
  private readonly api = inject(ApiService);

  getXPBonusesList(dateOfWeek: Day): Observable<WeeklyXpBonusDetails> {
    return this.api.read('/athletesvcs/xp-details/weekly-bonus-details', { query: { dateOfWeek } });
  }
}
