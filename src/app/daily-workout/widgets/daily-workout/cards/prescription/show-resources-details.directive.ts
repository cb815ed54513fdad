import { Directive, inject, input } from '@angular/core';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import type { WorkoutResource } from '#schedule/schedule.records';
import { RESOURCE_LINK } from './prescription-text';

/** Opens the explanation of a drill or a term when its link in this element is pressed. */
@Directive({
  selector: '[showResourcesDetails]',
  host: { '(click)': 'open($event)', '(keydown.enter)': 'open($event)', '(keydown.space)': 'open($event)' },
})
export class ShowResourcesDetailsDirective {
  private readonly dialogLoader = inject(DialogLoader);

  readonly showResourcesDetails = input.required<readonly WorkoutResource[]>();

  protected async open(event: Event): Promise<void> {
    const searchPhrase = (event.target as Element).closest(`.${RESOURCE_LINK}`)?.getAttribute('value');
    if (!searchPhrase) return;
    event.preventDefault();

    const resources = this.showResourcesDetails();
    const code = import('./workout-resources-modal.component').then((m) => m.WorkoutResourcesModalComponent);
    await this.dialogLoader.open(code, { inputs: { searchPhrase, resources } });
  }
}
