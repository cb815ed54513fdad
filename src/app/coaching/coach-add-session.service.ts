import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService, payloadIfAny } from '#core/http/api.service';
import type { ServiceEnvelope } from '#core/http/envelope.records';
import type { NewlyGenerated } from '#schedule/schedule-request.records';
import type { AdditionalSessionDetails, CoachPlanSession } from './coach-session.records';

const SCHEDULE = '/athletesvcs/athlete/schedule';

/** Proposes and adds the sessions that an acting coach builds from a stack. A stack is a kind of workout. */
@Service()
export class CoachAddSessionService {
  private readonly api = inject(ApiService);

  /**
   * Returns the texts and times that the back end proposes. `warmUpMinutes` replaces the usual warm-up time of the
   * stack.
   */
  getAdditionalSessionDetails(plan: CoachPlanSession, warmUpMinutes?: number): Observable<AdditionalSessionDetails> {
    const query = {
      memberId: plan.athleteId ?? '',
      sessionDate: plan.date,
      phaseId: plan.phaseId ?? '',
      sessionType: plan.sessionType.toUpperCase(),
      sessionStack: plan.sessionStackId ?? '',
      intensityLevel: plan.sessionLevel,
      plannedTime: plan.plannedTotal || 0,
      warmUpDuration: warmUpMinutes,
    };
    return this.api.read(`${SCHEDULE}/session-details`, { query });
  }

  addStack(plan: CoachPlanSession): Observable<NewlyGenerated | undefined> {
    return this.api
      .request<ServiceEnvelope<NewlyGenerated>>('POST', `${SCHEDULE}/korvidstackadd`, this.api.envelope(plan))
      .pipe(payloadIfAny());
  }
}
