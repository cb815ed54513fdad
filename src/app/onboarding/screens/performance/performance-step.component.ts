import {
  afterRenderEffect,
  Component,
  computed,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  untracked,
  viewChild,
} from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { form } from '@angular/forms/signals';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { delay, tap } from 'rxjs';
import { ThresholdHistoryService } from '#assessments/threshold-history.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { answerOf } from '#core/http/answer-of';
import { checkForm, Saving } from '#core/http/saving';
import { TranslationService } from '#core/language/translation.service';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { formatDuration } from '#core/time/format-duration';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { AllowWholeNumbersDirective } from '#library/number-filters/allow-whole-numbers.directive';
import { LeftRightArrowChangeValueComponent } from '#library/stepper/left-right-arrow-change-value.component';
import { TimeFormatMaskDirective } from '#library/time-format-mask/time-format-mask.directive';
import { OnboardService } from '#sign-in/onboard.service';
import { DISCIPLINE_STEPS, DISCIPLINES, performanceRoute } from './disciplines';
import { firstStageOf, statusOnOpening } from './edit-status';
import { PerformanceTimeUtils, QUARTER_HOUR } from './performance-time-utils';
import { valueFault } from './performance-validators';
import type { Discipline, Metric, PerformanceEditStatus, PerformanceScoreRange } from './performance.records';
import { SCORE_PAUSE_MS, ScorePanelComponent } from './score-panel.component';
import { scoreRangesFor } from './score-ranges';

const ONWARD = {
  swim: 'swimPerformance.continueToBike',
  bike: 'bikePerformance.continueToRun',
  run: 'performance.letsReview',
};

/** Asks for the member's ability in one discipline, saves it and shows the score. The progress survives a reload. */
@Component({
  selector: 'app-performance-step',
  imports: [
    FORM_PARTS,
    AllowWholeNumbersDirective,
    LeftRightArrowChangeValueComponent,
    ScorePanelComponent,
    TimeFormatMaskDirective,
    TranslatePipe,
  ],
  templateUrl: './performance-step.component.html',
  styleUrls: ['../step-page.css', './performance-step.component.css'],
})
export class PerformanceStepComponent {
  readonly type = input.required<Discipline>();
  readonly mode = input.required<string>();

  private readonly onboard = inject(OnboardService);
  private readonly history = inject(ThresholdHistoryService);
  private readonly profiles = inject(UserProfileService);
  private readonly messages = inject(MessagesService);
  private readonly translation = inject(TranslationService);
  private readonly router = inject(Router);
  private readonly session = inject(LocalstorageService);
  private readonly title = viewChild.required<ElementRef<HTMLElement>>('title');

  private readonly opened = computed(() => {
    const stored = untracked(() => this.onboard.getPerformanceStatus<PerformanceEditStatus>());
    return statusOnOpening(this.type(), this.mode(), stored);
  });
  protected readonly editStatus = linkedSignal(this.opened);
  protected readonly stage = computed(() => this.editStatus().step);
  protected readonly discipline = computed(() => DISCIPLINE_STEPS[this.type()]);
  protected readonly saving = new Saving();

  protected readonly chosenRange = linkedSignal<unknown, PerformanceScoreRange | null>({
    source: this.opened,
    computation: () => null,
  });
  protected readonly scoreRanges = computed(() => {
    const chosen = this.chosenRange();
    const all = scoreRangesFor(this.type(), this.editStatus().metric);
    return chosen ? [chosen] : all;
  });

  protected readonly field = computed(() => this.discipline().field(this.editStatus(), this.session.athlete()));
  protected readonly form = form(
    linkedSignal(() => ({ value: this.opened().value ?? '' })),
    (path) =>
      rule(path.value, (value) => valueFault(value, this.editStatus(), this.session.athlete(), this.chosenRange())),
  );
  protected readonly showsError = computed(() => {
    const field = this.form.value();
    return field.invalid() && (field.touched() || field.dirty());
  });

  protected readonly heading = computed(() => {
    if (this.stage() === 'longest') return 'performance.longest';
    return `${this.type()}Performance.heading.${this.stage() === 'done' ? 'done' : 'ftp'}`;
  });
  protected readonly subheading = computed(() => {
    if (this.type() === 'swim' && this.showsError()) {
      return this.translation.instant(
        this.mode() === 'manual' ? 'performance.manuallyEnter' : 'swimPerformance.estimate400m',
      );
    }
    if (this.stage() === 'ftp') return this.field().question;
    return this.translation.instant(`${this.type()}Performance.${this.stage()}Sub`);
  });
  protected readonly onward = computed(() => ONWARD[this.type()]);

  protected readonly longest = computed(() => {
    const minutes = this.editStatus().longestTime;
    return {
      text: formatDuration(60 * minutes, 'h:mm'),
      canFall: minutes > QUARTER_HOUR,
      canRise: minutes < this.discipline().longest.most,
    };
  });

  /**
   * Refreshes the cached profile, from which all three steps take e-mail address, weight and units. Only the first
   * step, the swim, does this.
   */
  protected readonly profile = rxResource({
    params: () => this.type() === 'swim' || undefined,
    stream: () => this.profiles.profile().pipe(tap({ error: () => this.reportUnreadProfile() })),
  });

  protected readonly newestAssessment = rxResource({
    params: () => (this.stage() === 'done' && !this.editStatus().assessment ? this.type() : undefined),
    stream: ({ params }) => this.history.getMostRecentAssess(params).pipe(delay(SCORE_PAUSE_MS)),
  });
  private readonly fetchedAssessment = answerOf(this.newestAssessment);
  protected readonly assessment = computed(() => this.editStatus().assessment ?? this.fetchedAssessment() ?? null);

  constructor() {
    // After each change of stage, focus the title: the button that was pressed has disappeared with its stage.
    afterRenderEffect(() => {
      this.stage();
      this.title().nativeElement.focus();
    });
  }

  protected setMetric(metric: Metric): void {
    this.updateStatusStorage({ metric, step: 'ftp' });
  }

  protected changeToManual(): void {
    const mode = 'manual';
    this.updateStatusStorage({ mode, step: firstStageOf({ type: this.type(), mode }) });
    void this.router.navigateByUrl(performanceRoute(this.type(), mode));
  }

  protected choseRange(row: PerformanceScoreRange): void {
    if (this.chosenRange()) return;
    this.chosenRange.set(row);
    this.form().reset({ value: row.mid });
  }

  protected refusePoint(typing: InputEvent): void {
    if (typing.data?.includes('.')) typing.preventDefault();
  }

  protected confirmValue(): void {
    if (!this.form.value().value() || !checkForm(this.form)) return;
    this.chosenRange.set(null);
    this.updateStatusStorage({ step: 'longest' });
  }

  protected updateLongestTime(increase: boolean): void {
    const change = increase ? PerformanceTimeUtils.incrementLongestTime : PerformanceTimeUtils.decrementLongestTime;
    this.editStatus.update((status) => ({ ...status, longestTime: change(status.longestTime) }));
  }

  protected save(): void {
    this.saving.run(() => this.discipline().save(this.onboard, this.editStatus(), this.session.athlete()), {
      // Discard the former assessment: its score belongs to earlier answers.
      done: () => this.updateStatusStorage({ step: 'done', assessment: null }),
    });
  }

  protected moveOn(): void {
    void this.router.navigateByUrl(performanceRoute(DISCIPLINES[DISCIPLINES.indexOf(this.type()) + 1] ?? 'review'));
  }

  protected goBack(): void {
    const first = firstStageOf(this.editStatus());
    if (this.stage() === first) return void this.router.navigateByUrl(performanceRoute(this.type()));
    if (this.chosenRange()) return this.chosenRange.set(null);

    this.saving.clear();
    this.form().reset({ value: '' });
    this.updateStatusStorage({ step: first });
  }

  private updateStatusStorage(changes: Partial<PerformanceEditStatus>): void {
    const value = this.form.value().value().trim();
    this.editStatus.set({ ...this.editStatus(), value, assessment: this.assessment(), ...changes });
    this.onboard.setPerformanceStatus(this.editStatus());
  }

  private reportUnreadProfile(): void {
    this.messages.defaultErrorModalMessage(this.translation.instant('error.unableToFetchProfile'));
  }
}
