import { Component, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { email, form, pattern, required } from '@angular/forms/signals';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, debounceTime, filter, map, type Observable, of, Subject, switchMap, throwError } from 'rxjs';
import { DEBOUNCE_MS, EMAIL_REGEX } from '#core/constants/app-constants';
import { cameFromBackEnd, ErrorCode, errorCodeOf } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { TranslationService } from '#core/language/translation.service';
import { NavigationStateService } from '#core/platform/navigation-state.service';
import type { AthleteProfile } from '#core/profile/profile.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { AuthService } from '#core/session/auth.service';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { OnboardService } from '#sign-in/onboard.service';
import type { OnboardingUser, RegisterResponse, SpecialCoachSettings } from '#sign-in/onboarding.records';
import { EntryPageComponent } from '#sign-in/widgets/page-frame/entry-page.component';
import { PasswordFieldComponent } from '#sign-in/widgets/page-frame/password-field.component';
import { TeamLogoComponent } from '#sign-in/widgets/page-frame/team-logo.component';
import { passwordFaults } from './password-faults';
import { editionOf, referralOf } from './sign-up-link';

/** The maximum length of an e-mail address that the back end accepts. */
const LONGEST_EMAIL = 100;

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
  private readonly route = inject(ActivatedRoute);
  private readonly addressesToCheck = new Subject<string>();
  /** The address whose registration got no answer. A check may find it taken because of that very registration. */
  private readonly doubted = signal('');
  private readonly lastCheck = signal<AddressCheck>({ address: '' });

  protected readonly signUpForm = form(signal({ email: '', password: '' }), (path) => {
    required(path.email, { message: 'signup.emailRequired' });
    email(path.email, { message: 'signup.emailInvalid' });
    pattern(path.email, EMAIL_REGEX, { message: 'signup.emailInvalid' });
    // Refuse an address that is too long. If it were cut off, it could be somebody else's.
    rule(path.email, (address) => address.length > LONGEST_EMAIL && 'signup.emailTooLong');
    rule(path.email, (address) => this.isTaken(address) && this.takenMessage());
    rule(path.password, (password) =>
      passwordFaults(password)
        .map((key) => this.translation.instant(key))
        .join('\n'),
    );
  });
  /** Whether the entered address still has to be checked. */
  protected readonly busy = signal(false);
  protected readonly registering = new Saving();
  protected readonly logoEditionType = editionOf(this.route.snapshot);
  protected readonly showSplashAnimation = toSignal(inject(NavigationStateService).isInitialLoad, {
    requireSync: true,
  });

  constructor() {
    const isInField = (address: string) => address === this.signUpForm.email().value();
    this.addressesToCheck
      .pipe(
        debounceTime(DEBOUNCE_MS),
        // Skip an address that is being registered, as the check would find it taken.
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
    // A password manager fills the field without focusing it, so no `blur` event will start the check.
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
        // Read the referral from this page's URL, not from the storage: another tab may have stored the link of another
        // coach there.
        const record = { ...referralOf(this.route.snapshot), email, signInMethod: 'Korvid' as const, isAlreadyInKeap };
        return this.register(record, password).pipe(
          switchMap((answer) => this.enter(answer, record)),
          switchMap(() => this.navigateToSlider()),
        );
      },
      {
        fallback: 'error.unableToProcess',
        failed: (_text, cause) => this.doubted.set(cameFromBackEnd(cause) ? '' : this.signUpForm.email().value()),
      },
    );
  }

  private isTaken(address: string): boolean {
    return !!this.lastCheck().emailExists && this.lastCheck().address === address && address !== this.doubted();
  }

  /**
   * Returns the message key for an address that is already registered. If the visitor has followed a coach's link, the
   * message explains how a member adds that coach.
   */
  private takenMessage(): string {
    const { coachId, coachOnBoardRelativeUrl } = referralOf(this.route.snapshot);
    return coachId || coachOnBoardRelativeUrl ? 'signup.addCoachInstead' : 'signup.emailAlreadyRegistered';
  }

  /** Checks whether the address is free. Assumes so if the connection is lost, since registering checks it again. */
  private check(address: string): Observable<AddressCheck> {
    if (!EMAIL_REGEX.test(address)) return of({ address });
    this.busy.set(true);
    return this.onboardService.emailChecker(address).pipe(
      map((answer) => ({ address, isAlreadyInKeap: answer?.isAlreadyInKeap })),
      catchError((failure: unknown) => of({ address, emailExists: cameFromBackEnd(failure) })),
    );
  }

  /** Registers the member. If the answer is lost, a sign-in with the same password shows whether the account exists. */
  private register(record: OnboardingUser & { email: string }, password: string): Observable<RegisterResponse> {
    const { email } = record;
    const signIn = () =>
      this.onboardService.signIn({ userName: email, password }).pipe(
        map(({ header, body }) => {
          const newlyGeneratedId = body.response.athleteProfile!.athleteId;
          return { header, body: { response: { newlyGeneratedId } } };
        }),
        catchError((refusal: unknown) =>
          errorCodeOf(refusal) === ErrorCode.LOGIN_MISMATCH ? of(undefined) : throwError(() => refusal),
        ),
      );
    const request = this.onboardService.signUpEmailPassword(email, password, record);
    return this.registering.once.send({ email, password }, request, signIn);
  }

  private enter({ header, body }: RegisterResponse, record: OnboardingUser): Observable<unknown> {
    const athleteId = body.response.newlyGeneratedId;
    // If the profile can't be read, these fields are enough for the guards to recognise a new member.
    const profile = { athleteId, onboardingStatus: 'incomplete', onboardingStep: 'REGISTRATION' } as AthleteProfile;
    this.auth.signIn(header.accessToken, { userType: 'athlete', athleteProfile: profile, coachProfile: null });
    this.onboardService.updateUser({ ...record, athleteId, password: '' });
    return this.profiles.profile().pipe(catchError(() => of(null)));
  }

  private navigateToSlider(): Promise<boolean> {
    const queryParams = {
      specialCoachSettings: JSON.stringify(this.specialCoachSettings()),
      logoEditionType: this.logoEditionType,
    };
    // Replace this page in the history, since a step back to it would only be redirected.
    return this.router.navigate(['/onboard/education-slider'], { queryParams, replaceUrl: true });
  }
}
