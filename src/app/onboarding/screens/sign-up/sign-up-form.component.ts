import { Component, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { email, form, maxLength, pattern, required } from '@angular/forms/signals';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, debounceTime, filter, map, type Observable, of, Subject, switchMap } from 'rxjs';
import { DEBOUNCE_MS, EMAIL_REGEX } from '#core/constants/app-constants';
import { cameFromBackEnd } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { TranslationService } from '#core/language/translation.service';
import { NavigationStateService } from '#core/platform/navigation-state.service';
import type { AthleteProfile } from '#core/profile/profile.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { AuthService } from '#core/session/auth.service';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { OnboardService } from '#sign-in/onboard.service';
import type { RegisterResponse, SpecialCoachSettings } from '#sign-in/onboarding.records';
import { EntryPageComponent } from '#sign-in/widgets/page-frame/entry-page.component';
import { PasswordFieldComponent } from '#sign-in/widgets/page-frame/password-field.component';
import { TeamLogoComponent } from '#sign-in/widgets/page-frame/team-logo.component';
import { passwordFaults } from './password-faults';
import { editionOf } from './sign-up-link';

interface AddressCheck {
  address: string;
  emailExists?: boolean;
  isAlreadyInKeap?: boolean;
}

@Component({
  selector: 'lib-sign-up-form',
  imports: [EntryPageComponent, FORM_PARTS, PasswordFieldComponent, RouterLink, TeamLogoComponent, TranslatePipe],
  templateUrl: './sign-up-form.component.html',
  styleUrls: ['../../../sign-in/widgets/page-frame/entry-form.css', './sign-up-form.component.css'],
})
export class SignUpFormComponent {
  readonly specialCoachSettings = input<SpecialCoachSettings>();

  private readonly onboardService = inject(OnboardService);
  private readonly auth = inject(AuthService);
  private readonly profiles = inject(UserProfileService);
  private readonly translation = inject(TranslationService);
  private readonly router = inject(Router);
  private readonly addressesToCheck = new Subject<string>();
  private readonly lastCheck = signal<AddressCheck>({ address: '' });

  protected readonly signUpForm = form(signal({ email: '', password: '' }), (path) => {
    required(path.email, { message: 'signup.emailRequired' });
    email(path.email, { message: 'signup.emailInvalid' });
    pattern(path.email, EMAIL_REGEX, { message: 'signup.emailInvalid' });
    maxLength(path.email, 50);
    rule(path.email, (address) => this.isTaken(address) && 'signup.emailAlreadyRegistered');
    rule(path.password, (password) =>
      passwordFaults(password)
        .map((key) => this.translation.instant(key))
        .join('\n'),
    );
  });
  /** From a keystroke in the address until its check has ended. */
  protected readonly busy = signal(false);
  protected readonly registering = new Saving();
  protected readonly logoEditionType = editionOf(inject(ActivatedRoute).snapshot);
  protected readonly showSplashAnimation = toSignal(inject(NavigationStateService).isInitialLoad, {
    requireSync: true,
  });

  constructor() {
    const isInField = (address: string) => address === this.signUpForm.email().value();
    this.addressesToCheck
      .pipe(
        debounceTime(DEBOUNCE_MS),
        // The address that is just being registered would come back as taken.
        filter(() => this.busy() || !this.registering.pending()),
        switchMap((address) => this.check(address)),
        filter(({ address }) => isInField(address)),
        takeUntilDestroyed(),
      )
      .subscribe((check) => {
        this.lastCheck.set(check);
        this.busy.set(false);
      });
  }

  protected onEmailInput(field: HTMLInputElement): void {
    this.busy.set(true);
    // A password manager fills the field without ever entering or leaving it.
    if (document.activeElement !== field) this.checkEmail(field.value);
  }

  protected checkEmail(address: string): void {
    this.addressesToCheck.next(address);
  }

  protected nextStep(): void {
    if (this.busy()) return;
    this.registering.submit(
      this.signUpForm,
      ({ email, password }) => {
        const { isAlreadyInKeap } = this.lastCheck();
        this.onboardService.updateUser({ email, password, signInMethod: 'Korvid', isAlreadyInKeap });
        return this.onboardService.signUpEmailPassword(email, password).pipe(
          switchMap((answer) => this.enter(answer)),
          switchMap(() => this.navigateToSlider()),
        );
      },
      { fallback: 'error.unableToProcess' },
    );
  }

  private isTaken(address: string): boolean {
    return !!this.lastCheck().emailExists && this.lastCheck().address === address;
  }

  /** A lost connection says nothing about the address. Registering refuses a taken one anyway. */
  private check(address: string): Observable<AddressCheck> {
    if (!EMAIL_REGEX.test(address)) return of({ address });
    this.busy.set(true);
    return this.onboardService.emailChecker(address).pipe(
      map((answer) => ({ address, isAlreadyInKeap: answer?.isAlreadyInKeap })),
      catchError((failure: unknown) => of({ address, emailExists: cameFromBackEnd(failure) })),
    );
  }

  private enter({ header, body }: RegisterResponse): Observable<unknown> {
    const athleteId = body.response.newlyGeneratedId;
    // Signing in clears the device, and with it the record.
    const record = this.onboardService.user;
    // Enough for the guards to know a new member, should the profile not arrive.
    const profile = { athleteId, onboardingStatus: 'incomplete', onboardingStep: 'REGISTRATION' } as AthleteProfile;
    this.auth.signIn(header.accessToken, { userType: 'athlete', athleteProfile: profile, coachProfile: null });
    this.onboardService.updateUser({ ...record, athleteId });
    return this.profiles.profile().pipe(catchError(() => of(null)));
  }

  private navigateToSlider(): Promise<boolean> {
    const queryParams = {
      specialCoachSettings: JSON.stringify(this.specialCoachSettings()),
      logoEditionType: this.logoEditionType,
    };
    // Opening this page signs out, so the browser's back button must not lead here.
    return this.router.navigate(['/onboard/education-slider'], { queryParams, replaceUrl: true });
  }
}
