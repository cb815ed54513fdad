import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Freshness } from '#core/http/freshness';
import type { IconName } from '#core/icons/icon-names';
import { IconComponent } from '#core/icons/icon.component';
import { LocalizedNumberPipe } from '#core/language/localized-number.pipe';
import { addDays } from '#core/time/days';
import { type DailyLoads, MEASURE_TEXTS } from '../../stress/daily-loads';
import { CHANGE_DAYS, deltaValue, summaryText, summaryValue } from '../../stress/readiness';
import type { Sport } from '../../stress/stress.records';

const summaryIcon = (change: number): IconName =>
  change < 0 ? 'arrow-down' : change > 0 ? 'arrow-up' : 'arrows-horizontal';

/** Yesterday's readiness and three kinds of stress, each with its recent change and its level, such as "high". */
@Component({
  selector: 'app-readiness-summary',
  imports: [IconComponent, LocalizedNumberPipe, TranslatePipe],
  template: `
    @for (box of boxes(); track box.name) {
      <div>
        <p class="readout">
          {{ box.name | translate }} <i aria-hidden="true">|</i>
          <b>{{ box.value | localizedNumber: box.decimals }}</b>
        </p>
        <span class="chip has-tooltip" tabindex="0">
          <svg class="icon-sm" [appIcon]="box.icon" />
          @if (box.change < 0) {
            <span class="visually-hidden">−</span>
          }
          <b>{{ box.distance | localizedNumber: box.decimals }}</b>
          @if (box.level) {
            <span class="muted" aria-hidden="true">|</span> {{ box.level | translate }}
          }
          <span class="tooltip">{{ box.hint | translate: box }}</span>
        </span>
      </div>
    }
  `,
  host: { class: 'chart-summary' },
})
export class ReadinessSummaryComponent {
  private readonly today = inject(Freshness).today;

  readonly loads = input.required<DailyLoads>();
  readonly sports = input.required<Sport[]>();

  protected readonly boxes = computed(() =>
    (['Drv', 'RtsSeven', 'Rts', 'readiness'] as const).map((measure) => {
      // Yesterday, as today isn't over yet.
      const at = addDays(this.today(), -1);
      const value = summaryValue(this.loads(), this.sports(), measure, at);
      const change = deltaValue(this.loads(), this.sports(), measure, at);
      const numberOfDays = CHANGE_DAYS[measure];
      return {
        name: MEASURE_TEXTS[measure],
        value,
        decimals: measure === 'readiness' ? 1 : 0,
        change,
        distance: Math.abs(change),
        icon: summaryIcon(change),
        level: value === undefined ? '' : summaryText(value, measure, this.sports().length),
        hint: numberOfDays > 1 ? 'lib.myMetrics.nDayChange' : 'lib.myMetrics.dailyChange',
        numberOfDays,
      };
    }),
  );
}
