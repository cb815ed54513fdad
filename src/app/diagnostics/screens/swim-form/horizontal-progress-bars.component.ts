import { Component, computed, input } from '@angular/core';
import { formatNumber } from '#core/language/localized-number.pipe';
import type { ProgressItem } from '../../swim-form/progress-item';

/** Percentages as bars. Their titles and numbers are always in English. */
@Component({
  selector: 'app-horizontal-progress-bars',
  template: `
    @if (bars(); as bars) {
      @if (progressTitle()) {
        <h3>{{ progressTitle() }}</h3>
      }
      @for (bar of bars; track bar.title) {
        <div class="item" lang="en">
          <span>{{ bar.title }}</span>
          <div
            class="progress"
            role="progressbar"
            aria-valuemin="0"
            aria-valuemax="100"
            [attr.aria-valuenow]="bar.perc"
            [attr.aria-label]="bar.title"
            [title]="bar.exact + ' %'"
          >
            <span [class]="progressDefColor()" [style.width.%]="bar.perc"></span>
          </div>
          <b>{{ bar.rounded }}%</b>
        </div>
      }
    } @else {
      <p class="muted" lang="en">No Data Available</p>
    }
  `,
  styles: `
    :host {
      display: grid;
      align-content: start;
      gap: var(--s2);
      font: var(--type-small);
    }
    .item {
      display: grid;
      grid-template: 'title value' 'bar bar' / 1fr auto;
      align-items: center;
      gap: var(--s1) var(--s3);
    }
    .progress {
      grid-area: bar;
      height: 5px;
      border-radius: 3px;
    }
    b {
      grid-area: value;
      text-align: right;
    }
    @media (min-width: 576px) {
      h3 {
        margin-left: calc(33% + var(--s3));
      }
      .item {
        grid-template: 'title bar value' / 33% 1fr 3em;
        text-align: right;
      }
      .progress {
        height: 15px;
      }
    }
  `,
})
export class HorizontalProgressBarsComponent {
  readonly progressItems = input<ProgressItem[]>();
  readonly progressTitle = input<string>();
  /** CSS classes for every bar. */
  readonly progressDefColor = input<string | string[]>('');

  protected readonly bars = computed(() =>
    this.progressItems()?.map((item) => ({
      ...item,
      rounded: Math.round(item.perc),
      exact: formatNumber(item.perc, 'en', 3, 0),
    })),
  );
}
