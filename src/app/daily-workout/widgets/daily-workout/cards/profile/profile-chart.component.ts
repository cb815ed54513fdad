import { Component, computed, ElementRef, inject, input, linkedSignal } from '@angular/core';
import { isTouchDevice } from '#core/platform/platform';
import type { TooltipOptions } from '#library/tooltip/tooltip-options';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { ScheduledSession } from '#schedule/schedule.records';
import { disciplineOf, zoneShares } from '#schedule/session-rules';
import { ZoneService } from '#schedule/zone.service';
import { valuesOf } from '../zones/zone-rules';
import type { PrescribedProfile } from './prescribed-profile';
import { getPrescribedProfileSegmentText } from './segment-text';

const DENSE_FROM = 40;

/** A chart with a bar for each step of the workout. Tab reaches one bar, and the arrow keys move on to the others. */
@Component({
  selector: 'app-profile-chart',
  imports: [CustomTooltipDirective],
  template: `
    @for (bar of bars(); track $index) {
      <span
        role="img"
        [class]="bar.zoneType"
        [style.width.%]="bar.width"
        [tabindex]="$index === focused() ? 0 : -1"
        [attr.aria-label]="bar.label"
        [customTooltip]="tooltip"
        [tooltipContext]="bar.text"
        [options]="tooltipOptions"
        (focus)="focused.set($index)"
      ></span>
    }
    <ng-template #tooltip let-lines="lines" let-range="range">
      @for (line of lines; track $index) {
        <div>{{ line }}</div>
      }
      @if (range) {
        {{ range.start }}<b>-{{ range.target }}-</b>{{ range.end }}
      }
    </ng-template>
  `,
  styles: `
    :host {
      min-height: max(140px, var(--top-zone) * 32px + 1px);
    }
    span {
      transform-origin: bottom;
      animation: stand-up var(--normal) var(--ease);
    }
    span:hover {
      opacity: 0.8;
    }
    :host(.is-dense) {
      gap: min(2px, 0.2%);
    }
    :host(.is-dense) > span {
      min-width: 1px;
    }
    @keyframes stand-up {
      from {
        scale: 1 0;
      }
    }
  `,
  host: {
    class: 'profile',
    role: 'group',
    '[class.is-dense]': 'isDense()',
    '[style.--top-zone]': 'topZone()',
    '[attr.aria-busy]': '!profile()',
    '(keydown.arrowleft)': 'focusBar($event, focused() - 1)',
    '(keydown.arrowright)': 'focusBar($event, focused() + 1)',
    '(keydown.home)': 'focusBar($event, 0)',
    '(keydown.end)': 'focusBar($event, bars().length - 1)',
  },
})
export class ProfileChartComponent {
  private readonly zones = inject(ZoneService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly session = input.required<ScheduledSession>();
  /** The steps of the workout. While they are undefined, the chart is empty but keeps its height. */
  readonly profile = input<PrescribedProfile>();

  protected readonly tooltipOptions: Partial<TooltipOptions> = {
    'tooltip-class': 'tooltip-nowrap',
    'animation-duration': 100,
    ...(isTouchDevice() && { trigger: 'click', 'hide-delay': 2000 }),
  };
  /**
   * The session's highest zone, which determines the chart's height. It comes from the session's record, so the chart
   * already has its height before the bars have loaded.
   */
  protected readonly topZone = computed(() =>
    Math.max(0, ...zoneShares(this.session()).map(({ zoneType }) => Number(zoneType[1]))),
  );
  protected readonly isDense = computed(() => this.bars().length >= DENSE_FROM);
  protected readonly focused = linkedSignal({ source: this.profile, computation: () => 0 });

  protected readonly bars = computed(() => {
    const { segments = [], totalDuration } = this.profile() ?? {};
    const values = new Map<string, ReturnType<typeof valuesOf>>(
      this.session().zones?.map((zone) => [zone.zoneType, valuesOf(this.zones, zone)]),
    );
    const unit = this.zones.getSelectedParam() === 'yardsThenPace' ? 'yds' : 'm';
    const poolUnit = disciplineOf(this.session()) === 'swim' ? unit : undefined;
    return segments.map((segment) => {
      const { zoneType, duration } = segment;
      const text = getPrescribedProfileSegmentText(segment, values.get(zoneType), poolUnit);
      return {
        zoneType,
        text,
        width: totalDuration ? (duration / totalDuration) * 100 : 0,
        label: [zoneType !== 'z0' && zoneType.toUpperCase(), ...text.lines, text.range?.target]
          .filter(Boolean)
          .join(' '),
      };
    });
  });

  protected focusBar(event: Event, index: number): void {
    event.preventDefault();
    // Otherwise, the page would handle the arrow key too, and switch to another day.
    event.stopPropagation();
    (this.element.children[index] as HTMLElement | undefined)?.focus();
  }
}
