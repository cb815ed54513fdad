import { Directive, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { of } from 'rxjs';
import { afterPaint } from '#core/platform/after-paint';
import type { AthleteProfile } from '#core/profile/profile.records';
import type { XpDayScore } from '#gamification/xp.records';
import type { ScheduledSession, TrainingDay } from '#schedule/schedule.records';

/** What the planned and the completed card both take from the screen, and report to it. */
@Directive()
export abstract class SessionCardDirective {
  readonly day = input<TrainingDay>();
  readonly session = input.required<ScheduledSession>();
  readonly profile = input.required<Partial<AthleteProfile>>();
  readonly runIntensityMetric = input<string>();
  readonly sessionXP = input<XpDayScore | null>();
  /** In the coach's portal the screen shows the notes itself. */
  readonly isCoachNotification = input(false);

  readonly nextSession = output();
  readonly prevSession = output();
  readonly explainStress = output();

  /** What lies far down a card is built once its top has been painted. */
  readonly isPainted = toSignal(afterPaint(of(true)));
}
