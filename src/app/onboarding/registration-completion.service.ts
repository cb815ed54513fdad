import { inject, Service } from '@angular/core';
import { catchError, map, type Observable, of, switchMap, tap } from 'rxjs';
import { OnceOnly } from '#core/http/once-only';
import { sameId } from '#core/ids';
import { UserProfileService } from '#core/profile/user-profile.service';
import { AuthService } from '#core/session/auth.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { OnboardService, type TokenAnswer } from '#sign-in/onboard.service';
import { CircleCommunityService } from './circle-community.service';

/**
 * Ends onboarding. The checklist and the step-by-step pages both call the three methods, in the order below. Only
 * `complete` can fail.
 */
@Service()
export class RegistrationCompletionService {
  private readonly auth = inject(AuthService);
  private readonly session = inject(LocalstorageService);
  private readonly profiles = inject(UserProfileService);
  private readonly onboard = inject(OnboardService);
  private readonly community = inject(CircleCommunityService);
  private readonly once = inject(OnceOnly);

  /** Sends `request`, which completes the registration, and stores on this device that onboarding is over. */
  complete(request: Observable<TokenAnswer>, coachId?: number): Observable<void> {
    const isComplete = () =>
      this.profiles.profile().pipe(
        map(({ onboardingStatus, coach }) => {
          const hasCoach = !coachId || sameId(coach?.coachId, coachId);
          return hasCoach && /^complete/i.test(onboardingStatus ?? '') ? null : undefined;
        }),
      );
    return this.once.send({ registration: coachId }, request, isComplete).pipe(
      tap((answer) => {
        if (answer?.header?.accessToken) this.auth.renewToken(answer.header.accessToken);
      }),
      switchMap(() => this.profiles.profile()),
      map(() => {
        this.session.updateAthleteProfile({ onboardingStatus: 'complete', onboardingStep: '' });
        this.session.setItem('onboardingComplete', 'true');
      }),
    );
  }

  reportCompleted(): Observable<unknown> {
    return this.onboard.setOnboardingStatus('COMPLETED', null).pipe(catchError(() => of(null)));
  }

  inviteToCommunity(): Observable<unknown> {
    return this.community.inviteDuringOnBoard(this.session.memberId()!, false).pipe(catchError(() => of(null)));
  }
}
