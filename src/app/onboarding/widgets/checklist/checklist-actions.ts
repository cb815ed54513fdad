import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import type { AssessedDiscipline } from '#assessments/assessment.records';
import { CommonUtils } from '#core/common-utils';
import { AddRaceStatus, COACH_CONNECT_URL } from '#core/constants/app-constants';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import { DialogService } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { serverMessageOf } from '#core/http/failures';
import { ownPath } from '#core/outside/addresses';
import { holdsReturn } from '#devices/exchange-returns';
import { openConnectADevice } from '#devices/widgets/connect-a-device/open-connect-a-device';
import { RacesService } from '#schedule/races.service';
import { showAddARaceModal } from '#schedule/widgets/add-race/add-race-dialog';
import type { ManualEntryDialog } from '#scores/widgets/manual-entry/manual-entry-dialog';
import { OnboardSharedService } from '#sign-in/onboard-shared.service';
import { referredByCoachModal } from '../add-a-coach/referred-by-coach-modal.component';
import { ChecklistStore } from './checklist-store';
import type { EntryKey } from './checklist.records';

const SCORE_TITLES = { swim: 'SwimQor', bike: 'BikeQor', run: 'RunQor' };
const STEP_DIALOG = { panelClass: 'modal-top-unset', animated: false };

/**
 * Runs the actions behind the buttons of the checklist's entries, such as opening a dialog, and handles the results.
 */
@Service({ autoProvided: false })
export class ChecklistActions {
  private readonly store = inject(ChecklistStore);
  private readonly channels = inject(OnboardSharedService);
  private readonly dialogs = inject(DialogService);
  private readonly messages = inject(MessagesService);
  private readonly loader = inject(DialogLoader);
  private readonly router = inject(Router);
  private showsDevices = false;

  private readonly actions: Record<EntryKey, () => unknown> = {
    personalInfo: () => this.openPersonalInfo(),
    physicalAttributes: () => this.openPhysicalAttributes(),
    swimQorScore: () => this.openQorScoreCalculationSelection('swim'),
    bikeQorScore: () => this.openQorScoreCalculationSelection('bike'),
    runQorScore: () => this.openQorScoreCalculationSelection('run'),
    verifyEmail: () => this.store.resendEmail(),
    connectADevice: () => this.openDevices(),
    addACoach: () => this.showAddACoachModel(),
    addARace: () => showAddARaceModal(this.loader, { animated: false }),
  };

  constructor() {
    const screen = inject(DestroyRef);
    this.channels
      .getInitiateStepFromOnBoardCard()
      .pipe(takeUntilDestroyed())
      .subscribe((key) => this.actionButtonClicked(key as EntryKey));
    inject(ActivatedRoute)
      .queryParamMap.pipe(filter(holdsReturn), takeUntilDestroyed())
      .subscribe(() => this.dialogs.inTurn(() => !screen.destroyed && this.openDevices()));
    inject(RacesService)
      .getAddRaceState()
      .pipe(
        filter(({ status }) => status === AddRaceStatus.COMPLETED),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.channels.completeSection('addARace'));
  }

  actionButtonClicked(key: EntryKey): void {
    this.store.announce(key);
    this.actions[key]?.();
  }

  private async openPersonalInfo(): Promise<void> {
    const code = import('../personal-details/basic-information.component');
    await this.loader.open(
      code.then((m) => m.BasicInformationComponent),
      STEP_DIALOG,
    );
  }

  private async openPhysicalAttributes(): Promise<void> {
    const code = import('../personal-details/physical-attributes.component');
    const preferredMeasurementSystem = this.store.status()?.country === 'US' ? 'standard' : 'metric';
    await this.loader.open(
      code.then((m) => m.PhysicalAttributesComponent),
      { ...STEP_DIALOG, inputs: { preferredMeasurementSystem } },
    );
  }

  private async openQorScoreCalculationSelection(discipline: AssessedDiscipline): Promise<void> {
    const code = import('#scores/widgets/calculation-choice/qor-score-calculation.component');
    const choice = await this.loader.ask(
      code.then((m) => m.QorScoreCalculationComponent),
      { inputs: { title: SCORE_TITLES[discipline] }, animated: false },
      (instance, modalRef) => {
        modalRef.update({ modalRef });
        return instance.qorScoreManualSelected;
      },
    );
    if (choice === 'QOR_SCORE_ASSISTANT') await this.openAssistant(discipline);
    if (choice === 'MANUAL') await this.openManualEntry(discipline);
  }

  private async openAssistant(discipline: AssessedDiscipline): Promise<unknown> {
    const type = SCORE_TITLES[discipline].toLowerCase();
    if (CommonUtils.isMobile())
      return this.router.navigate(['/onboard/qor-score-assistant'], { queryParams: { type } });

    const code = import('../score-assistant/qor-score-assistant-page.component');
    const dialog = await this.loader.open(
      code.then((m) => m.QorScoreAssistantPageComponent),
      {
        inputs: { type, isModal: true, sectionKey: `${discipline}QorScore` },
        panelClass: 'qor-score-assistant-desktop',
        // An accidental click outside the chat must not close it, as its answers would be lost.
        backdrop: 'static',
        holdsEntries: (page) => page.holdsAnswers(),
        animated: false,
      },
    );
    // Reload the checklist even if the dialog was closed early: the chat saves the score before its last step.
    return dialog?.hidden.subscribe(() => this.store.reloads.next('profile and status'));
  }

  private async openManualEntry(discipline: AssessedDiscipline): Promise<void> {
    const code = import('#scores/widgets/manual-entry/manual-entry-modals');
    const dialog = await this.loader.open<ManualEntryDialog>(
      code.then((m) => m.MANUAL_ENTRY_MODALS[discipline]),
      {
        ...STEP_DIALOG,
        inputs: { preferredMeasurementSystem: this.store.status()?.measurementSystem },
      },
    );
    dialog?.instance.onBack.subscribe(() => void this.openQorScoreCalculationSelection(discipline));
  }

  /** Opens the device dialog. Does nothing if it is still open, as it may be after a return to the phone app. */
  private async openDevices(): Promise<void> {
    if (this.showsDevices) return;
    this.showsDevices = true;
    const dialog = await openConnectADevice(this.loader, () => this.channels.completeSection('connectADevice'));
    if (dialog) await firstValueFrom(dialog.hidden);
    this.showsDevices = false;
  }

  private async showAddACoachModel(): Promise<void> {
    const code = import('../add-a-coach/coach-connect.component').then((m) => m.CoachConnectComponent);
    const choice = await this.loader.ask(code, { animated: false }, (instance) => instance.coachConnectSelected);
    if (choice === 'FIND_A_COACH') this.findACoach();
    if (choice !== 'REFERRED_BY_COACH') return;

    const { instance } = referredByCoachModal(this.dialogs);
    instance.onSave.subscribe(() => this.store.reloads.next('profile and status'));
    instance.onError.subscribe((cause) => this.messages.defaultErrorModalMessage(serverMessageOf(cause)));
    instance.onBack.subscribe(() => void this.showAddACoachModel());
  }

  /**
   * Opens the list of coaches. `COACH_CONNECT_URL` is the address of a separate site, or the path of one of our own
   * pages.
   */
  private findACoach(): void {
    const page = ownPath(COACH_CONNECT_URL);
    if (page) void this.router.navigateByUrl(page);
    else CommonUtils.redirectToCoachConnect();
  }
}
