import { Component, input, linkedSignal, output } from '@angular/core';
import { applyEach, disabled, form } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { FORM_PARTS } from '#library/field/form-parts';
import type { DisplayedMetric } from '#schedule/metrics.records';

/** Asks for the values of a day's metrics, each in a tab. The caller saves them, and then closes the dialog. */
@Component({
  selector: 'app-add-entry-multiple',
  imports: [DialogHeadComponent, FORM_PARTS, IconComponent, TranslatePipe],
  templateUrl: './add-entry-multiple.component.html',
  styles: `
    lib-field {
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
  readonly isSaving = input(false);
  /** The metric to show first. */
  readonly metric = input.required<DisplayedMetric>();
  readonly metrics = input.required<DisplayedMetric[]>();
  readonly metricsToSave = output<DisplayedMetric[]>();

  /** The entered values, in the order of `metrics`. */
  private readonly values = linkedSignal(() => this.metrics().map(({ model }) => model));
  protected readonly form = form(this.values, (path) =>
    applyEach(path, (value) => disabled(value, { when: ({ index }) => !this.metrics()[index()]?.editable })),
  );
  protected readonly activeId = linkedSignal(() => this.metric().metricId);

  protected submit(): void {
    const entries = this.metrics().map((metric, index) => ({ ...metric, model: this.values()[index]! }));
    this.metricsToSave.emit(entries.filter(({ editable }) => editable));
  }
}
