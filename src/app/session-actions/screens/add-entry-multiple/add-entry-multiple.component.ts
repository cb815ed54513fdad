import { Component, input, linkedSignal, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import type { DisplayedMetric } from '#schedule/metrics.records';

/** Takes the values of a day's metrics, one tab each. Its opener saves them, and hides it once that has worked. */
@Component({
  selector: 'app-add-entry-multiple',
  imports: [DialogHeadComponent, IconComponent, TranslatePipe],
  templateUrl: './add-entry-multiple.component.html',
  styles: `
    .input {
      margin-top: var(--s4);
    }
    /* A mouse cannot swipe to a tab that is out of sight. */
    .tabs {
      flex-wrap: wrap;
      row-gap: 0;
    }
  `,
})
export class AddEntryMultipleComponent {
  readonly displayModal = input.required<DisplayModal>();
  /** The one to show first. */
  readonly metric = input.required<DisplayedMetric>();
  readonly metrics = input.required<DisplayedMetric[]>();
  readonly metricsToSave = output<DisplayedMetric[]>();

  protected readonly entries = linkedSignal(this.metrics);
  protected readonly activeId = linkedSignal(() => this.metric().metricId);

  protected enter(entry: DisplayedMetric, model: string): void {
    this.entries.update((entries) =>
      entries.map((each) => (each.metricId === entry.metricId ? { ...each, model } : each)),
    );
  }

  protected submit(): void {
    this.metricsToSave.emit(this.entries().filter(({ editable }) => editable));
  }
}
