import { afterNextRender, Component, computed, type ElementRef, inject, input, output, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { addDays } from '#core/time/days';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { RaceBrief } from '../../race.records';
import type { CalendarPhase } from '../../season.records';
import { VantrixAuthRedirect } from '../../vantrix-auth-redirect';
import { endOf, kindOf, phaseNameKeys, raceDayOf, startOf } from './calendar-rules';

/** The panel that is shown in place of the month: the chosen day's phase, its next race and a legend. */
@Component({
  selector: 'app-week-calendar-info',
  imports: [CustomTooltipDirective, IconComponent, LocalizedDatePipe, TranslatePipe],
  templateUrl: './week-calendar-info.component.html',
  styleUrl: './week-calendar-info.component.css',
  host: { '[class]': 'kind()' },
})
export class WeekCalendarInfoComponent {
  private readonly vantrix = inject(VantrixAuthRedirect);
  private readonly back = viewChild.required<ElementRef<HTMLElement>>('back');

  /**
   * The chosen day's phase. Undefined until it is known, and null for a day outside the season, which is shown like a
   * gap without dates.
   */
  readonly phaseOfSelectedDate = input<CalendarPhase | null>();
  readonly race = input<RaceBrief>();
  readonly calendarInfoClosed = output();
  readonly addRaceClicked = output();

  protected readonly startOf = startOf;
  protected readonly endOf = endOf;
  protected readonly raceDayOf = raceDayOf;
  protected readonly kind = computed(() => {
    const phase = this.phaseOfSelectedDate();
    return phase ? kindOf(phase) : 'gap';
  });
  protected readonly phaseTitle = computed(() => phaseNameKeys[this.kind()]);

  constructor() {
    // The button that opened this panel has disappeared with the month, so the focus moves here.
    afterNextRender(() => this.back().nativeElement.focus());
  }

  protected nextPhaseStartDate(gap: CalendarPhase): string {
    return addDays(endOf(gap), 1);
  }

  protected navigateToVantrix(race: RaceBrief): void {
    this.vantrix.openRacePlan(race.id);
  }
}
