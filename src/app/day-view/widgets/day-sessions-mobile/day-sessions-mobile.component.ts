import { TitleCasePipe } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { DAILY_WORKOUT_ROUTE } from '#core/constants/routes';
import { IconComponent } from '#core/icons/icon.component';
import { LocalstorageService } from '#core/session/localstorage.service';
import { SessionTitleComponent } from '#daily-workout/widgets/session-title/session-title.component';
import type { XpDayScore } from '#gamification/xp.records';
import { SwipeDirective } from '#library/swipe/swipe.directive';
import type { ScheduledSession, TrainingDay } from '#schedule/schedule.records';
import { disciplineOf } from '#schedule/session-rules';
import { type DaySessionAction, menusOf, type SlideMenu } from './slide-menus';

/** A day's sessions as rows that link to them. In the week list, a swipe or an arrow key reveals a row's actions. */
@Component({
  selector: 'app-day-sessions-mobile',
  imports: [IconComponent, SessionTitleComponent, SwipeDirective, TitleCasePipe, TranslatePipe],
  templateUrl: './day-sessions-mobile.component.html',
  styleUrl: '../../../library/swipe/slide-row.css',
  styles: ':host { grid-template-columns: minmax(0, 1fr); overflow: clip; }',
  host: { class: 'day', '[hidden]': 'day().sessions.length > 0 && rows().length === 0' },
})
export class DaySessionsMobileComponent {
  private readonly router = inject(Router);
  private readonly member = inject(LocalstorageService);

  readonly day = input.required<TrainingDay>();
  /** The day's experience points. Null while the parent component loads them. */
  readonly sessionXP = input<XpDayScore | null>();
  readonly runIntensityMetric = input<string>();
  /** Whether the day's race is completed. The sessions for the individual legs of the race are then hidden. */
  readonly isRaceSessionCompleted = input(false);
  readonly isWeeklySummary = input(false);
  /** The row whose menu is open. The parent component passes it to all days, so that only one menu can be open. */
  readonly slideMenuHeading = input<HTMLElement>();

  readonly sessionAction = output<DaySessionAction>();
  readonly slideMenuHeadingChange = output<{ slideMenuHeading?: HTMLElement }>();
  /**
   * Emits if a swipe to the right reveals no menu, because the session can't be deleted. The parent component can then
   * ignore that swipe, which would otherwise change the week.
   */
  readonly onSlide = output();

  protected readonly openHeading = linkedSignal(this.slideMenuHeading);
  protected readonly slideMenu = signal<SlideMenu>('right');

  protected readonly rows = computed(() =>
    this.day()
      .sessions.filter(({ racePriority }) => racePriority !== 'C')
      .filter(({ multiSportWorkoutId }) => !(multiSportWorkoutId && this.isRaceSessionCompleted()))
      .map((session) => ({
        session,
        link: this.linkTo(session),
        menus: menusOf(session, this.member.actsAsAthlete()),
      })),
  );

  protected swipe(heading: HTMLElement, menu: SlideMenu, isOffered = true): void {
    if (!this.isWeeklySummary()) return;
    if (!isOffered) return this.onSlide.emit();
    this.slideMenu.set(menu);
    this.openHeading.update((open) => (open === heading ? undefined : heading));
    this.slideMenuHeadingChange.emit({ slideMenuHeading: this.openHeading() });
  }

  private linkTo(session: ScheduledSession) {
    const queryParams = { day: this.day().date, sessionId: session.sessionId };
    return disciplineOf(session) === 'race' ? null : this.router.createUrlTree([DAILY_WORKOUT_ROUTE], { queryParams });
  }
}
