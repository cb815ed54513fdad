import { inject, Service } from '@angular/core';
import { SisterAppService } from '#core/outside/sister-app.service';
import type { Id, ScheduledSession } from './schedule.records';
import { isCompleted } from './session-rules';

/** The page for a race entry of the schedule: its plan or, once it is run, its result. */
export function racePageOf(session: ScheduledSession): string {
  if (session.otherRaceId == null) return '/races';
  return `/${session.raceCompleted || isCompleted(session) ? 'race-actual' : 'race-plan'}/${session.otherRaceId}`;
}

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

  openRaceOf(session: ScheduledSession): void {
    this.open(racePageOf(session));
  }

  private open(page: string): void {
    this.sisterApps.open('Vantrix', page, '_system');
  }
}
