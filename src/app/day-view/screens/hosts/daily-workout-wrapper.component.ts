import { Component } from '@angular/core';
import { DailyWorkoutMobileComponent } from '#daily-workout/widgets/daily-workout/daily-workout-mobile.component';
import { injectSlide } from '#daily-workout/widgets/daily-workout/slide';
import { remindToConnectDevice } from '#devices/device-reminder';

/** The page of one day, in windows of every width. It slides to the next or the previous day. */
@Component({
  selector: 'app-daily-workout-wrapper',
  imports: [DailyWorkoutMobileComponent],
  template:
    '<app-daily-workout-mobile [attr.data-slide]="animTransition.state()" (dataLoaded)="animTransition.play($event)" />',
})
export class DailyWorkoutWrapperComponent {
  protected readonly animTransition = injectSlide();

  constructor() {
    remindToConnectDevice();
  }
}
