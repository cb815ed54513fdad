import { Component, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize, type Observable, switchMap, tap } from 'rxjs';
import { getOnboardingRoute } from '#core/common-utils';
import { coachLandingPage } from '#core/guards/guards';
import { cameFromBackEnd, ErrorCode, errorCodeOf, serverMessageOf } from '#core/http/failures';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { GeolocationService } from '#core/position/geolocation.service';
import { NavigationStateService } from '#core/platform/navigation-state.service';
import type { AthleteProfile, LoginResponse } from '#core/profile/profile.records';
import { AuthService } from '#core/session/auth.service';
import { OnboardService } from '../../onboard.service';
import { EntryPageComponent } from '../../widgets/page-frame/entry-page.component';
import { TeamLogoComponent } from '../../widgets/page-frame/team-logo.component';

@Component({
  selector: 'app-login',
  imports: [EntryPageComponent, IconComponent, ReactiveFormsModule, RouterLink, TeamLogoComponent, TranslatePipe],
  templateUrl: './login.component.html',
  styleUrls: ['../../widgets/page-frame/entry-form.css', './login.component.css'],
})
export class LoginComponent {
  readonly isValkor = input<string>();

  private readonly onboardService = inject(OnboardService);
  private readonly auth = inject(AuthService);
  private readonly translation = inject(TranslationService);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  private position?: GeolocationCoordinates;

  protected readonly codes = ErrorCode;
  protected readonly loginForm = inject(NonNullableFormBuilder).group({
    email: ['', [Validators.required, Validators.email]],
    password: ['', Validators.required],
  });
  protected readonly loading = signal(false);
  protected readonly errorCode = signal<string | undefined>(undefined);
  /** A message key, or the server's own text. */
  protected readonly errorMessage = signal('');
  protected readonly resendSuccess = signal(false);
  protected readonly showPassword = signal(false);
  protected readonly showSplashAnimation = toSignal(inject(NavigationStateService).isInitialLoad, {
    requireSync: true,
  });

  constructor() {
    if (inject(ActivatedRoute).snapshot.queryParamMap.get('isSessionExpired'))
      this.errorMessage.set('login.sessionExpired');
    this.onboardService.clear();
    void this.translation.setCurrentLanguagePreLogin();
    // Sent along if it is there in time. A login never waits for it.
    inject(GeolocationService)
      .getCurrentPosition()
      .then((position) => (this.position = position?.coords))
      .catch(() => undefined);
  }

  protected shouldShowError(name: 'email' | 'password'): boolean {
    const { invalid, touched, dirty } = this.loginForm.controls[name];
    return invalid && (touched || dirty);
  }

  protected togglePasswordVisibility(): void {
    this.showPassword.update((shown) => !shown);
  }

  protected signIn(): void {
    const { email: userName, password } = this.loginForm.getRawValue();
    const answered = this.onboardService.signIn({ userName, password }, this.position);
    this.send(answered.pipe(switchMap(({ header, body }) => this.enter(header.accessToken, body.response))));
  }

  protected resend(): void {
    const { email } = this.loginForm.getRawValue();
    this.send(this.onboardService.resendverifyemail(email).pipe(tap(() => this.resendSuccess.set(true))));
  }

  private send(request: Observable<unknown>): void {
    this.loading.set(true);
    request
      .pipe(
        finalize(() => this.loading.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        error: (failure) => {
          this.errorCode.set(errorCodeOf(failure));
          this.errorMessage.set(
            (cameFromBackEnd(failure) && serverMessageOf(failure)) || 'error.somethingWrongTryAgain',
          );
        },
      });
  }

  private enter(token: string, member: LoginResponse): Promise<boolean> {
    this.auth.signIn(token, member);
    if (member.athleteProfile) this.noteAthlete(member.athleteProfile);
    if (member.userType === 'athlete') void this.translation.setCurrentLanguage();
    // Opening this page signs out, so the browser's back button must not lead here.
    return this.router.navigateByUrl(this.firstPageOf(member), { replaceUrl: true });
  }

  private noteAthlete({ email, firstName, lastName, weight, height }: AthleteProfile): void {
    this.onboardService.updateUser({
      userName: email,
      fullName: `${firstName} ${lastName}`,
      weight: String(weight ?? ''),
      height: String(height ?? ''),
    });
  }

  private firstPageOf({ userType, athleteProfile, coachProfile }: LoginResponse): string {
    if (userType === 'coach') return this.auth.takeRedirect() ?? coachLandingPage(coachProfile ?? {});
    return athleteProfile?.onboardingStatus === 'incomplete' ? getOnboardingRoute() : (this.auth.takeRedirect() ?? '/');
  }
}
