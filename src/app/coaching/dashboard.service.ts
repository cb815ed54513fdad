import { inject, Service } from '@angular/core';
import { map, type Observable, tap } from 'rxjs';
import { ApiService, ONLY_READS, type RequestOptions } from '#core/http/api.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { CoachListing, CoachTestimonial } from './directory.records';

const COACH = '/athletesvcs/athlete/coach';
const USER = '/athletesvcs/athlete/user';
/** Signs a request with the member's token, which isn't sent by default to a path that contains "/onboard". */
const SIGNED: RequestOptions = { signedFor: 'member' };

/** Finds and assigns coaches for an athlete. After `addCoach`, the caller must read the athlete's profile again. */
@Service()
export class DashboardService {
  private readonly api = inject(ApiService);
  private readonly session = inject(LocalstorageService);

  getCoaches(searchString: string, activeSubscriptionsOnly = false): Observable<CoachListing[]> {
    const body = { athleteId: this.session.memberId(), searchString };
    return this.api
      .postEnvelope<CoachListing[] | null>(`${COACH}/onboardsearch`, body, {
        ...SIGNED,
        ...ONLY_READS,
        query: { activeSubscriptionsOnly },
      })
      .pipe(map((coaches) => coaches ?? []));
  }

  getCoach(coachId: number): Observable<CoachListing> {
    return this.api.postEnvelope(`${COACH}/profile`, { coachId }, ONLY_READS);
  }

  getCoachTestimonials(coachId: number): Observable<CoachTestimonial[]> {
    return this.api
      .postEnvelope<CoachTestimonial[] | null>(`${COACH}/testimonials`, { coachId }, ONLY_READS)
      .pipe(map((testimonials) => testimonials ?? []));
  }

  addCoach(coachId: number): Observable<unknown> {
    return this.send(`${USER}/assigncoach`, { athleteId: this.session.memberId(), coachId });
  }

  addTestimonial(testimonial: CoachTestimonial): Observable<unknown> {
    return this.send(`${COACH}/updatetestimonial`, testimonial);
  }

  saveReferringCoach(referringCoachId: number): Observable<unknown> {
    const body = { memberId: this.session.memberId(), referringCoachId };
    return this.send('/athletesvcs/onboard/user/save-referring-coach', body);
  }

  /** Stores that the athlete has seen the assessments, in the cached profile too. */
  enableAssessment(): Observable<unknown> {
    return this.api
      .postEnvelope(`${USER}/assessmentBlockChecked`, { blockChecked: 1 }, SIGNED)
      .pipe(tap(() => this.session.updateAthleteProfile({ assessmentChecked: 1 })));
  }

  private send(path: string, body: object): Observable<void> {
    return this.api.sendEnvelope(path, body, SIGNED);
  }
}
