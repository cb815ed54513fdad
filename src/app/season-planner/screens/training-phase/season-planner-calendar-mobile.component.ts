import { Component, effect, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { SEASON_WEEKS_PER_ROW_MOBILE } from '#core/constants/app-constants';
import { type DialogHandle, DialogService } from '#core/dialogs/dialog.service';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { MemberDatePipe } from '#core/time/member-date';
import { PaginationComponent } from '#library/pagination/pagination.component';
import type { SeasonPlanWeek, WeekRaceData } from '#schedule/season.records';
import { VantrixAuthRedirect } from '#schedule/vantrix-auth-redirect';
import { RaceDetailsMobileComponent } from './race-details-mobile.component';
import { SeasonCalendarBase } from './season-calendar-base';

@Component({
  selector: 'season-planner-calendar-mobile',
  imports: [LocalizedDatePipe, MemberDatePipe, PaginationComponent, RouterLink],
  template: `
    @for (row of rows(); track $index) {
      <div class="season-row" [style.--empty]="row.missingWeeks">
        @for (group of row.groups; track group.phaseId) {
          <div class="phase" [class]="group.phaseClass" [style.--weeks]="group.weeks.length">
            @for (week of group.weeks; track week.weekdayStartDate) {
              @let month = week.weekdayStartDate | localizedDate: 'MMM';
              @let date = week.weekdayStartDate | localizedDate: 'DD';
              @if (week.raceData; as race) {
                <button
                  type="button"
                  class="week-date race-block"
                  aria-haspopup="dialog"
                  [class.race-block-c]="race.raceCategory === 'C'"
                  [attr.aria-label]="race.raceName + ', ' + (race.raceDate | memberDate: 'long')"
                  (click)="goToRace(week, race)"
                >
                  {{ month }} <b>{{ date }}</b>
                </button>
              } @else {
                <a class="week-date" [routerLink]="phaseRoute" [queryParams]="{ phaseId: week.phaseId }"
                  >{{ month }} <b>{{ date }}</b></a
                >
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
})
export class SeasonPlannerCalendarMobileComponent extends SeasonCalendarBase {
  private readonly dialogs = inject(DialogService);
  private readonly vantrix = inject(VantrixAuthRedirect);
  private raceDialog?: DialogHandle<RaceDetailsMobileComponent>;

  protected readonly weeksPerRow = SEASON_WEEKS_PER_ROW_MOBILE;

  constructor() {
    super();
    // The dialog stays behind the question about deleting its race, but does not outlive the plan that held it.
    effect((onCleanup) => {
      this.currentPlan();
      onCleanup(() => this.raceDialog?.hide());
    });
  }

  protected goToRace(week: SeasonPlanWeek, race: WeekRaceData): void {
    this.raceDialog = this.dialogs.open(RaceDetailsMobileComponent, {
      inputs: { race },
      panelClass: 'dialog-lg',
      dimsPage: false,
    });
    this.raceDialog.instance.action.subscribe((action) => {
      if (action === 'delete') return this.deleteRace.emit(week);
      this.vantrix.openRacePlan(race.raceId);
      this.raceDialog?.hide();
    });
  }
}
