import { afterNextRender, Component, computed, inject, input, viewChild } from '@angular/core';
import { getOnboardingRoute } from '#core/common-utils';
import { type DisplayModal, DialogService } from '#core/dialogs/dialog.service';
import { closeOnBack } from '#core/dialogs/layers';
import { SupportUtils } from '#core/outside/support-utils';
import { injectWayUp } from '#core/platform/way-up';
import type { QorScoreAssistant } from '#scores/widgets/assistant/qor-score-assistant';
import {
  BikeQorScoreAssistantComponent,
  RunQorScoreAssistantComponent,
  SwimQorScoreAssistantComponent,
} from '#scores/widgets/assistant/qor-score-assistants.component';
import { OnboardSharedService } from '#sign-in/onboard-shared.service';

const TYPES = ['swimqor', 'bikeqor', 'runqor'];

/** Shows one discipline's score assistant: as a page on a phone, as a dialog over the checklist in a wider window. */
@Component({
  selector: 'app-qor-score-assistant-page',
  imports: [BikeQorScoreAssistantComponent, RunQorScoreAssistantComponent, SwimQorScoreAssistantComponent],
  template: `
    @switch (type()) {
      @case ('swimqor') {
        <app-swim-qor-score-assistant
          #chat
          (back)="back()"
          (navigateToDashboard)="navigateToDashboard()"
          (close)="onClose()"
        />
      }
      @case ('bikeqor') {
        <app-bike-qor-score-assistant
          #chat
          (back)="back()"
          (navigateToDashboard)="navigateToDashboard()"
          (close)="onClose()"
        />
      }
      @case ('runqor') {
        <app-run-qor-score-assistant
          #chat
          (back)="back()"
          (navigateToDashboard)="navigateToDashboard()"
          (close)="onClose()"
        />
      }
    }
  `,
  styles: '@media (min-width: 576px) { :host(.is-page) { margin: var(--s4) auto; } }',
  host: { class: 'dialog assistant', '[class.is-page]': '!isModal()', '[hidden]': '!hasAssistant()' },
})
export class QorScoreAssistantPageComponent {
  private readonly wayUp = injectWayUp();
  private readonly shared = inject(OnboardSharedService);
  private readonly dialogs = inject(DialogService);

  /** The assistant to show, one of `TYPES`. On a page it comes from the URL. */
  readonly type = input<string>();
  readonly isModal = input(false);
  /** The key of the checklist's entry that the dialog reports as complete. */
  readonly sectionKey = input('');
  readonly displayModal = input<DisplayModal>();

  private readonly chat = viewChild<QorScoreAssistant>('chat');
  readonly holdsAnswers = computed(() => !!this.chat()?.holdsAnswers());
  protected readonly hasAssistant = computed(() => TYPES.includes(this.type() ?? ''));

  /**
   * Lets the next step back leave the page. Without this call, the browser's back button first asks whether to discard
   * the answers, if there are any. In a dialog, the dialog service asks.
   */
  private readonly allowBack = closeOnBack(
    () => !this.isModal() && this.holdsAnswers(),
    async () => (await this.dialogs.mayDiscard()) && this.onClose(),
    () => true,
  );

  constructor() {
    const support = inject(SupportUtils);
    afterNextRender(() => support.showOrhideSupportButton(false));
  }

  protected back(): void {
    this.navigateToDashboard();
  }

  protected navigateToDashboard(): void {
    if (this.isModal()) this.shared.completeSection(this.sectionKey());
    this.onClose();
  }

  protected onClose(): void {
    if (this.isModal()) return this.displayModal()?.hide();
    this.allowBack();
    this.wayUp(getOnboardingRoute());
  }
}
