import { Component, DestroyRef, effect, type ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { form } from '@angular/forms/signals';
import {
  catchError,
  concatMap,
  finalize,
  map,
  type Observable,
  of,
  Subject,
  switchMap,
  takeUntil,
  tap,
  timer,
} from 'rxjs';
import { DEBOUNCE_MS, EMAIL_REGEX } from '#core/constants/app-constants';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { cameFromBackEnd } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { LocalstorageService } from '#core/session/localstorage.service';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { OnboardService } from '#sign-in/onboard.service';

const SUCCESS_MS = 10_000;
const GENERAL_ERROR = 'Something went wrong. Please try again later.';

/**
 * Whether the typed address can be used. "unchecked" means that the back end hasn't said yet whether the address
 * belongs to another member. If it does, the back end refuses to save the address.
 */
type AddressState = 'valid' | 'invalid' | 'unchecked' | 'used';

const PROBLEMS: Partial<Record<AddressState, string>> = {
  invalid: 'Please verify your email',
  used: 'Email is already in use',
};

/** Sends the verification e-mail again, to the stored address or to a new one that replaces it. In English only. */
@Component({
  selector: 'app-email-verification-inline',
  imports: [FORM_PARTS, IconComponent],
  templateUrl: './email-verification-inline.component.html',
  styles:
    '.notice, form, lib-save-error { margin-top: var(--s3); } b { overflow-wrap: anywhere; } svg.is-free { color: var(--success); }',
  host: { lang: 'en' },
})
export class EmailVerificationInlineComponent {
  private readonly session = inject(LocalstorageService);
  private readonly onboard = inject(OnboardService);
  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');
  private readonly typed = new Subject<string>();
  private readonly sends = new Subject<void>();
  private successTimer?: ReturnType<typeof setTimeout>;

  readonly displayModal = input.required<DisplayModal>();

  protected readonly email = signal(this.session.athlete().email ?? '');
  protected readonly state = signal<AddressState>('valid');
  protected readonly address = form(this.email, (path) => rule(path, () => PROBLEMS[this.state()]));
  protected readonly editMode = signal(false);
  protected readonly saving = new Saving();
  protected readonly checkEmailBusy = signal(false);
  protected readonly successMessage = signal('');

  constructor() {
    this.typed
      .pipe(
        switchMap((address) => this.availability(address)),
        takeUntilDestroyed(),
      )
      .subscribe((state) => this.state.set(state));
    effect(() => this.field()?.nativeElement.focus());
    inject(DestroyRef).onDestroy(() => clearTimeout(this.successTimer));
  }

  protected checkEmail(text: string): void {
    this.state.set('unchecked');
    this.typed.next(text.trim());
  }

  protected resend(): void {
    const email = this.email().trim();
    this.saving.submit(this.address, () => this.sendTo(email), {
      done: (answer) => {
        this.successMessage.set(`${answer?.confirmationMessage ?? 'Verification email sent'} to ${email}`);
        this.successTimer = setTimeout(() => this.successMessage.set(''), SUCCESS_MS);
      },
      fallback: GENERAL_ERROR,
    });
  }

  private sendTo(email: string) {
    this.sends.next();
    clearTimeout(this.successTimer);
    this.successMessage.set('');
    return this.changeTo(email).pipe(concatMap(() => this.onboard.resendverifyemail(email)));
  }

  private isOnFile(address: string): boolean {
    return address.toLowerCase() === this.session.athlete().email?.toLowerCase();
  }

  private availability(address: string): Observable<AddressState> {
    if (this.isOnFile(address)) return of('valid');
    if (!EMAIL_REGEX.test(address)) return of('invalid');
    return timer(DEBOUNCE_MS).pipe(
      tap(() => this.checkEmailBusy.set(true)),
      concatMap(() => this.onboard.emailChecker(address)),
      map((): AddressState => 'valid'),
      catchError((failure) => of<AddressState>(cameFromBackEnd(failure) ? 'used' : 'unchecked')),
      // Stop the check when the e-mail is sent. Otherwise, it would report the member's own new address as taken.
      takeUntil(this.sends),
      finalize(() => this.checkEmailBusy.set(false)),
    );
  }

  private changeTo(email: string): Observable<unknown> {
    if (this.isOnFile(email)) return of(null);
    return this.onboard.changeEmail(email).pipe(tap(() => this.session.updateAthleteProfile({ email })));
  }
}
