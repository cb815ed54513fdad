import { Component, input, output } from '@angular/core';
import { MemberDatePipe } from '#core/time/member-date';
import type { WeekRaceData } from '#schedule/season.records';

@Component({
  selector: 'app-race-details-mobile',
  imports: [MemberDatePipe],
  template: `
    @let phaseClass = race().raceEventTypeName === 'Race Prep' ? 'prep-phase' : 'dev-phase';
    <h2>{{ race().raceName }}</h2>
    <p>
      {{ race().raceLocation }}<br /><b>{{ race().raceDate | memberDate: 'long' }}</b>
    </p>
    <div class="row is-centred">
      <span class="chip muted">{{ race().raceDistanceName }}</span>
      <span class="disc" [class]="phaseClass"
        ><b>{{ race().raceCategory }}</b></span
      >
    </div>
    <footer>
      <button type="button" class="btn btn-tinted delete" (click)="action.emit('delete')">Delete Race</button>
      <button type="button" class="btn btn-tinted" [class]="phaseClass" (click)="action.emit('view')">View Race</button>
    </footer>
  `,
  styles: `
    .row {
      margin-top: var(--s4);
    }
    .chip {
      text-transform: uppercase;
    }
    .delete {
      --c: var(--text-soft);
      --on-c: var(--on-ink);
    }
  `,
  host: { lang: 'en' },
})
export class RaceDetailsMobileComponent {
  readonly race = input.required<WeekRaceData>();
  readonly action = output<'delete' | 'view'>();
}
