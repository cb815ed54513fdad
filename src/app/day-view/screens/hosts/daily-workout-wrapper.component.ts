import { Component } from '@angular/core';
import { DailyWorkoutMobileComponent } from '#daily-workout/widgets/daily-workout/daily-workout-mobile.component';
import { injectSlide } from '#daily-workout/widgets/daily-workout/slide';
import { remindToConnectDevice } from '#devices/device-reminder';

/** The page of one day, for windows of every width. The next or previous day slides in from its side. */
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
