import { computed, DestroyRef, Directive, inject, type OnInit, output, signal } from '@angular/core';
import { MessagesService } from '#core/dialogs/messages.service';
import { serverMessageOf } from '#core/http/failures';
import { TranslateHolder } from '#core/language/translate-holder';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { OnboardSharedService } from '#sign-in/onboard-shared.service';
import type {
  AssistantAnswers,
  AssistantControl,
  AssistantStepId,
  RangeSelectionItem,
  StepReport,
} from './assistant-control';
import type { AssistantScript } from './assistant-script';
import { getNextAssistantStep } from './step-machine';
import { stepsOf } from './steps';

/**
 * The base of the chats that calculate a score, one for each discipline. After the last question, the answers are saved
 * even if the chat is closed.
 */
@Directive({ host: { style: 'display: contents' } })
export abstract class QorScoreAssistant implements OnInit {
  private readonly messages = inject(MessagesService);
  private readonly lifetime = inject(DestroyRef);
  private readonly session = inject(LocalstorageService);
  private readonly shared = inject(OnboardSharedService);
  private readonly userProfile = inject(UserProfileService);

  readonly back = output();
  readonly close = output();
  readonly navigateToDashboard = output();

  protected abstract readonly script: AssistantScript;
  private readonly answers: AssistantAnswers = {};

  protected readonly controls = signal<readonly AssistantControl[]>([]);
  protected readonly showLoading = signal(false);
  /** Why the current step has failed, or an empty string if it hasn't. */
  protected readonly failure = signal('');
  protected readonly currentStep = computed(() => this.controls().at(-1));
  protected readonly importantMessage = computed(() => this.controls().findLast((step) => step.shouldShowOnTop));

  /**
   * Whether closing the chat would lose answers. After the last question they are saved anyway, unless the save fails.
   */
  readonly holdsAnswers = computed(() => {
    const isAnswered = (id: AssistantStepId) =>
      this.controls().some((step) => step.uniqueName === id && step.selectedValue);
    return isAnswered('MEASUREMENT_STEP') && (!isAnswered('LONG_DURATION_STEP') || !!this.failure());
  });

  ngOnInit(): void {
    this.append(stepsOf(this.script).introduction());
  }

  protected onValueSelected({ uniqueName, selectedValue }: StepReport): void {
    const step = this.currentStep();
    if (!step || step.uniqueName !== uniqueName || this.showLoading()) return;
    if (uniqueName === 'GO_TO_DASH_BOARD_LINK_STEP') this.navigateToDashboard.emit();
    else void this.goOnFrom(step, selectedValue);
  }

  protected tryAgain(): void {
    const step = this.currentStep();
    if (step) void this.goOnFrom(step, step.selectedValue);
  }

  private append(step: AssistantControl): void {
    this.controls.update((steps) => [...steps, step]);
    if (step.uniqueName === 'QOR_SCORE_GENERATION_COMPLETED') this.spreadScore();
    if (step.waitForUserResponseOrApiResponse) this.showLoading.set(false);
    else void this.goOnFrom(step, null);
  }

  private spreadScore(): void {
    // Reload the profile, to update the scores in the side bar. If this fails, the next reload updates them.
    this.userProfile.profile().subscribe({ error: () => undefined });
    // If the chat is closed by now, the checklist has reloaded, but perhaps before the save. So let it reload again.
    if (this.lifetime.destroyed) this.shared.completeSection(`${this.script.discipline}QorScore`);
  }

  private async goOnFrom(step: AssistantControl, selectedValue: RangeSelectionItem | null): Promise<void> {
    const reported = { ...step, selectedValue, inputs: { ...step.inputs, selectedValue } };
    this.controls.update((steps) => steps.with(-1, reported));
    this.showLoading.set(true);
    this.failure.set('');
    try {
      const next = await getNextAssistantStep(this.script, reported, this.answers, this.session, this.shared);
      if (next) this.append(next);
    } catch (cause) {
      this.showLoading.set(false);
      this.failure.set(serverMessageOf(cause) ?? TranslateHolder.instant('error.somethingWrongTryAgain'));
      const message = TranslateHolder.instant('qorScoreAssistant.stepFailed', { step: step.uniqueName });
      this.messages.defaultErrorModalMessage(message);
    }
  }
}
