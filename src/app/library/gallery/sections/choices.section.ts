/*
 * Lays out checkboxes, radio buttons, switches and segmented controls in their sizes and states.
 * Several of them are bound both ways to the same signal, so a click on one moves the others,
 * while the unbound samples don't take part.
 */
import { Component, signal } from '@angular/core';
import { HorizontalSwitchComponent } from '../../choice/horizontal-switch.component';
import { LabelCheckboxComponent } from '../../choice/label-checkbox.component';
import { RadioButtonsComponent } from '../../choice/radio-buttons.component';
import { SegmentedControlToggleComponent } from '../../choice/segmented-control-toggle.component';
import type { SwitchOption } from '../../choice/switch.directive';

@Component({
  selector: 'lib-choices-section',
  imports: [HorizontalSwitchComponent, LabelCheckboxComponent, RadioButtonsComponent, SegmentedControlToggleComponent],
  template: `
    <div class="samples">
      <lib-label-checkbox label="Active" [(checkboxChecked)]="ticked" />
      <lib-label-checkbox label="Normal, small" mode="normal" size="small" [(checkboxChecked)]="ticked" />
      <lib-label-checkbox label="Loading" [loading]="true" />
      <lib-label-checkbox label="Disabled" [disabled]="true" />
    </div>
    <lib-radio-buttons ariaLabel="Where" [options]="places" selectedValue="OUTDOOR" />
    <lib-radio-buttons ariaLabel="Where, not chosen yet" [options]="places" />
    <lib-horizontal-switch ariaLabel="Switch" [options]="sports" [(selectedOption)]="sport" />
    <lib-horizontal-switch ariaLabel="Underscore" underscoreStyle [options]="sports" [(selectedOption)]="sport" />
    <lib-segmented-control-toggle ariaLabel="Segmented" [options]="sports" [(selectedOption)]="sport" />
    <lib-segmented-control-toggle ariaLabel="Small, nothing chosen" size="small" [options]="sports" />
    <lib-segmented-control-toggle ariaLabel="Extra small" size="xs" [options]="sports" [(selectedOption)]="sport" />
    <lib-segmented-control-toggle
      ariaLabel="Responsive"
      size="responsive"
      [options]="sports"
      [(selectedOption)]="sport"
    />
  `,
  host: { class: 'stack' },
})
export class ChoicesSection {
  /**
   * Shared by the first two checkboxes. The loading and disabled ones aren't bound to it.
   */
  protected readonly ticked = signal(true);
  /**
   * Has to equal a `value` in `sports` for an option to show as chosen. The small segmented
   * control is left unbound to show the state with no choice.
   */
  protected readonly sport = signal('bike');
  /**
   * The first radio group preselects 'OUTDOOR' by its value, not its label, and the second gets no
   * selected value.
   */
  protected readonly places = [
    { label: 'Indoor', value: 'INDOOR' },
    { label: 'Outdoor', value: 'OUTDOOR' },
  ];
  /**
   * The three options differ on purpose: plain text, text with an icon, and text that contains
   * markup.
   */
  protected readonly sports: SwitchOption<string>[] = [
    { value: 'swim', displayValue: 'Swim' },
    { value: 'bike', displayValue: 'Bike', icon: 'bike' },
    { value: 'run', displayValue: '<i>Run</i>' },
  ];
}
