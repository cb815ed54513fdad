import { Component, computed, input } from '@angular/core';
import type { ScheduledSession } from '#schedule/schedule.records';
import { disciplineOf, isCompleted, zoneShares } from '#schedule/session-rules';

/** A bar that divides a session's planned time into zones. */
@Component({
  selector: 'app-zone-shares',
  host: { class: 'zone-bar', '[class]': 'workoutClass()' },
  template: `
    @for (zone of zones(); track $index) {
      <i [class]="zone.zoneType" [style.width.%]="zone.percent"></i>
    }
  `,
})
export class ZoneSharesComponent {
  readonly session = input.required<ScheduledSession>();

  protected readonly zones = computed(() => zoneShares(this.session()));
  protected readonly workoutClass = computed(() => {
    const discipline = disciplineOf(this.session());
    return isCompleted(this.session()) || discipline === 'strength' ? `workout-${discipline}` : '';
  });
}
