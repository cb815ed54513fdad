import { Component, input, model } from '@angular/core';
import { IconComponent } from '#core/icons/icon.component';
import { sameId } from '#core/ids';
import { TickedDirective } from '#library/choice/ticked.directive';
import type { ScheduledSession } from '#schedule/schedule.records';
import { disciplineIconOf, disciplineOf } from '#schedule/session-rules';

/** A list in which the member ticks the sessions that an action is for. */
@Component({
  selector: 'app-session-ticks',
  imports: [IconComponent, TickedDirective],
  template: `
    @for (session of sessions(); track session.sessionId) {
      <label class="check">
        <input type="checkbox" [libTicked]="isSessionSelected(session)" (change)="checkSession(session)" />
        <b>{{ session.sessionZoneLabel }}</b>
        <span class="disc push" [class]="disciplineOf(session)"><svg [appIcon]="disciplineIconOf(session)" /></span>
      </label>
    }
  `,
  styles: 'b { min-width: 0; overflow-wrap: anywhere; }',
  host: { role: 'group' },
})
export class SessionTicksComponent {
  readonly sessions = input.required<ScheduledSession[]>();
  /** In the order in which they were ticked. */
  readonly selectedSessions = model.required<ScheduledSession[]>();
  /** Whether a new tick removes the former one. */
  readonly onlyOne = input(false);

  protected readonly disciplineOf = disciplineOf;
  protected readonly disciplineIconOf = disciplineIconOf;

  protected isSessionSelected(session: ScheduledSession): boolean {
    return this.selectedSessions().some(({ sessionId }) => sameId(sessionId, session.sessionId));
  }

  protected checkSession(session: ScheduledSession): void {
    const others = this.selectedSessions().filter(({ sessionId }) => !sameId(sessionId, session.sessionId));
    if (this.isSessionSelected(session)) this.selectedSessions.set(others);
    else this.selectedSessions.set(this.onlyOne() ? [session] : [...others, session]);
  }
}
