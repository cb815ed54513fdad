import { Component, inject, input, model } from '@angular/core';
import { SEASON_WEEKS_PER_ROW_MOBILE as PER_ROW } from '#core/constants/app-constants';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { ViewportService } from '#core/platform/viewport.service';
import { MemberDatePipe } from '#core/time/member-date';
import { TimeFormatPipe } from '#library/pipes/time-format.pipe';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { SeasonPlanWeek } from '#schedule/season.records';
import { VantrixAuthRedirect } from '#schedule/vantrix-auth-redirect';
import { raceTitleOf } from './season-rules';

const rowOf = (index: number) => Math.floor(index / PER_ROW);

/** The weeks of one phase. On a phone, a tapped week shows its hours below its row. */
@Component({
  selector: 'app-phase-weeks',
  imports: [CustomTooltipDirective, LocalizedDatePipe, MemberDatePipe, TimeFormatPipe],
  template: `
    @let expanded = isMobile() ? weeks()[expandedWeek() ?? -1] : undefined;
    @for (week of weeks(); track week.weekdayStartDate) {
      @let race = week.raceData;
      <button
        type="button"
        class="week-date"
        [class.is-active]="week === expanded"
        [class.is-ruled]="isRuled($index)"
        [attr.aria-expanded]="isMobile() ? week === expanded : null"
        [disabled]="!isMobile() && !race"
        [customTooltip]="!isMobile() && !!race && raceTooltip"
        (click)="choose(week, $index)"
      >
        {{ week.weekdayStartDate | localizedDate: 'MMM' }}
        <b [class.current-date]="race">{{ week.weekdayStartDate | localizedDate: 'DD' }}</b>
        @if (race && !isMobile()) {
          <small>{{ race.raceDistanceName }}</small>
        }
      </button>
      <ng-template #raceTooltip>
        @if (race) {
          <div lang="en">
            <b>{{ raceTitleOf(race) }}</b><br />Date: {{ race.raceDate | memberDate: 'long' }}<br />Type:
            {{ race.raceDistanceName }}
          </div>
        }
      </ng-template>
      @if (expanded && isRowExpanded($index)) {
        <div class="week-hours" animate.enter="ngIfExpandHeight">
          <b>Weekly Hours</b><br />
          {{ expanded.weekdayStartDate | memberDate: 'medium' }} - {{ expanded.weekEndDate | memberDate: 'medium' }}
          <dl class="numbers">
            <div>
              <dt>Swim</dt>
              <dd>{{ expanded.totalSwimHrs | timeFormat }}</dd>
            </div>
            <div>
              <dt>Bike</dt>
              <dd>{{ expanded.totalBikeHrs | timeFormat }}</dd>
            </div>
            <div>
              <dt>Run</dt>
              <dd>{{ expanded.totalRunHrs | timeFormat }}</dd>
            </div>
            <div>
              <dt>Total</dt>
              <dd>{{ expanded.totalHrs | timeFormat }}</dd>
            </div>
          </dl>
        </div>
      }
    }
  `,
  styles: '.week-date:disabled { background: none; cursor: default; } .week-hours { overflow: clip; }',
  host: { class: 'phase-weeks' },
})
export class PhaseWeeksComponent {
  private readonly vantrix = inject(VantrixAuthRedirect);
  protected readonly isMobile = inject(ViewportService).isMobile;

  readonly weeks = input.required<SeasonPlanWeek[]>();
  readonly expandedWeek = model<number>();

  protected readonly raceTitleOf = raceTitleOf;

  protected choose({ raceData }: SeasonPlanWeek, index: number): void {
    if (this.isMobile()) this.expandedWeek.set(index);
    if (raceData) this.vantrix.openRacePlan(raceData.raceId);
  }

  /** Whether the hours are shown after this week, because it is the last one in the tapped week's row. */
  protected isRowExpanded(index: number): boolean {
    return this.isInExpandedRow(index) && (index % PER_ROW === PER_ROW - 1 || index === this.weeks().length - 1);
  }

  protected isRuled(index: number): boolean {
    return rowOf(index) < rowOf(this.weeks().length) && !this.isInExpandedRow(index);
  }

  private isInExpandedRow(index: number): boolean {
    return rowOf(index) === rowOf(this.expandedWeek() ?? -1);
  }
}
