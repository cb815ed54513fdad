import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';

/** Four buttons that move a chart back and forward, slowly or fast. The component's content is in the middle. */
@Component({
  selector: 'app-chart-pager',
  imports: [IconComponent, TranslatePipe],
  template: `
    <button
      type="button"
      class="btn btn-icon"
      [title]="'lib.myMetrics.fastReverse' | translate"
      (click)="move.emit(-fastSteps())"
    >
      <svg appIcon="chevrons-left" />
    </button>
    <button type="button" class="btn btn-icon" [title]="'lib.myMetrics.reverse' | translate" (click)="move.emit(-1)">
      <svg appIcon="chevron-left" />
    </button>
    <ng-content />
    <button type="button" class="btn btn-icon" [title]="'lib.myMetrics.forward' | translate" (click)="move.emit(1)">
      <svg appIcon="chevron-right" />
    </button>
    <button
      type="button"
      class="btn btn-icon"
      [title]="'lib.myMetrics.fastForward' | translate"
      (click)="move.emit(fastSteps())"
    >
      <svg appIcon="chevrons-right" />
    </button>
  `,
  host: { class: 'btn-group push' },
})
export class ChartPagerComponent {
  readonly fastSteps = input.required<number>();
  /** The number of steps, which is negative for a move back. */
  readonly move = output<number>();
}
