import { Component, inject } from '@angular/core';
import { DialogService } from '#core/dialogs/dialog.service';
import { ThresholdHistoryPageComponent } from './history/threshold-history-page.component';
import { HELP_DIALOG, TrainingIntensitesHelpComponent } from './intensities/training-intensites-help.component';

/**
 * A page for developers, not translated. Shows what no button of the product opens: the assessment row and the help on
 * intensities. The row saves real entries.
 */
@Component({
  selector: 'app-assessment-row-gallery',
  imports: [ThresholdHistoryPageComponent],
  template: `
    <div class="controls">
      <button type="button" class="btn btn-default" (click)="page.history().openRow()">Add in the row</button>
      <button
        type="button"
        class="btn btn-default"
        (click)="page.history().openRow(page.history().currentAssessment())"
      >
        Edit the newest in the row
      </button>
      <button type="button" class="btn btn-default" (click)="openHelp()">Help on intensities</button>
    </div>
    <app-threshold-history #page />
  `,
  styles: '.controls { padding-top: var(--s5); }',
  host: { class: 'page stack' },
})
export class AssessmentRowGalleryComponent {
  private readonly dialogs = inject(DialogService);

  protected openHelp(): void {
    this.dialogs.open(TrainingIntensitesHelpComponent, HELP_DIALOG);
  }
}
