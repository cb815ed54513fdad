import { Component, input, output } from '@angular/core';
import type { StepReport } from '../assistant-control';

/** A filled label with rounded ends: a button, or a text that repeats an answer. */
@Component({
  selector: 'lib-label-link',
  template: `
    @if (isButton()) {
      <button type="button" class="pill is-filled is-large range-button" (click)="onSelection()">{{ text() }}</button>
    } @else {
      <span class="pill is-filled is-large">{{ text() }}</span>
    }
  `,
  styles: ':host { display: grid; }',
})
export class LabelLinkComponent {
  readonly text = input('');
  readonly isButton = input(false);
  readonly uniqueName = input<string>();
  readonly valueSelected = output<StepReport>();

  protected onSelection(): void {
    this.valueSelected.emit({ uniqueName: this.uniqueName(), selectedValue: null });
  }
}
