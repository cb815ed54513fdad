import { Component, computed, inject, input, type WritableSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationService } from '#core/language/translation.service';
import { SegmentedControlToggleComponent } from '#library/choice/segmented-control-toggle.component';
import type { SwitchOption } from '#library/choice/switch.directive';
import type { ChartAxisMode, ChartMetric } from './channels';
import { type ChartPreferencesValue, toggled } from './chart-preferences';

/** Lets the member choose the x axis and the channels. The chart changes immediately. */
@Component({
  selector: 'app-chart-preferences',
  imports: [SegmentedControlToggleComponent, TranslatePipe],
  template: `
    @let preferences = preferencesValue()();
    <h2 class="visually-hidden">{{ 'sessionData.chartPreferences' | translate }}</h2>
    <lib-segmented-control-toggle
      size="responsive"
      [ariaLabel]="'sessionData.axis' | translate"
      [options]="metricOptions()"
      [selectedOption]="preferences.metric"
      (selectedOptionChange)="onMetricChange($event)"
    />
    <hr />
    <div class="form">
      <h3 class="small" lang="en"><b>Add Metric</b></h3>
      <div class="toggles">
        @for (channel of preferences.availableOverlays; track channel) {
          <button
            type="button"
            class="btn btn-default"
            [id]="'flexCheckDefault-' + channel"
            [attr.aria-pressed]="preferences.flags[channel]"
            (click)="onOverlayFlagChange(channel)"
          >
            {{ channel | translate }}
          </button>
        }
      </div>
    </div>
  `,
})
export class ChartPreferencesComponent {
  private readonly translation = inject(TranslationService);

  readonly preferencesValue = input.required<WritableSignal<ChartPreferencesValue>>();

  protected readonly metricOptions = computed((): SwitchOption<ChartAxisMode>[] => [
    { value: 'Over Time', displayValue: this.translation.instant('time') },
    { value: 'Over Distance', displayValue: this.translation.instant('distance') },
  ]);

  protected onMetricChange(metric: ChartAxisMode): void {
    this.preferencesValue().update((value) => (metric === value.metric ? value : { ...value, metric, range: null }));
  }

  protected onOverlayFlagChange(channel: ChartMetric): void {
    this.preferencesValue().update((value) => toggled(value, channel));
  }
}
