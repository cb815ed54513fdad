import { Component, signal } from '@angular/core';
import { CustomTooltipDirective } from '../../tooltip/custom-tooltip.directive';
import type { TooltipPlacement } from '../../tooltip/tooltip-options';

@Component({
  selector: 'lib-tooltip-section',
  imports: [CustomTooltipDirective],
  template: `
    <div class="samples">
      @for (side of sides; track side) {
        <button type="button" class="btn btn-default" [customTooltip]="long" [placement]="side">{{ side }}</button>
      }
      <button type="button" class="btn btn-default" customTooltip="On white" theme="light">Light</button>
      <button type="button" class="btn btn-default" customTooltip="Threshold run|45 min">With a note</button>
      <button type="button" class="btn btn-default" [customTooltip]="week" [tooltipContext]="{ number: 12 }">
        Template
      </button>
      <button type="button" class="btn btn-default" customTooltip="Stays until the next click" trigger="click">
        On click
      </button>
      <button type="button" class="btn btn-default" customTooltip="Goes by itself" trigger="click" hide-delay="1000">
        On click, for a while
      </button>
    </div>
    <label class="field" [class.has-error]="error()">
      <b>Humidity (try 101)</b>
      <span class="input">
        <input
          #field
          inputmode="numeric"
          tooltip-type="error"
          [customTooltip]="error()"
          (input)="error.set(+field.value > 100 ? 'Enter a value from 0 to 100' : '')"
        />
      </span>
    </label>
    <ng-template #week let-number="number"
      ><b>Week {{ number }}</b
      ><br />Development</ng-template
    >
  `,
  host: { class: 'stack' },
})
export class TooltipSection {
  protected readonly sides: TooltipPlacement[] = ['top', 'bottom', 'left', 'right'];
  protected readonly long = 'A hint that is long enough to need more than one line of its tooltip';
  protected readonly error = signal('');
}
