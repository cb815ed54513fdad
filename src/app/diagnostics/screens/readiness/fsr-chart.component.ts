import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ChartPageComponent } from '../chart-page/chart-page.component';
import { injectPerk } from '../perk-lock/perk';
import { PerkLockComponent } from '../perk-lock/perk-lock.component';
import { FitnessStressReadinessChartComponent } from './fitness-stress-readiness-chart.component';

@Component({
  selector: 'app-fsr-chart',
  imports: [ChartPageComponent, FitnessStressReadinessChartComponent, PerkLockComponent, TranslatePipe],
  template: `
    <app-chart-page [heading]="'lib.myMetrics.fsrTitle' | translate">
      <app-perk-lock label="lib.myMetrics.unlockThisPerk" description="lib.myMetrics.unlockFsrPerkDesc" [perk]="perk">
        <lib-fitness-stress-readiness-chart />
      </app-perk-lock>
    </app-chart-page>
  `,
})
export class FsrChartComponent {
  protected readonly perk = injectPerk('FITNESS_STRESS_READINESS');
}
