import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, inject, input, untracked } from '@angular/core';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import { type ZoneParameter, ZoneService } from '#schedule/zone.service';
import type { LegacyActivityStats } from '../../session-data.records';
import { statsOf } from '../../statistics';
import { ReadingComponent } from '../reading.component';
import { linkedNumbersOf } from './number-rules';
import { SessionNumbersDirective } from './session-numbers.directive';
import { UlvLabelComponent } from './ulv-label.component';
import { WeatherSummaryComponent } from './weather-summary.component';
import { ZoneSharesComponent } from './zone-shares.component';

/** The key numbers of a session that was completed with a data file. */
@Component({
  selector: 'app-session-numbers-complete',
  imports: [
    CustomTooltipDirective,
    NgTemplateOutlet,
    ReadingComponent,
    UlvLabelComponent,
    WeatherSummaryComponent,
    ZoneSharesComponent,
  ],
  templateUrl: './session-numbers-complete.component.html',
  styleUrl: './session-numbers.css',
  styles: `
    div.place {
      justify-content: space-between;
      margin-bottom: calc(-1 * var(--s3));
      border-top: 1px solid var(--line);
    }
    @media (max-width: 991px) {
      .numbers {
        display: grid;
        grid-template-columns: repeat(4, auto);
        column-gap: var(--s3);
      }
      .late {
        order: 1;
      }
    }
  `,
})
export class SessionNumbersCompleteComponent extends SessionNumbersDirective {
  readonly fallbackStats = input<LegacyActivityStats>();
  readonly selectedParam = input<ZoneParameter>();

  protected readonly columns = computed(() => {
    const system = this.profile().measurementSystem;
    return linkedNumbersOf(this.session(), statsOf(this.session(), this.fallbackStats(), system), system);
  });

  constructor() {
    super();
    const zones = inject(ZoneService);
    effect(() => {
      const parameter = this.accountAddress() !== undefined && untracked(this.selectedParam);
      if (parameter) zones.setSelectedParam(parameter);
    });
  }
}
