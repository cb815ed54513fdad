import { Component, computed, DestroyRef, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { email, form, required } from '@angular/forms/signals';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { switchMap } from 'rxjs';
import { getOnboardingRoute } from '#core/common-utils';
import { coachLandingPage } from '#core/guards/guards';
import { ErrorCode, errorCodeOf } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { TranslationService } from '#core/language/translation.service';
import { GeolocationService } from '#core/position/geolocation.service';
import { NavigationStateService, OPENS_ANEW } from '#core/platform/navigation-state.service';
import type { AthleteProfile, LoginResponse } from '#core/profile/profile.records';
import { type AskedFor, AuthService } from '#core/session/auth.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { FORM_PARTS } from '#library/field/form-parts';
import { OnboardService } from '../../onboard.service';
import { EntryPageComponent } from '../../widgets/page-frame/entry-page.component';
import { PasswordFieldComponent } from '../../widgets/page-frame/password-field.component';
import { TeamLogoComponent } from '../../widgets/page-frame/team-logo.component';

@Component({
  selector: 'app-login',
  imports: [EntryPageComponent, FORM_PARTS, PasswordFieldComponent, RouterLink, TeamLogoComponent, TranslatePipe],
  templateUrl: './login.component.html',
  styleUrls: ['../../widgets/page-frame/entry-form.css', './login.component.css'],
})
export class LoginComponent {
  private readonly onboardService = inject(OnboardService);
  private readonly auth = inject(AuthService);
  private readonly session = inject(LocalstorageService);
  private readonly translation = inject(TranslationService);
  private readonly router = inject(Router);
  private readonly page = inject(DestroyRef);
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;
  private readonly hasExpired = !!this.query.get('isSessionExpired');
  private position?: GeolocationCoordinates;

  protected readonly codes = ErrorCode;
  protected readonly signUpPage = this.auth.signUpPage(this.query.get('isValkor') ? '/onboard/VALKOR' : undefined);
  protected readonly loginForm = form(signal({ email: '', password: '' }), (path) => {
    required(path.email);
    email(path.email, { message: 'login.verifyEmail' });
    required(path.password);
  });
  protected readonly signingIn = new Saving();
  protected readonly resending = new Saving();
  protected readonly errorCode = computed(() => errorCodeOf(this.resending.cause() ?? this.signingIn.cause()));
  /** The error to show, as the server's own text or a message key. Empty if there is none. */
  protected readonly errorMessage = computed(
    () => this.resending.failure() ?? this.signingIn.failure() ?? (this.hasExpired ? 'login.sessionExpired' : ''),
  );
  protected readonly resendSuccess = signal(false);
  protected readonly showSplashAnimation = toSignal(inject(NavigationStateService).isInitialLoad, {
    requireSync: true,
  });

  constructor() {
    // Opening the login page signs the member out. But if another page has redirected a visitor here, nobody was signed
    // in at that time. A sign-in that exists now comes from another tab, so keep it.
    if (!this.auth.isPageAskedFor()) this.onboardService.clear();
    // If another tab signs in, continue here with that sign-in, since a second one would replace it. Its values arrive
    // one by one. The user type comes last, after the token and the profiles.
    const hasArrived = computed(() => this.session.hasUserSignedIn() && !!this.session.getUserType());
    effect(() => {
      if (hasArrived() && !this.signingIn.pending()) untracked(() => this.goOn());
    });
    void this.translation.setCurrentLanguagePreLogin();
    // Look up the device's position, to send it with the login. If it isn't known by then, the login goes without it.
    inject(GeolocationService)
      .getCurrentPosition()
      .then((position) => (this.position = position?.coords))
      .catch(() => undefined);
  }

  protected signIn(): void {
    this.resending.clear();
    const enter = ({ email: userName, password }: { email: string; password: string }) =>
      this.onboardService.signIn({ userName, password }, this.position).pipe(
        // Leaving the page cancels the login.
        takeUntilDestroyed(this.page),
        switchMap(({ header, body }) => this.enter(userName, header.accessToken, body.response)),
      );
    this.signingIn.submit(this.loginForm, enter, { isQuiet: true });
  }

  protected resend(): void {
    this.resending.run(() => this.onboardService.resendverifyemail(this.loginForm.email().value()), {
      done: () => this.resendSuccess.set(true),
    });
  }

  private enter(userName: string, token: string, member: LoginResponse): Promise<boolean> {
    const askedFor = this.auth.takeRedirect(member.athleteProfile?.athleteId);
    this.auth.signIn(token, member);
    this.onboardService.updateUser({ userName, password: '' });
    if (member.athleteProfile) this.noteAthlete(member.athleteProfile);
    return this.open(member, askedFor);
  }

  private goOn(): void {
    const { session } = this;
    const stored = {
      userType: session.getUserType(),
      athleteProfile: session.athlete(),
      coachProfile: session.coach(),
    };
    // Ignore a failed navigation here: the router has already reported it.
    this.open(stored as LoginResponse, this.auth.takeRedirect(session.memberId())).catch(() => undefined);
  }

  private open(member: LoginResponse, { url, notes }: AskedFor): Promise<boolean> {
    if (member.userType === 'athlete') void this.translation.setCurrentLanguage();
    // Replace the login page in the history, since a step back to it would only be redirected.
    const extras = { replaceUrl: true, state: notes, info: OPENS_ANEW };
    return this.router.navigateByUrl(this.firstPageOf(member, url), extras);
  }

  private noteAthlete({ firstName, lastName, weight, height }: AthleteProfile): void {
    this.onboardService.updateUser({
      // Omit `fullName` if the profile has no name, so that onboarding still asks for it.
      ...(firstName && lastName && { fullName: `${firstName} ${lastName}` }),
      weight: String(weight ?? ''),
      height: String(height ?? ''),
    });
  }

  private firstPageOf({ userType, athleteProfile, coachProfile }: LoginResponse, askedFor: string | null): string {
    if (userType === 'coach') return coachLandingPage(coachProfile ?? {});
    return athleteProfile?.onboardingStatus === 'incomplete' ? getOnboardingRoute() : (askedFor ?? '/');
  }
}
