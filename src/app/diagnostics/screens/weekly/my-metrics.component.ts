import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { isTrue } from '#core/flag';
import { LocalstorageService } from '#core/session/localstorage.service';
import { ChartPageComponent } from '../chart-page/chart-page.component';
import { TrainingStressChartsComponent } from './training-stress-charts.component';

@Component({
  selector: 'app-my-metrics',
  imports: [ChartPageComponent, RouterLink, TrainingStressChartsComponent, TranslatePipe],
  template: `
    <app-chart-page [heading]="'lib.myMetrics.trainingStress' | translate">
      @if (isDeviceConnected()) {
        <lib-training-stress-charts />
      } @else {
        <div class="card placeholder">
          <img src="assets/img/svg/mock-chart.svg" alt="mock chart" lang="en" />
          <div class="card empty">
            <h2>{{ 'lib.myMetrics.noDeviceInfo' | translate }}</h2>
            <a class="btn btn-primary" routerLink="/user/devices">{{ 'lib.myMetrics.connectMyDevice' | translate }}</a>
          </div>
        </div>
      }
    </app-chart-page>
  `,
  styles: `
    .placeholder {
      display: grid;
      place-items: center;
    }
    .placeholder > * {
      grid-area: 1 / 1;
    }
    img {
      width: 100%;
    }
    .empty {
      max-width: 420px;
      color: var(--text);
      box-shadow: var(--shadow-float);
    }
  `,
})
export class MyMetricsComponent {
  private readonly session = inject(LocalstorageService);

  protected readonly isDeviceConnected = computed(() => isTrue(this.session.athlete().deviceConnected));
}
