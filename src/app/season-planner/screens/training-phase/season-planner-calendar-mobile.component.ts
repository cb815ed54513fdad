import { Component, DestroyRef, effect, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { SEASON_WEEKS_PER_ROW_MOBILE } from '#core/constants/app-constants';
import { type DialogHandle, DialogService } from '#core/dialogs/dialog.service';
import { sameId } from '#core/ids';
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
                  [attr.aria-label]="
                    month + ' ' + date + ', ' + race.raceName + ', ' + (race.raceDate | memberDate: 'long')
                  "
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
  private shown?: { race: WeekRaceData; dialog: DialogHandle<RaceDetailsMobileComponent> };

  protected readonly weeksPerRow = SEASON_WEEKS_PER_ROW_MOBILE;

  constructor() {
    super();
    // Close a race's dialog once the race has left the plan. Until then, the dialog stays open: the member may still
    // decide against the deletion.
    effect(() => {
      const races = this.rowData().flat(2);
      if (!races.some(({ raceData }) => sameId(raceData?.raceId, this.shown?.race.raceId))) this.shown?.dialog.hide();
    });
    inject(DestroyRef).onDestroy(() => this.shown?.dialog.hide());
  }

  protected goToRace(week: SeasonPlanWeek, race: WeekRaceData): void {
    const dialog = this.dialogs.open(RaceDetailsMobileComponent, {
      inputs: { race },
      panelClass: 'dialog-lg',
      dimsPage: false,
    });
    this.shown = { race, dialog };
    dialog.instance.action.subscribe((action) => {
      if (action === 'delete') return this.deleteRace.emit(week);
      this.vantrix.openRacePlan(race.raceId);
      dialog.hide();
    });
  }
}
