import { DestroyRef, inject, Service } from '@angular/core';
import { catchError, firstValueFrom, of, timer } from 'rxjs';
import { DialogService } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { isTrue } from '#core/flag';
import { TranslateHolder } from '#core/language/translate-holder';
import { AthleteProfileService } from '#core/profile/athlete-profile.service';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { ToastService } from '#core/toast/toast.service';
import { OnboardSharedService } from '#sign-in/onboard-shared.service';
import { OnboardService } from '#sign-in/onboard.service';
import type { LandingPageStatus } from '#sign-in/onboarding.records';
import { RegistrationCompletionService } from '../../registration-completion.service';
import { scoreIn } from './checklist-rules';
import { ChecklistStore } from './checklist-store';
import { OnboardCompletingRegistrationComponent } from './closing/onboard-completing-registration.component';
import { StartTrainingModalComponent } from './closing/start-training-modal.component';

const BEFORE_SLIDES_MS = 1000;

/** Moves the member on to the next stage of onboarding when the status allows it, and opens the dialogs that follow. */
@Service({ autoProvided: false })
export class ChecklistTransitions {
  private readonly store = inject(ChecklistStore);
  private readonly session = inject(LocalstorageService);
  private readonly profiles = inject(UserProfileService);
  private readonly picture = inject(AthleteProfileService).ownImage;
  private readonly onboard = inject(OnboardService);
  private readonly channels = inject(OnboardSharedService);
  private readonly completion = inject(RegistrationCompletionService);
  private readonly dialogs = inject(DialogService);
  private readonly messages = inject(MessagesService);
  private readonly toasts = inject(ToastService);
  private readonly screen = inject(DestroyRef);

  /** These two flags prevent a transition from starting again when the status is loaded once more in the meantime. */
  private isLeavingProfile = false;
  private hasStartedCompletion = false;

  async checkForOnboardingStatus(status: LandingPageStatus): Promise<void> {
    const { onboardingStatus } = status;
    if (onboardingStatus === 'REGISTRATION' && isTrue(status.physicalInformationCompleted)) {
      if (!this.isLeavingProfile) await this.goOnToScores();
    } else if (onboardingStatus !== 'COMPLETED' && scoreIn(status.runQorScore)) {
      if (this.hasStartedCompletion) return;
      void this.completeRegistration();
      this.showCompletingRegistrationModalWizardAsAModal(status);
    } else if (onboardingStatus !== 'REGISTRATION' && !this.session.athlete().email) {
      this.profiles
        .profile()
        .pipe(catchError(() => of(null)))
        .subscribe();
    }
  }

  private async goOnToScores(): Promise<void> {
    this.isLeavingProfile = true;
    await this.completeBasicProfile();
    await firstValueFrom(timer(BEFORE_SLIDES_MS));
    this.isLeavingProfile = false;
    if (this.screen.destroyed) return;
    const { QorScoresEducationModalComponent } =
      await import('#scores/widgets/education-slides/qor-scores-education-modal.component');
    this.dialogs.inTurn(() => {
      if (this.screen.destroyed) return;
      this.dialogs.open(QorScoresEducationModalComponent, {
        inputs: { isKorvid: true },
        panelClass: 'qor-score-education-modal',
        animated: false,
      });
    });
  }

  private async completeBasicProfile(): Promise<void> {
    this.markProfileBusy(true);
    const request = this.onboard.completeBasicProfile(Number(this.session.memberId()));
    const answer = await firstValueFrom(request).catch(() => undefined);
    this.markProfileBusy(false);
    if (answer?.confirmationMessage) this.store.reloads.next('status');
    else this.messages.defaultErrorModalMessage();
  }

  private markProfileBusy(isBusy: boolean): void {
    this.store.isCompletingProfile.set(isBusy);
    this.store.announce('physicalAttributes');
  }

  private async completeRegistration(): Promise<void> {
    this.hasStartedCompletion = true;
    this.store.announce('runQorScore');
    try {
      const request = this.onboard.completeAthleteRegistration(Number(this.session.memberId()));
      await firstValueFrom(this.completion.complete(request));
      this.completion.reportCompleted().subscribe();
      this.channels.completeRegistrationAPI(true);
      if (this.screen.destroyed)
        this.toasts.show(
          TranslateHolder.instant('lib.onboardCompletingRegistration.progressInfoText.operationCompletion'),
        );
      await firstValueFrom(this.completion.inviteToCommunity());
    } catch {
      this.hasStartedCompletion = false;
      this.store.hasFailed.set(true);
      this.channels.completeRegistrationAPI(false);
      this.messages.defaultErrorModalMessage();
    }
    this.store.announce('runQorScore');
  }

  private showCompletingRegistrationModalWizardAsAModal(status: LandingPageStatus): void {
    const qorScore = {
      swim: scoreIn(status.swimQorScore),
      bike: scoreIn(status.bikeQorScore),
      run: scoreIn(status.runQorScore),
    };
    const dialog = this.dialogs.open(OnboardCompletingRegistrationComponent, {
      inputs: { qorScore, profileIconUrl: this.picture() },
      panelClass: 'completing-registration-modal',
      isBusy: () => true,
      dimsPage: false,
      animated: false,
    });
    dialog.instance.onboardingComplete.subscribe(() => {
      dialog.hide();
      this.showStartTrainingModal();
    });
  }

  private showStartTrainingModal(): void {
    this.dialogs
      .open(StartTrainingModalComponent, { panelClass: 'start-training-modal', animated: false })
      .hidden.subscribe(() => this.store.reloads.next('status'));
  }
}
