import { Component, DestroyRef, effect, type ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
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
import { cameFromBackEnd, serverMessageOf } from '#core/http/failures';
import { IconComponent } from '#core/icons/icon.component';
import { LocalstorageService } from '#core/session/localstorage.service';
import { OnboardService } from '#sign-in/onboard.service';

const SUCCESS_MS = 10_000;
const GENERAL_ERROR = 'Something went wrong. Please try again later.';

/** "unchecked": the back end has not said whether the address is free; it refuses a taken one when it is sent. */
type AddressState = 'valid' | 'invalid' | 'unchecked' | 'used';

/** Sends the verification e-mail again, to the address on file or to one that replaces it. In English only. */
@Component({
  selector: 'app-email-verification-inline',
  imports: [IconComponent],
  templateUrl: './email-verification-inline.component.html',
  styles:
    '.notice, .field { margin-top: var(--s3); } b { overflow-wrap: anywhere; } .is-free { color: var(--success); }',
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
  protected readonly touched = signal(false);
  protected readonly editMode = signal(false);
  protected readonly loading = signal(false);
  protected readonly checkEmailBusy = signal(false);
  protected readonly successMessage = signal('');
  protected readonly errorMessage = signal('');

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
    this.email.set(text.trim());
    this.state.set('unchecked');
    this.typed.next(this.email());
  }

  protected resend(): void {
    this.touched.set(true);
    if (this.loading() || this.state() === 'invalid' || this.state() === 'used') return;
    const email = this.email();
    this.sends.next();
    clearTimeout(this.successTimer);
    this.successMessage.set('');
    this.errorMessage.set('');
    this.loading.set(true);

    this.changeTo(email)
      .pipe(
        concatMap(() => this.onboard.resendverifyemail(email)),
        finalize(() => this.loading.set(false)),
      )
      .subscribe({
        next: ({ confirmationMessage }) => {
          this.successMessage.set(`${confirmationMessage} to ${email}`);
          this.successTimer = setTimeout(() => this.successMessage.set(''), SUCCESS_MS);
        },
        error: (failure) => this.errorMessage.set(serverMessageOf(failure) ?? GENERAL_ERROR),
      });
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
      // After a send the check would find the member's own new address taken.
      takeUntil(this.sends),
      finalize(() => this.checkEmailBusy.set(false)),
    );
  }

  private changeTo(email: string): Observable<unknown> {
    if (this.isOnFile(email)) return of(null);
    return this.onboard.changeEmail(email).pipe(tap(() => this.session.updateAthleteProfile({ email })));
  }
}
