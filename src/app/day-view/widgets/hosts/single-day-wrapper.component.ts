import { Component, inject } from '@angular/core';
import { ViewportService } from '../../../core/platform/viewport.service';
import { DailyWorkoutMobileComponent } from '../../../daily-workout/widgets/daily-workout/daily-workout-mobile.component';
import { WeeklySingleDayComponent } from '../weekly-single-day/weekly-single-day.component';

/** The home page. Only the screen for the window's width is fetched. */
@Component({
  selector: 'app-single-day-wrapper',
  imports: [DailyWorkoutMobileComponent, WeeklySingleDayComponent],
  template: `
    @if (isMobile()) {
      @defer (on immediate) {
        <app-weekly-single-day />
      }
    } @else {
      @defer (on immediate) {
        <app-daily-workout-mobile />
      }
    }
  `,
})
export class SingleDayWrapperComponent {
  protected readonly isMobile = inject(ViewportService).isMobile;
}
