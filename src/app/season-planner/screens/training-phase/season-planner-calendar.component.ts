import { Component, inject, linkedSignal, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { SEASON_WEEKS_PER_ROW } from '#core/constants/app-constants';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { PaginationComponent } from '#library/pagination/pagination.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { SeasonPlanWeek } from '#schedule/season.records';
import { VantrixAuthRedirect } from '#schedule/vantrix-auth-redirect';
import { RaceBlockComponent } from './race-block.component';
import { SeasonCalendarBase } from './season-calendar-base';
import { WeekHoursComponent } from './week-hours.component';

@Component({
  selector: 'season-planner-calendar',
  imports: [
    CustomTooltipDirective,
    LocalizedDatePipe,
    PaginationComponent,
    RaceBlockComponent,
    RouterLink,
    WeekHoursComponent,
  ],
  template: `
    @for (row of rows(); track $index) {
      <div class="season-row" [style.--empty]="row.missingWeeks">
        @for (group of row.groups; track group.phaseId) {
          <div
            class="phase"
            [class]="group.phaseClass"
            [class.phase-block-hover]="hoverPhase() === group.phaseId"
            [style.--weeks]="group.weeks.length"
            [style.--races]="group.races"
            (mouseenter)="hoverPhase.set(group.phaseId)"
            (mouseleave)="hoverPhase.set(undefined)"
          >
            @for (week of group.weeks; track week.weekdayStartDate) {
              @if (week.raceData) {
                <app-race-block
                  [week]="week"
                  (addRace)="addRace()"
                  (deleteRace)="deleteRace.emit(week)"
                  (click)="selectedWeek.set(week)"
                />
              } @else {
                <a
                  class="week-date"
                  [class.selected]="selectedWeek()?.phaseId === week.phaseId"
                  [routerLink]="phaseRoute"
                  [queryParams]="{ phaseId: week.phaseId }"
                  [customTooltip]="hours"
                  (click)="selectedWeek.set(week)"
                >
                  {{ week.weekdayStartDate | localizedDate: 'MMM' }}
                  <b>{{ week.weekdayStartDate | localizedDate: 'DD' }}</b>
                </a>
                <ng-template #hours><app-week-hours [week]="week" /></ng-template>
              }
            }
          </div>
        }
      </div>
    }
    @if (rowData().length > rowsPerPage) {
      <lib-pagination
        [currentPage]="page()"
        [totalItems]="rowData().length"
        [itemsPerPage]="rowsPerPage"
        (pageChange)="page.set($event)"
      />
    }
  `,
  // Many races in one row can be wider than a tablet.
  styles: '.season-row { overflow-x: auto; }',
})
export class SeasonPlannerCalendarComponent extends SeasonCalendarBase {
  private readonly vantrix = inject(VantrixAuthRedirect);

  protected readonly weeksPerRow = SEASON_WEEKS_PER_ROW;
  protected readonly hoverPhase = signal<number | undefined>(undefined);
  protected readonly selectedWeek = linkedSignal<unknown, SeasonPlanWeek | undefined>({
    source: this.currentPlan,
    computation: () => undefined,
  });

  protected addRace(): void {
    this.vantrix.openRaces();
  }
}
