import { afterRenderEffect, Directive, ElementRef, input, output, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { of } from 'rxjs';
import { afterPaint } from '#core/platform/after-paint';
import type { AthleteProfile } from '#core/profile/profile.records';
import type { XpDayScore } from '#gamification/xp.records';
import type { ScheduledSession, TrainingDay } from '#schedule/schedule.records';
import { SessionGuidanceComponent } from './prescription/session-guidance.component';

/** The inputs and outputs that the cards of planned and completed sessions have in common. */
@Directive()
export abstract class SessionCardDirective {
  readonly day = input<TrainingDay>();
  readonly session = input.required<ScheduledSession>();
  readonly profile = input.required<Partial<AthleteProfile>>();
  readonly runIntensityMetric = input<string>();
  readonly sessionXP = input<XpDayScore | null>();
  /** Whether the card is in the coach's portal. It has no notes there, as the page shows them above the card. */
  readonly isCoachNotification = input(false);
  /** Whether to scroll to the coach's note, because the member has opened its notification. */
  readonly leadsToNote = input(false);

  readonly nextSession = output();
  readonly prevSession = output();
  readonly explainStress = output();
  readonly noteReached = output();

  /** Whether the card's top has been painted. The parts further down are rendered only after that. */
  readonly isPainted = toSignal(afterPaint(of(true)));

  private readonly guidance = viewChild(SessionGuidanceComponent, { read: ElementRef<HTMLElement> });

  constructor() {
    afterRenderEffect(() => {
      const note = this.guidance();
      if (!this.leadsToNote() || !note) return;
      note.nativeElement.scrollIntoView({ block: 'nearest' });
      this.noteReached.emit();
    });
  }
}
