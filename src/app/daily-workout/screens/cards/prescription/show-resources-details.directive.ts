import { Directive, inject, input } from '@angular/core';
import { CommonUtils } from '../../../../core/common-utils';
import { DialogService } from '../../../../core/dialogs/dialog.service';
import type { WorkoutResource } from '../../../../season-planner/schedule.records';
import { RESOURCE_LINK } from './prescription-text';

/** Opens the resource behind a link of the prescription inside the element. */
@Directive({
  selector: '[showResourcesDetails]',
  host: { '(click)': 'open($event)', '(keydown.enter)': 'open($event)', '(keydown.space)': 'open($event)' },
})
export class ShowResourcesDetailsDirective {
  private readonly dialogs = inject(DialogService);

  readonly showResourcesDetails = input.required<readonly WorkoutResource[]>();

  private isOpening = false;

  protected async open(event: Event): Promise<void> {
    const searchPhrase = (event.target as Element).closest(`.${RESOURCE_LINK}`)?.getAttribute('value');
    if (!searchPhrase) return;
    event.preventDefault();
    if (this.isOpening) return;

    const resources = this.showResourcesDetails();
    this.isOpening = true;
    try {
      const { WorkoutResourcesModalComponent } = await import('./workout-resources-modal.component');
      this.dialogs.open(WorkoutResourcesModalComponent, { inputs: { searchPhrase, resources } });
    } catch {
      CommonUtils.defaultErrorModalMessage(this.dialogs);
    } finally {
      this.isOpening = false;
    }
  }
}
