import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService, listOrEmpty } from '#core/http/api.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { Day } from '#core/time/days';
import type { RaceBrief } from './race.records';
import type { Id } from './schedule.records';

const MY_PLAN = '/vantrix/race-plan/my-plan';
const RACE = '/athletesvcs/athlete/vantrix';

/** Reads and changes the athlete's race plans, which are made in Vantrix. */
@Service()
export class VantrixService {
  private readonly api = inject(ApiService);
  private readonly memberId = inject(LocalstorageService).memberId;

  getMyRacesBriefByDateRange(startDate: Day, endDate: Day): Observable<RaceBrief[]> {
    return this.api
      .read<RaceBrief[]>(`${MY_PLAN}/brief/${this.memberId()}/by-date-range`, { query: { startDate, endDate } })
      .pipe(listOrEmpty());
  }

  getMyRacesByDateRange(startDate: Day, endDate: Day): Observable<unknown> {
    return this.api.read(`${MY_PLAN}/${this.memberId()}/by-date-range`, { query: { startDate, endDate } });
  }

  /** `query` is an encoded query string without its "?". */
  getMyRaces(query?: string): Observable<unknown> {
    return this.api.read(`${MY_PLAN}/${this.memberId()}${query ? `?${query}` : ''}`);
  }

  getRaces(): Observable<unknown> {
    return this.api.postEnvelope('/athletesvcs/athlete/dash/myraces', { memberId: this.memberId() });
  }

  raceDetails(raceId: Id): Observable<unknown> {
    return this.api.postEnvelope(`${RACE}/lookupdetails`, { raceId });
  }

  getNutrition(raceId: Id): Observable<unknown> {
    return this.api.postEnvelope(`${RACE}/getnutrition`, { raceId });
  }

  importNutritionData(fromRaceId: Id, toRaceId: Id): Observable<unknown> {
    return this.api.postEnvelope(`${RACE}/importnutrition`, { fromRaceId, toRaceId });
  }

  update(body: object): Observable<unknown> {
    return this.api.request('PATCH', `${RACE}/update`, this.api.envelope(body));
  }

  save(body: object): Observable<unknown> {
    return this.api.postEnvelope(`${RACE}/save`, body);
  }
}
