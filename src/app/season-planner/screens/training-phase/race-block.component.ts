import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { ViewportService } from '#core/platform/viewport.service';
import { MemberDatePipe } from '#core/time/member-date';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { SeasonPlanWeek } from '#schedule/season.records';
import { VantrixAuthRedirect } from '#schedule/vantrix-auth-redirect';
import { CustomMenuComponent } from './custom-menu.component';
import { raceTitleOf } from './season-rules';
import { WeekHoursComponent } from './week-hours.component';

/** The block that shows a week's race in the season calendar, with a menu and in the colour of its phase. */
@Component({
  selector: 'app-race-block',
  imports: [CustomMenuComponent, CustomTooltipDirective, MemberDatePipe, WeekHoursComponent],
  template: `
    @if (race().raceCategory !== 'nrp') {
      <span class="disc">{{ race().raceCategory }}</span>
    }
    <a
      href=""
      [customTooltip]="!isMobile() && hours"
      [offset]="isLarge() ? 8 : 48"
      (click)="$event.preventDefault(); goToRace()"
      >{{ title() }}</a
    >
    @if (isMobile()) {
      <span>{{ race().raceLocation }}</span>
      <span>{{ race().raceDate | memberDate }}</span>
    } @else {
      <span>{{ race().raceDate | memberDate: 'long' }}</span>
      <span class="type">{{ race().raceType }}</span>
    }
    <span class="chip">{{ race().raceDistanceName }}</span>
    <custom-menu [label]="'Race menu: ' + title()">
      <button type="button" class="menu-item" (click)="addRace.emit()">Add a New Race</button>
      <button type="button" class="menu-item" (click)="goToRace()">View Vantrix Details</button>
      <button type="button" class="menu-item" (click)="deleteRace.emit()">Delete Race</button>
    </custom-menu>
    <ng-template #hours><app-week-hours [week]="week()" /></ng-template>
  `,
  styles: `
    a {
      overflow-wrap: anywhere;
    }
    /* Without a badge above it, the name keeps clear of the menu. */
    a:first-child {
      margin-top: var(--s6);
    }
    .type {
      text-transform: capitalize;
    }
  `,
  host: {
    class: 'race-block',
    '[class.is-large]': 'isLarge()',
    '[class.race-block-c]': 'race().raceCategory === "C"',
  },
})
export class RaceBlockComponent {
  private readonly vantrix = inject(VantrixAuthRedirect);
  protected readonly isMobile = inject(ViewportService).isMobile;

  /** The week of the race. It must have `raceData`. */
  readonly week = input.required<SeasonPlanWeek>();
  readonly isLarge = input(false, { transform: booleanAttribute });
  readonly addRace = output();
  readonly deleteRace = output();

  protected readonly race = computed(() => this.week().raceData!);
  protected readonly title = computed(() => raceTitleOf(this.race()));

  protected goToRace(): void {
    this.vantrix.openRacePlan(this.race().raceId);
  }
}
