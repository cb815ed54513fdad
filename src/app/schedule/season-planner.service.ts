import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { SEASON_WEEKS_PER_ROW } from '#core/constants/app-constants';
import { ApiService, listOrEmpty, ONLY_READS, payload, type RequestOptions } from '#core/http/api.service';
import type { ServiceEnvelope } from '#core/http/envelope.records';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { Day } from '#core/time/days';
import type { RaceDeleted } from './race.records';
import type { Id } from './schedule.records';
import { parsePlan } from './season-plan';
import type { CalendarPhase, PhasePreferences, PhaseRace, SeasonPlan } from './season.records';

type RaceToDelete = Pick<PhaseRace, 'raceId' | 'athleteId'>;

@Service()
export class SeasonPlannerService {
  private readonly api = inject(ApiService);
  private readonly session = inject(LocalstorageService);

  /** Reads the season plans. With a phase id, their `rowData` contains only the phases after it. */
  getPlans(phaseId?: Id | null, weeksPerRow = SEASON_WEEKS_PER_ROW): Observable<SeasonPlan[]> {
    return this.post<SeasonPlan[]>('plans', { memberId: this.session.getMemberId() }, ONLY_READS).pipe(
      listOrEmpty(),
      map((plans) => plans.map((plan) => parsePlan(plan, phaseId, weeksPerRow))),
    );
  }

  /** Reads a season plan. It has `rowData` only if `weeksPerRow` is given. */
  getPlanById(seasonPlanId: Id, weeksPerRow?: number): Observable<SeasonPlan> {
    return this.post<SeasonPlan>('plan', { seasonPlanId }, ONLY_READS).pipe(
      map((plan) => (weeksPerRow ? parsePlan(plan, null, weeksPerRow) : plan)),
    );
  }

  getPhasePreferences(phaseId: Id, raceId: Id): Observable<PhasePreferences> {
    return this.post('phasepreferences', { athelteId: this.session.getMemberId(), phaseId, raceId }, ONLY_READS);
  }

  savePhasePreferences(preferences: PhasePreferences): Observable<unknown> {
    return this.post('savephasepreferences', preferences);
  }

  getPhasesByRange(startDate: Day, endDate: Day): Observable<CalendarPhase[]> {
    const query = { memberId: this.session.getMemberId(), startDate, endDate };
    return this.api
      .request<CalendarPhase[]>('GET', '/athletesvcs/training-phase/phases-for-date-range', null, { query })
      .pipe(listOrEmpty());
  }

  deleteRace(race: RaceToDelete): Observable<RaceDeleted> {
    return this.remove('races', race);
  }

  deleteRacePlan(race: RaceToDelete): Observable<RaceDeleted> {
    return this.remove('race-plan', race);
  }

  getRaces(): Observable<unknown> {
    return this.post('listedraces', { memberId: this.session.getMemberId() });
  }

  addSeason(body: object): Observable<unknown> {
    return this.post('addseason', body);
  }

  addRace(body: object): Observable<unknown> {
    return this.post('addrace', body);
  }

  validateRace(body: object): Observable<unknown> {
    return this.post('validateAddRace', body);
  }

  renameSeason(body: object): Observable<unknown> {
    return this.post('rename', body);
  }

  deleteSeason(body: object): Observable<unknown> {
    return this.post('delete', body);
  }

  makeLiveSeason(seasonPlanId: Id, athleteId: Id): Observable<unknown> {
    return this.post('makeprimary', { seasonPlanId, athleteId });
  }

  getRaceCategory(): Observable<unknown> {
    return this.api.request('GET', '/data/plan/racecategory.json');
  }

  private post<Payload>(name: string, body: object, options?: RequestOptions): Observable<Payload> {
    return this.api.postEnvelope(`/athletesvcs/athlete/season/${name}`, body, options);
  }

  private remove(kind: 'races' | 'race-plan', { raceId, athleteId }: RaceToDelete): Observable<RaceDeleted> {
    const query = { memberId: athleteId ?? this.session.getMemberId() };
    return this.api
      .request<ServiceEnvelope<RaceDeleted>>('DELETE', `/vantrix/${kind}/${encodeURIComponent(raceId)}`, null, {
        query,
      })
      .pipe(payload());
  }
}
