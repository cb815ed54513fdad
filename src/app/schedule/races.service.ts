import { inject, Service } from '@angular/core';
import { map, type Observable, Subject } from 'rxjs';
import type { AddRaceStatus } from '#core/constants/app-constants';
import { ApiService, listOrEmpty } from '#core/http/api.service';
import type { Day } from '#core/time/days';
import type {
  AddRaceRequest,
  RaceAdded,
  RaceDistance,
  RaceInstancePage,
  RacePriorityFeasibility,
  RacePriorityFeasibilityRequest,
  SegmentDistance,
} from './add-race.records';
import type { Id } from './schedule.records';

export interface AddRaceState {
  status: (typeof AddRaceStatus)[keyof typeof AddRaceStatus];
  /** Only with "completed". */
  racePlanId?: Id;
}

const LISTED_RACES_AT_MOST = 250;

/** The requests of adding a race, and the channel that tells how far that has come. */
@Service()
export class RacesService {
  private readonly api = inject(ApiService);
  private readonly states = new Subject<AddRaceState>();

  setAddRaceState(state: AddRaceState): void {
    this.states.next(state);
  }

  /** "submitted", and then either "completed" or "close". Nothing is replayed. */
  getAddRaceState(): Observable<AddRaceState> {
    return this.states.asObservable();
  }

  getDistances(): Observable<RaceDistance[]> {
    return this.api.request<RaceDistance[]>('GET', '/vantrix/race-distances').pipe(listOrEmpty());
  }

  getRacesInstances(memberId: Id, distance?: number | null): Observable<RaceInstancePage | null> {
    const query = {
      pageNo: 0,
      pageSize: LISTED_RACES_AT_MOST,
      memberId,
      distance: distance ?? undefined,
      isRemote: false,
    };
    return this.api.request('GET', '/vantrix/race-instances', null, { query });
  }

  getRacePriorityFeasibility(
    athleteId: Id,
    raceDate: Day,
    distanceId: number,
    segmentDistances: SegmentDistance[],
  ): Observable<RacePriorityFeasibility> {
    const path = `/athletesvcs/athlete/season/${athleteId}/add-race/feasibility-result`;
    const body: RacePriorityFeasibilityRequest = { raceDate, distanceId, isCustomRace: true, segmentDistances };
    return this.api.request<RacePriorityFeasibility | null>('POST', path, body).pipe(map((answer) => answer ?? {}));
  }

  addNewRace(request: AddRaceRequest): Observable<RaceAdded> {
    return this.api.post(`/vantrix/race-plan/add/${request.memberId}`, request);
  }
}
