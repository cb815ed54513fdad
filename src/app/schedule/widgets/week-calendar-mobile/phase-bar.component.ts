import { Component, computed, inject, input } from '@angular/core';
import { TranslationService } from '#core/language/translation.service';
import type { Day } from '#core/time/days';
import { formatDate } from '#core/time/format-date';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { CalendarPhase } from '../../season.records';
import { barSegments, endOf, kindOf, startOf } from './calendar-rules';

/** A bar that stands for a month, divided among the season's phases. */
@Component({
  selector: 'app-phase-bar',
  imports: [CustomTooltipDirective],
  template: `
    @for (segment of segments(); track $index) {
      <i
        [class]="segment.kind"
        [style.margin-left.%]="segment.offset"
        [style.width.%]="segment.width"
        [customTooltip]="hasTooltips() ? tip : ''"
      ></i>
      <ng-template #tip>{{ segment.name }}<br />{{ segment.dates }}</ng-template>
    }
  `,
  styles: ':host { background: var(--sunken); }',
  host: { class: 'zone-bar', role: 'img', '[attr.aria-label]': 'spoken()' },
})
export class PhaseBarComponent {
  private readonly translate = inject(TranslationService);

  readonly phases = input.required<CalendarPhase[]>();
  /** Any day of the month. */
  readonly month = input.required<Day>();
  readonly hasTooltips = input(false);

  protected readonly segments = computed(() =>
    barSegments(this.phases(), this.month()).map(({ phase, offset, width }) => {
      const kind = kindOf(phase);
      const key = `weekCalendar.length.${kind === 'gap' || kind === 'devel' ? kind : 'racePrep'}`;
      const form = this.translate.instant('weekCalendar.shortDate');
      const dates = [startOf(phase), endOf(phase)].map((day) => formatDate(day, form)).join(' - ');
      return { kind, offset, width, dates, name: this.translate.instant(key, { weeks: phase.duration }) };
    }),
  );

  protected readonly spoken = computed(() =>
    [
      this.translate.instant('weekCalendar.phases'),
      ...this.segments().map(({ name, dates }) => `${name}, ${dates}`),
    ].join('. '),
  );
}
