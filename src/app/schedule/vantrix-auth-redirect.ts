import { inject, Service } from '@angular/core';
import { SisterAppService } from '#core/outside/sister-app.service';
import type { Id, ScheduledSession } from './schedule.records';
import { isCompleted } from './session-rules';

/** Returns the path in Vantrix for a race in the schedule: its plan or, once it is completed, its result. */
export function racePageOf(session: ScheduledSession): string {
  if (session.otherRaceId == null) return '/races';
  return `/${session.raceCompleted || isCompleted(session) ? 'race-actual' : 'race-plan'}/${session.otherRaceId}`;
}

/** Opens pages of Vantrix, the race-planning application, in the system's browser, and signs the member in there. */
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

  openRaceOf(session: ScheduledSession): void {
    this.open(racePageOf(session));
  }

  private open(page: string): void {
    this.sisterApps.open('Vantrix', page, '_system');
  }
}
