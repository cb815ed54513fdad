import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, input, output } from '@angular/core';
import type { LegendEntry } from './chart-types';

/** The legend of a chart. A click on an entry only emits its key: hiding the series is up to the parent component. */
@Component({
  selector: 'lib-chart-legend',
  imports: [NgTemplateOutlet],
  template: `
    <ul class="legend is-centred">
      @for (entry of entries(); track entry.key) {
        <li [style.--c]="entry.color">
          <ng-template #name
            ><i class="key" [class]="entry.shape ? 'is-' + entry.shape : ''"></i>{{ entry.label }}</ng-template
          >
          @if (clickable()) {
            <button
              type="button"
              class="btn"
              [attr.aria-pressed]="!entry.isHidden"
              (click)="entryClick.emit(entry.key)"
            >
              <ng-container [ngTemplateOutlet]="name" />
            </button>
          } @else {
            <ng-container [ngTemplateOutlet]="name" />
          }
        </li>
      }
    </ul>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class ChartLegendComponent {
  readonly entries = input.required<LegendEntry[]>();
  readonly clickable = input(false, { transform: booleanAttribute });
  /** Emits the key of the entry that was clicked. */
  readonly entryClick = output<string>();
}
