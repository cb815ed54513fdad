import {
  afterRenderEffect,
  Component,
  computed,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  viewChildren,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { GeneticsData } from '../../genetics/genetics.records';
import { EFFECT_CATEGORIES } from '../../genetics/results';
import { GaugeChartSvgComponent } from './gauge-chart-svg.component';

/** A tab for each category of the DNA results, with a gauge and the category's effect on training. */
@Component({
  selector: 'genetics-header',
  imports: [GaugeChartSvgComponent, TranslatePipe],
  template: `
    <div class="tabs">
      @for (effect of effects(); track $index) {
        <button
          #tab
          type="button"
          [class.is-active]="$index === position()"
          [attr.aria-pressed]="$index === position()"
          (click)="activeTab.set($index)"
        >
          {{ effect.geneEffectName }}
        </button>
      }
    </div>
    @if (effects()[position()]; as effect) {
      @let category = categories.at(position());
      <div class="category">
        @if (category) {
          <gauge-chart-svg
            [chartType]="category.chartType"
            [title]="category.text | translate"
            [result]="effect.geneEffectScore"
            [effectScoreDisplayString]="effect.geneEffectDisplayString"
          />
        }
        <div class="prose">
          <h2>{{ effect.geneEffectName }}</h2>
          <p>{{ effect.geneEffectDescription }}</p>
        </div>
        @if (category) {
          <div class="prose impact">
            <h3>{{ 'lib.genovara.trainingImpact' | translate }}</h3>
            <p>{{ category.impact | translate }}</p>
          </div>
        }
      </div>
    }
  `,
  styles: `
    .tabs > * {
      flex: 1 0 auto;
    }
    .category {
      display: grid;
      align-items: center;
      gap: var(--s5);
      margin-top: var(--s5);
    }
    .impact {
      padding: var(--s4);
      border-radius: var(--r2);
      background: var(--sunken);
    }
    @media (min-width: 992px) {
      .category {
        grid-auto-columns: minmax(0, 1fr);
        grid-auto-flow: column;
      }
    }
  `,
  host: { class: 'card' },
})
export class GeneticsHeaderComponent {
  private readonly query = toSignal(inject(ActivatedRoute).queryParamMap, { requireSync: true });
  private readonly tabs = viewChildren<ElementRef<HTMLElement>>('tab');

  readonly geneticsData = input.required<GeneticsData>();

  protected readonly categories = EFFECT_CATEGORIES;
  protected readonly effects = computed(() => this.geneticsData().geneEffectSummary ?? []);
  protected readonly activeTab = linkedSignal(() => Number(this.query().get('tab')));
  /** The index of the open tab. If the URL contains no valid index, the first tab opens. */
  protected readonly position = computed(() => (this.effects()[this.activeTab()] ? this.activeTab() : 0));

  constructor() {
    // Scroll to the selected tab, as a phone only has room for two.
    afterRenderEffect(() =>
      this.tabs()[this.position()]?.nativeElement.scrollIntoView({ block: 'nearest', inline: 'center' }),
    );
  }
}
