import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { SEASON_WEEKS_PER_ROW, SEASON_WEEKS_PER_ROW_MOBILE } from '#core/constants/app-constants';
import { WEEKLY_SUMMARY_ROUTE } from '#core/constants/routes';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import { isTrue } from '#core/flag';
import { latestOf, readAgain } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { sameId } from '#core/ids';
import { ViewportService } from '#core/platform/viewport.service';
import { injectWayUp } from '#core/platform/way-up';
import { MemberDatePipe } from '#core/time/member-date';
import { ToastService } from '#core/toast/toast.service';
import { FooterComponent } from '#library/footer/footer.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { LoadingOverlayComponent } from '#library/loaders/loading-overlay.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import { ActionRunner } from '#schedule/actions/action-runner';
import { parsePlan } from '#schedule/season-plan';
import { SeasonPlannerService } from '#schedule/season-planner.service';
import type { RaceDeleted } from '#schedule/race.records';
import type { PhaseRace, SeasonPlanWeek, TrainingPhase } from '#schedule/season.records';
import { VantrixAuthRedirect } from '#schedule/vantrix-auth-redirect';
import { PhaseWeeksComponent } from './phase-weeks.component';
import { RaceBlockComponent } from './race-block.component';
import { SeasonPlannerCalendarMobileComponent } from './season-planner-calendar-mobile.component';
import { SeasonPlannerCalendarComponent } from './season-planner-calendar.component';
import { getPhaseDetails, phaseClassOf, phaseIdOn } from './season-rules';

/** One phase of the live season, and below it a calendar of the phases that follow. */
@Component({
  selector: 'app-training-phase',
  imports: [
    CustomTooltipDirective,
    FooterComponent,
    IconComponent,
    LoadErrorComponent,
    LoadingOverlayComponent,
    MemberDatePipe,
    PhaseWeeksComponent,
    RaceBlockComponent,
    SeasonPlannerCalendarComponent,
    SeasonPlannerCalendarMobileComponent,
  ],
  templateUrl: './training-phase.component.html',
  styleUrl: './training-phase.component.css',
})
export class TrainingPhaseComponent {
  private readonly freshness = inject(Freshness);
  private readonly planner = inject(SeasonPlannerService);
  private readonly vantrix = inject(VantrixAuthRedirect);
  private readonly runner = inject(ActionRunner);
  private readonly toasts = inject(ToastService);
  private readonly loader = inject(DialogLoader);
  protected readonly isMobile = inject(ViewportService).isMobile;

  /** The id of the phase to show, from the query parameter of the same name. */
  readonly phaseId = input<string>();

  private readonly wantedId = computed(() => parseInt(this.phaseId() ?? '', 10) || 0);
  private readonly deleting = new Saving();

  /** The plan of the live season. Null for a member who has none. */
  protected readonly plan = rxResource({
    params: this.wantedId,
    stream: () =>
      this.freshness
        .follow(() => this.planner.getPlans())
        .pipe(map((plans) => plans.find(({ isThisPrimarySeason }) => isTrue(isThisPrimarySeason)) ?? null)),
  });
  private readonly latestPlan = latestOf(this.plan);

  /** The phase to show: the one in the address or, if there is none or it no longer exists, today's phase. */
  protected readonly entirePhase = computed(() => {
    const plan = this.latestPlan();
    if (!plan) return undefined;
    return getPhaseDetails(plan, this.wantedId()) ?? getPhaseDetails(plan, phaseIdOn(plan, this.freshness.today()));
  });
  private readonly shownId = computed(() => this.entirePhase()?.phase.phaseId);
  protected readonly currentPlan = computed(() => {
    const plan = this.latestPlan();
    return (
      plan && parsePlan(plan, this.shownId(), this.isMobile() ? SEASON_WEEKS_PER_ROW_MOBILE : SEASON_WEEKS_PER_ROW)
    );
  });

  protected readonly wayUp = injectWayUp();
  protected readonly weekPageRoute = WEEKLY_SUMMARY_ROUTE;
  protected readonly loading = computed(() => this.deleting.pending() || this.plan.status() === 'reloading');
  protected readonly phaseClass = computed(() => phaseClassOf([this.entirePhase()?.race ?? []].flat()));
  protected readonly expandedWeek = linkedSignal<unknown, number | undefined>({
    source: this.shownId,
    computation: () => undefined,
  });

  protected addRace(): void {
    this.vantrix.openManageRaces();
  }

  protected async deleteRace({ raceData }: SeasonPlanWeek): Promise<void> {
    if (!raceData || !(await this.runner.ask(`Are you sure you want to delete ${raceData.raceName}?`))) return;
    const isGone = () =>
      this.planner.getPlans().pipe(
        map((plans) => plans.flatMap(({ seasonSchedule }) => seasonSchedule ?? [])),
        map((weeks) => (weeks.some((week) => sameId(week.raceData?.raceId, raceData.raceId)) ? undefined : {})),
      );
    this.deleting.run(
      () => this.deleting.once.send<RaceDeleted>(raceData.raceId, this.planner.deleteRace(raceData), isGone),
      {
        subject: raceData.raceId,
        done: (answer) => {
          if (answer?.confirmationMessage) this.toasts.show(answer.confirmationMessage);
          readAgain(this.plan);
        },
        failed: (text) => this.toasts.show(text, 'error'),
      },
    );
  }

  protected openTrainingPreferences({ phaseId }: TrainingPhase, { raceId, raceDistanceId }: PhaseRace): void {
    const code = import('../phase-preferences/phase-preferences.component').then((m) => m.PhasePreferencesComponent);
    const inputs = { phaseId, raceId, raceDistanceId: parseInt(raceDistanceId, 10) };
    void this.loader.open(code, { inputs, panelClass: 'dialog-lg', backdrop: 'static' });
  }
}
