import { effect, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, filter, map, Subject, switchMap } from 'rxjs';
import { DialogService, type DisplayModal } from '../dialogs/dialog.service';
import { isTrue } from '../flag';
import { UserProfileService } from '../profile/user-profile.service';
import { LocalstorageService } from '../session/localstorage.service';
import { EuConsentModalComponent } from './eu-consent-modal.component';

/**
 * Asks members for their consent to the transfer of personal data. Opens at most one dialog, and closes it when the
 * member who was asked is no longer signed in.
 */
@Service()
export class EuConsentService {
  private readonly session = inject(LocalstorageService);
  private readonly profiles = inject(UserProfileService);
  private readonly dialogs = inject(DialogService);
  private readonly checks = new Subject<string>();
  private question?: { token: string; dialog: DisplayModal };

  constructor() {
    this.checks
      .pipe(
        switchMap((token) =>
          this.profiles.getMemberSecurity().pipe(
            filter((security) => !isTrue(security?.euConsentAgreed) && token === this.session.getAccessToken()),
            map(() => token),
            // Ignore the failure: the next page with `euConsentGuard` checks again.
            catchError(() => EMPTY),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((token) => this.ask(token));

    effect(() => {
      if (this.session.getAccessToken() !== this.question?.token) this.question?.dialog.hide();
    });
  }

  /** Asks for the consent if it is missing. An acting coach can't agree in the athlete's name, and isn't asked. */
  askIfMissing(): void {
    const token = this.session.getAccessToken();
    if (token && !this.question && !this.session.actsAsAthlete()) this.checks.next(token);
  }

  private ask(token: string): void {
    const dialog = this.dialogs.open(EuConsentModalComponent, {
      backdrop: 'static',
      keyboard: false,
      outlivesPage: true,
    });
    this.question = { token, dialog };
    dialog.hidden.subscribe(() => (this.question = undefined));
  }
}
