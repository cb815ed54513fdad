import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { MeasurementSystem } from '#core/constants/units';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import type { ScheduledSession } from '#schedule/schedule.records';
import { ActualsSwitchWrapperComponent } from '#session-data/widgets/data-panel/actuals-switch-wrapper.component';
import { DayStore } from '../day-store';

/** The panel with the data from the session's recorded files, or a placeholder of its size while they load. */
@Component({
  selector: 'app-recorded-data',
  imports: [ActualsSwitchWrapperComponent, LoadErrorComponent, TranslatePipe],
  template: `
    @if (files.hasFailed()) {
      <lib-load-error [message]="'sessionData.notLoaded' | translate" (retry)="files.retry()" />
    } @else if (files.linkedData()) {
      @for (panel of panels(); track panel.key) {
        <app-actuals-switch-wrapper
          [session]="session()"
          [measurementSystem]="measurementSystem()"
          [linkedData]="panel.linkedData"
          [fallbackStats]="files.fallbackStats()"
          [selectedDataFileIdx]="files.selectedDataFile()"
          (onLinkedFileChange)="files.selectedDataFile.set($event)"
        />
      }
    } @else {
      <div class="card is-recording">
        <i class="spinner" role="img" [attr.aria-label]="'dialog.pleaseWait' | translate"></i>
      </div>
    }
  `,
  styleUrl: './session-card.css',
  styles: `
    :host(:empty) {
      display: none;
    }
  `,
})
export class RecordedDataComponent {
  protected readonly files = inject(DayStore).files;

  readonly session = input.required<ScheduledSession>();
  readonly measurementSystem = input<MeasurementSystem>();

  /** A list with at most one panel. Its `key` makes `@for` create a new one if the session or its files change. */
  protected readonly panels = computed(() => {
    const linkedData = this.files.linkedData() ?? [];
    const hasNumbers =
      this.session().activityStats ?? this.files.fallbackStats() ?? linkedData[0]?.activitySplits.length;
    return hasNumbers ? [{ key: this.files.key(), linkedData }] : [];
  });
}
