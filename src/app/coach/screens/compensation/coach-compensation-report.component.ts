import { Component, inject } from '@angular/core';
import { LocalstorageService } from '#core/session/localstorage.service';
import { CoachCompensationSummaryComponent } from './coach-compensation-summary.component';

@Component({
  selector: 'app-coach-compensation-report',
  imports: [CoachCompensationSummaryComponent],
  template: `
    <header class="page-head"><h1>Coach Compensation Report</h1></header>
    <lib-coach-compensation-summary [coachId]="coachId" />
  `,
  host: { lang: 'en' },
})
export class CoachCompensationReportComponent {
  protected readonly coachId = inject(LocalstorageService).getCoachProfileIfExists().coachId!;
}
