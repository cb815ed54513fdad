import { Component, inject, input, output } from '@angular/core';
import { Router } from '@angular/router';
import { EU_CONSENT_AGREED } from '../constants/app-constants';
import type { DisplayModal } from '../dialogs/dialog.service';
import { MessagesService } from '../dialogs/messages.service';
import { serverMessageOf } from '../http/failures';
import { Saving } from '../http/saving';
import { UserProfileService } from '../profile/user-profile.service';
import { ConsentTextComponent } from './consent-text.component';
import { LegalLinkDirective } from './legal-link.directive';

/** Asks for consent to the transfer of personal data. The dialog is a legal text, so it is in English for everybody. */
@Component({
  selector: 'app-eu-consent-modal',
  imports: [ConsentTextComponent, LegalLinkDirective],
  template: `
    <h2>Consent to Transfer Data</h2>
    @if (!isOnboardingStep()) {
      <p>
        Due to recent change in privacy laws, we're now required to get your consent to transfer data necessary to use
        Korvid.
      </p>
    }
    <p appConsentText></p>
    <footer>
      <button type="button" class="btn btn-primary" [disabled]="saving.pending()" (click)="agree()">I Agree</button>
    </footer>
    <p class="small">
      Visit our <a appLegalLink="terms">Terms of Use</a> and <a appLegalLink="privacy">Privacy Notice</a>
    </p>
  `,
  styles: ':host > p.small { margin-top: var(--s4); }',
  host: { lang: 'en' },
})
export class EuConsentModalComponent {
  private readonly profiles = inject(UserProfileService);
  private readonly messages = inject(MessagesService);
  private readonly router = inject(Router);

  readonly displayModal = input<DisplayModal>();
  /** Whether an onboarding step has opened the dialog. The step then saves the consent itself, on `decision`. */
  readonly isOnboardingStep = input(false);
  readonly decision = output();

  protected readonly saving = new Saving();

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
      failed: (_, cause) => this.messages.defaultErrorModalMessage(serverMessageOf(cause)),
    });
  }
}
