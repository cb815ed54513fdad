import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import type { AddRaceStatus } from '#core/constants/app-constants';
import { ApiService, listOrEmpty, ONLY_READS } from '#core/http/api.service';
import { OnceOnly } from '#core/http/once-only';
import { MemberSubject } from '#core/session/member-subject';
import { type Day, readDay } from '#core/time/days';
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
import { VantrixService } from './vantrix.service';

export interface AddRaceState {
  status: (typeof AddRaceStatus)[keyof typeof AddRaceStatus];
  /** Only set with the status "completed". */
  racePlanId?: Id;
}

const LISTED_RACES_AT_MOST = 250;

/** Sends the requests for adding a race, and reports its progress to the dialogs. */
@Service()
export class RacesService {
  private readonly api = inject(ApiService);
  private readonly vantrix = inject(VantrixService);
  private readonly once = inject(OnceOnly);
  private readonly states = new MemberSubject<AddRaceState>();

  setAddRaceState(state: AddRaceState): void {
    this.states.next(state);
  }

  /**
   * Emits "submitted" when a race is sent, and then "completed" or, after a failure, "close". A new subscriber doesn't
   * get the latest state.
   */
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
    return this.api
      .request<RacePriorityFeasibility | null>('POST', path, body, ONLY_READS)
      .pipe(map((answer) => answer ?? {}));
  }

  /**
   * Adds a race. This may take a while, since the back end makes a new training plan. If the answer is lost, looks for
   * a race with this `name` on the race's day, to find out whether it was added.
   */
  addNewRace(request: AddRaceRequest, name: string | undefined): Observable<RaceAdded | undefined> {
    const sent = this.api.post<RaceAdded | undefined>(`/vantrix/race-plan/add/${request.memberId}`, request);
    return this.once.send(request, sent, () => this.findRace(readDay(request.raceDate)!, name));
  }

  private findRace(date: Day, name: string | undefined): Observable<RaceAdded | undefined> {
    return this.vantrix
      .getMyRacesBriefByDateRange(date, date)
      .pipe(map((races) => races.find(({ racePlanName }) => racePlanName === name)));
  }
}
