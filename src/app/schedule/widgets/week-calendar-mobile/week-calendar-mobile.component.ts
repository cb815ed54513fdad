import {
  afterNextRender,
  Component,
  computed,
  type ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { debounceTime, forkJoin, fromEvent, map } from 'rxjs';
import { DEBOUNCE_MS } from '#core/constants/app-constants';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { closeOnBack } from '#core/dialogs/layers';
import { MissingCodeComponent } from '#core/dialogs/missing-code.component';
import { lastAnswerOf, latestOf } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { retriedResource } from '#core/http/retried-resource';
import { IconComponent } from '#core/icons/icon.component';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { TranslationService } from '#core/language/translation.service';
import { addDays, type Day, daysBetween, mondayOf, weekOf } from '#core/time/days';
import { MonthCalendarComponent } from '#library/month-calendar/month-calendar.component';
import { NoCoastingDirective } from '#library/swipe/no-coasting.directive';
import { SwipeDirective } from '#library/swipe/swipe.directive';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { RaceBrief } from '../../race.records';
import { SeasonPlannerService } from '../../season-planner.service';
import type { CalendarPhase } from '../../season.records';
import { VantrixService } from '../../vantrix.service';
import { showAddARaceModal } from '../add-race/add-race-dialog';
import {
  endOf,
  firstOfMonth,
  inNextMonth,
  inPreviousMonth,
  kindOf,
  lastOfMonth,
  phaseNameKeys,
  phaseOn,
  prioritised,
  raceAhead,
  raceDayOf,
  startOf,
} from './calendar-rules';
import { PhaseBarComponent } from './phase-bar.component';
import { WeekCalendarInfoComponent } from './week-calendar-info.component';
import { WeekStripComponent } from './week-strip.component';

interface Season {
  month: Day;
  phases: CalendarPhase[];
  races: RaceBrief[];
}

/** A strip with the days of a week, which expands to the month. It has the colours of the season's phases. */
@Component({
  selector: 'app-week-calendar-mobile',
  imports: [
    CustomTooltipDirective,
    IconComponent,
    LocalizedDatePipe,
    MissingCodeComponent,
    MonthCalendarComponent,
    NoCoastingDirective,
    PhaseBarComponent,
    SwipeDirective,
    TranslatePipe,
    WeekCalendarInfoComponent,
    WeekStripComponent,
  ],
  templateUrl: './week-calendar-mobile.component.html',
  styleUrl: './week-calendar-mobile.component.css',
  host: { '[class.card]': '!modalRef()' },
})
export class WeekCalendarMobileComponent {
  private readonly freshness = inject(Freshness);
  private readonly planner = inject(SeasonPlannerService);
  private readonly vantrix = inject(VantrixService);
  private readonly translate = inject(TranslationService);
  private readonly loader = inject(DialogLoader);
  private readonly injector = inject(Injector);
  private readonly infoButton = viewChild<ElementRef<HTMLElement>>('infoButton');

  readonly activeDay = input.required<Day>();
  /** The days of the strip. By default, they are the active day's week. */
  readonly week = input<Day[]>([]);
  readonly isExpanded = model(false);
  readonly showMonthWeekdays = input(true);
  /** The phases to show until the calendar has loaded its own. */
  readonly phaseDetails = input<CalendarPhase[]>([]);
  /** Set if the calendar is a dialog. It then shows only the month, and closes when a day is chosen. */
  readonly modalRef = input<DisplayModal>();

  readonly dayChanged = output<Day>();
  readonly weekChanged = output<Day>();
  readonly modalDayChanges = output<Day>();

  protected readonly day = linkedSignal(this.activeDay);
  protected readonly month = computed(() => firstOfMonth(this.day()));
  protected readonly stripDays = computed(() => (this.week().length ? this.week() : weekOf(this.day())));
  protected readonly weekRows = computed(
    () => daysBetween(mondayOf(this.month()), mondayOf(lastOfMonth(this.day()))) / 7 + 1,
  );
  protected readonly isCalendarInfoOpen = signal(false);
  protected readonly showsInfo = computed(() => this.isExpanded() && this.isCalendarInfoOpen());

  private readonly monthAnswer = retriedResource({
    params: this.month,
    stream: ({ params: first }) =>
      this.freshness
        .follow(() =>
          forkJoin({
            phases: this.planner.getPhasesByRange(first, lastOfMonth(first)),
            races: this.vantrix.getMyRacesBriefByDateRange(first, lastOfMonth(first)),
          }),
        )
        .pipe(map((answers) => ({ month: first, ...answers }))),
  });

  /**
   * The phases and races of the month. While they are loading, this keeps those of the month that was shown before,
   * since its phases often extend into the new month.
   */
  private readonly season = lastAnswerOf<Season>(this.monthAnswer);
  private readonly races = computed(() => prioritised(this.season()?.races ?? []));
  protected readonly phases = computed(() => this.season()?.phases ?? this.phaseDetails());
  /** The phase of the selected day. Null outside the season, and undefined until the phase is known. */
  protected readonly phaseOfSelectedDate = computed(
    () => phaseOn(this.phases(), this.day()) ?? (this.season()?.month === this.month() ? null : undefined),
  );

  protected readonly activeDayPhaseName = computed(() => {
    if (this.races().some((race) => raceDayOf(race) === this.day())) return 'race';
    const phase = this.phaseOfSelectedDate();
    return phase ? kindOf(phase) : '';
  });

  protected readonly markedDays = computed(() => [
    ...this.races().map((race) => ({ day: raceDayOf(race), kind: 'race', label: race.racePlanName })),
    ...this.phases()
      .filter((phase) => kindOf(phase) !== 'gap')
      .map((phase) => ({
        day: startOf(phase),
        kind: kindOf(phase),
        label: this.translate.instant(phaseNameKeys[kindOf(phase)]),
      })),
  ]);

  /** The races of the whole phase, for the information panel. Everything else needs only those of the month. */
  private readonly phaseRaces = latestOf(
    retriedResource({
      params: () => (this.isExpanded() && this.phaseOfSelectedDate()) || undefined,
      stream: ({ params: phase }) => this.vantrix.getMyRacesBriefByDateRange(startOf(phase), endOf(phase)),
    }),
  );
  protected readonly race = computed(() => {
    const phase = this.phaseOfSelectedDate();
    const races = this.phaseRaces();
    return phase && races ? raceAhead(races, this.day(), phase) : undefined;
  });

  constructor() {
    closeOnBack(this.showsInfo, () => this.closeInfo());
    fromEvent(window, 'resize')
      .pipe(debounceTime(DEBOUNCE_MS), takeUntilDestroyed())
      .subscribe(() => this.monthAnswer.reload());
  }

  protected changeView(isExpanded: boolean): void {
    if (!this.modalRef()) this.isExpanded.set(isExpanded);
  }

  protected changeDay(day: Day): void {
    this.choose(day);
    this.dayChanged.emit(day);
  }

  protected stepDays(days: number): void {
    const day = addDays(this.day(), days);
    if (mondayOf(day) === mondayOf(this.day())) this.changeDay(day);
    else this.jumpTo(day);
  }

  protected stepWeeks(weeks: number): void {
    this.choose(addDays(this.day(), 7 * weeks));
    this.weekChanged.emit(this.day());
  }

  protected prevMonth(): void {
    this.jumpTo(inPreviousMonth(this.day()));
  }

  protected nextMonth(): void {
    this.jumpTo(inNextMonth(this.day()));
  }

  protected jumpTo(day: Day): void {
    this.weekChanged.emit(day);
    this.changeDay(day);
  }

  protected onCalendarDayChange(day: Day): void {
    this.jumpTo(day);
    const dialog = this.modalRef();
    if (!dialog) return;
    this.modalDayChanges.emit(day);
    dialog.hide();
  }

  protected closeInfo(): void {
    this.isCalendarInfoOpen.set(false);
    afterNextRender(() => this.infoButton()?.nativeElement.focus(), { injector: this.injector });
  }

  protected addARace(): void {
    void showAddARaceModal(this.loader);
  }

  /** Selects a day and reloads its month. A month that is already visible may have changed, or have failed to load. */
  private choose(day: Day): void {
    this.day.set(day);
    this.monthAnswer.reload();
  }
}
