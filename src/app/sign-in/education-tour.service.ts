import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { MemberSubject } from '#core/session/member-subject';
import { OnboardService } from './onboard.service';

export interface EducationTour {
  tourSteps: readonly unknown[];
  showOnlyOnThisPage: boolean;
}

/** Announces the start and the end of a tour. Subscribers get only events that are emitted after they subscribe. */
@Service()
export class EducationTourService {
  private readonly onboard = inject(OnboardService);
  private readonly start = new MemberSubject<EducationTour>();
  private readonly started = new MemberSubject<void>();
  private readonly end = new MemberSubject<void>();

  startEducationTour(tourSteps: readonly unknown[], showOnlyOnThisPage: boolean): void {
    this.start.next({ tourSteps, showOnlyOnThisPage });
  }

  getStartEducationTourService(): Observable<EducationTour> {
    return this.start.asObservable();
  }

  startedEducationTour(): void {
    this.started.next();
  }

  getStartedEducationTourService(): Observable<void> {
    return this.started.asObservable();
  }

  endEducationTour(): void {
    this.end.next();
  }

  getEndEducationTourService(): Observable<void> {
    return this.end.asObservable();
  }

  dismissEducationTour(memberId: number): Observable<unknown> {
    return this.onboard.dismissEducationTour(memberId);
  }
}
