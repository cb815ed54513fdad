import { Component, input, output } from '@angular/core';
import { SwipeDirective } from '../../../library/swipe/swipe.directive';
import type { WorkoutResource } from '../../../season-planner/schedule.records';
import { SessionTitleComponent } from '../../widgets/session-title/session-title.component';
import { SessionCardDirective } from './session-card.directive';

/** A session that is still to do: what, and exactly how. */
@Component({
  selector: 'app-daily-planned',
  imports: [SessionTitleComponent, SwipeDirective],
  templateUrl: './daily-planned.component.html',
})
export class DailyPlannedComponent extends SessionCardDirective {
  readonly defaultSessionView = input<string>();
  readonly isCoachAccess = input(false);
  readonly workoutResources = input<readonly WorkoutResource[] | null>();
  readonly sessionChanged = output();
}
