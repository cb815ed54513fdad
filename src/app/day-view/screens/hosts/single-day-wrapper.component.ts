import { Component, inject } from '@angular/core';
import { ViewportService } from '#core/platform/viewport.service';
import { DailyWorkoutMobileComponent } from '#daily-workout/widgets/daily-workout/daily-workout-mobile.component';
import { remindToConnectDevice } from '#devices/device-reminder';
import { WeeklySingleDayComponent } from '../weekly-single-day/weekly-single-day.component';

/** The home page. It loads only the code of the screen that suits the window's width. */
@Component({
  selector: 'app-single-day-wrapper',
  imports: [DailyWorkoutMobileComponent, WeeklySingleDayComponent],
  template: `
    <!-- The conditions stand inside: what a block creates directly can be painted once before it has its bindings. -->
    @defer (when isMobile()) {
      @if (isMobile()) {
        <app-weekly-single-day />
      }
    }
    @defer (when !isMobile()) {
      @if (!isMobile()) {
        <app-daily-workout-mobile />
      }
    }
  `,
})
export class SingleDayWrapperComponent {
  protected readonly isMobile = inject(ViewportService).isMobile;

  constructor() {
    remindToConnectDevice();
  }
}
