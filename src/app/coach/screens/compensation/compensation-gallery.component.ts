import { Component, input } from '@angular/core';
import type { Day } from '#core/time/days';
import { CoachCompensationSummaryComponent } from './coach-compensation-summary.component';

/**
 * For developers: shows a coach's pay as an administrator sees it. The URL selects the coach and the month, as in
 * `?coachId=501&day=2023-11-30`.
 */
@Component({
  selector: 'app-compensation-gallery',
  imports: [CoachCompensationSummaryComponent],
  template: '<lib-coach-compensation-summary [isAdmin]="true" [coachId]="coachId()" [compensationMonth]="day()" />',
})
export class CompensationGalleryComponent {
  readonly coachId = input('501');
  readonly day = input<Day>();
}
