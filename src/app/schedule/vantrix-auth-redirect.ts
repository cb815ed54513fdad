import { inject, Service } from '@angular/core';
import { SisterAppService } from '#core/outside/sister-app.service';
import type { Id, ScheduledSession } from './schedule.records';
import { isCompleted } from './session-rules';

/** Opens pages of the race-planning application in the system's browser, signed in. */
@Service()
export class VantrixAuthRedirect {
  private readonly sisterApps = inject(SisterAppService);

  openRaces(): void {
    this.open('/races');
  }

  openManageRaces(): void {
    this.open('/race-summary/manage-my-races');
  }

  openRacePlan(raceId: Id): void {
    this.open(`/race-plan/${raceId}`);
  }

  /** For a race entry of the schedule: its plan or, once it is run, its result. */
  openRaceOf(session: ScheduledSession): void {
    if (session.otherRaceId == null) return this.openRaces();
    this.open(`/${session.raceCompleted || isCompleted(session) ? 'race-actual' : 'race-plan'}/${session.otherRaceId}`);
  }

  private open(page: string): void {
    this.sisterApps.open('Vantrix', page, '_system');
  }
}
