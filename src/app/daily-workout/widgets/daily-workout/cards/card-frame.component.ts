import { Component, inject, input } from '@angular/core';
import { LocalstorageService } from '#core/session/localstorage.service';
import { SwipeDirective } from '#library/swipe/swipe.directive';
import { SessionTitleComponent } from '../../session-title/session-title.component';
import { DayStore } from '../day-store';
import { SessionNotesMobileComponent } from './notes/session-notes-mobile.component';
import type { SessionCardDirective } from './session-card.directive';

/** The layout that the cards of planned and completed sessions share: the session's title above, its notes below. */
@Component({
  selector: 'app-card-frame',
  imports: [SessionNotesMobileComponent, SessionTitleComponent, SwipeDirective],
  template: `
    @let session = card().session();
    <section class="card" swipe (next)="card().nextSession.emit()" (previous)="card().prevSession.emit()">
      <app-session-title
        isLarge
        [session]="session"
        [day]="card().day()"
        [runIntensityMetric]="card().runIntensityMetric()"
        [sessionXP]="card().sessionXP() ?? null"
        (explainStress)="card().explainStress.emit()"
      />
    </section>

    <ng-content />

    @if (!card().isCoachNotification()) {
      @if (card().isPainted()) {
        <app-session-notes-mobile
          [session]="session"
          [isCoach]="member.actsAsAthlete()"
          [athleteProfile]="card().profile()"
          [conversationId]="session.conversationId"
          (conversationIdChange)="store.updateSession(session.sessionId, { conversationId: $event })"
        />
      } @else {
        <div class="card is-coming"></div>
      }
    }
  `,
  styleUrl: './session-card.css',
  host: { class: 'stack' },
})
export class CardFrameComponent {
  protected readonly store = inject(DayStore);
  protected readonly member = inject(LocalstorageService);

  readonly card = input.required<SessionCardDirective>();
}
