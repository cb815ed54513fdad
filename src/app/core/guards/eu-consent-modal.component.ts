import { Component, inject, input, output } from '@angular/core';
import { Router } from '@angular/router';
import { environment } from '#environment';
import { CommonUtils } from '../common-utils';
import { EU_CONSENT_AGREED } from '../constants/app-constants';
import { DialogService, type DisplayModal } from '../dialogs/dialog.service';
import { serverMessageOf } from '../http/failures';
import { Saving } from '../http/saving';
import { browserWindow } from '../platform/browser-window';
import { UserProfileService } from '../profile/user-profile.service';

/** A legal text: it is in English for everybody. */
@Component({
  selector: 'app-eu-consent-modal',
  template: `
    <h2>Consent to Transfer Data</h2>
    @if (!isOnboardingStep()) {
      <p>
        Due to recent change in privacy laws, we're now required to get your consent to transfer data necessary to use
        Korvid.
      </p>
    }
    <p>
      By Clicking "I agree", you explicitly consent to the transfer of your personal data to the United States. Your
      consent to ongoing international transfers can be withdrawn at any time using the contact mechanisms set out in
      our privacy policy. You should know that the United States' laws may not provide the same level of protection as
      the laws of your home jurisdictions.
    </p>
    <footer>
      <button type="button" class="btn btn-primary" [disabled]="saving.pending()" (click)="agree()">I Agree</button>
    </footer>
    <p class="small">
      Visit our <a [href]="termsUrl" (click)="openOutside($event, termsUrl)">Terms of Use</a> and
      <a [href]="privacyUrl" (click)="openOutside($event, privacyUrl)">Privacy Notice</a>
    </p>
  `,
  styles: ':host > p.small { margin-top: var(--s4); }',
  host: { lang: 'en' },
})
export class EuConsentModalComponent {
  private readonly profiles = inject(UserProfileService);
  private readonly dialogs = inject(DialogService);
  private readonly router = inject(Router);

  readonly displayModal = input<DisplayModal>();
  /** During onboarding the consent is saved with the step, by whoever listens to `decision`. */
  readonly isOnboardingStep = input(false);
  readonly decision = output();

  protected readonly saving = new Saving();
  protected readonly termsUrl = environment.TERMS_URL;
  protected readonly privacyUrl = environment.PRIVACY_URL;

  protected agree(): void {
    if (this.isOnboardingStep()) {
      this.decision.emit();
      this.displayModal()?.hide();
      return;
    }
    this.saving.run(() => this.profiles.setMemberSecurity({ euConsentAgreed: EU_CONSENT_AGREED }), {
      done: () => {
        this.displayModal()?.hide();
        void this.router.navigateByUrl('/');
      },
      failed: (_, cause) => CommonUtils.defaultErrorModalMessage(this.dialogs, serverMessageOf(cause)),
    });
  }

  protected openOutside(event: Event, url: string): void {
    event.preventDefault();
    browserWindow.open(url, '_system');
  }
}
