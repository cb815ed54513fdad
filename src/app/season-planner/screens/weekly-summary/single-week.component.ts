import { CdkDrag, type CdkDragDrop, type CdkDragStart, CdkDropList } from '@angular/cdk/drag-drop';
import { Component, computed, inject, input, model } from '@angular/core';
import { Router, RouterLink, UrlTree } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { takeUntil } from 'rxjs';
import { DAILY_WORKOUT_ROUTE } from '#core/constants/routes';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import { Freshness } from '#core/http/freshness';
import { sameId } from '#core/ids';
import { IconComponent } from '#core/icons/icon.component';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { ViewportService } from '#core/platform/viewport.service';
import { MemberDatePipe } from '#core/time/member-date';
import { SessionTitleComponent } from '#daily-workout/widgets/session-title/session-title.component';
import { ScheduleActions } from '#schedule/actions/schedule-actions';
import type { ScheduledSession, TrainingDay, TrainingWeek } from '#schedule/schedule.records';
import { calendarDayOf, disciplineOf, isCompleted, isRaceSessionCompleted } from '#schedule/session-rules';
import { VantrixAuthRedirect } from '#schedule/vantrix-auth-redirect';
import { injectWeekFigures } from '../../week-figures';
import type { WeeklySummaryQuery } from '../../week-rules';
import { WeekBarComponent } from './week-bar.component';

/** A session that is shown where it was dropped, until the weeks have been read again after its move. */
export interface DroppedSession {
  session: ScheduledSession;
  date: string;
  index: number;
}

/** How many ms a session must be pressed before it can be dragged. A finger that moves sooner scrolls the page. */
const DRAG_DELAY = { touch: 250, mouse: 0 };

/** How many px beside a day a session can still be dropped on it. */
const REACH = 40;

function isInReach(day: Element, { x, y }: { x: number; y: number }): boolean {
  const { left, right, top, bottom } = day.getBoundingClientRect();
  return Math.max(left - x, x - right, top - y, y - bottom) <= REACH;
}

function sessionsOf(day: TrainingDay, dropped?: DroppedSession): ScheduledSession[] {
  const sessions = day.sessions
    // A completed race is shown instead of its legs.
    .filter(({ multiSportWorkoutId }) => !(multiSportWorkoutId && isRaceSessionCompleted(day)))
    .filter(({ sessionId }) => !sameId(sessionId, dropped?.session.sessionId));
  if (dropped?.date === day.date) sessions.splice(dropped.index, 0, dropped.session);
  return sessions;
}

/** A week of the week grid: seven days with their sessions, which can be dragged to any day of the page. */
@Component({
  selector: 'app-single-week',
  imports: [
    CdkDrag,
    CdkDropList,
    IconComponent,
    LocalizedDatePipe,
    MemberDatePipe,
    RouterLink,
    SessionTitleComponent,
    TranslatePipe,
    WeekBarComponent,
  ],
  templateUrl: './single-week.component.html',
  styleUrl: './single-week.component.css',
})
export class SingleWeekComponent {
  private readonly router = inject(Router);
  private readonly loader = inject(DialogLoader);
  private readonly actions = inject(ScheduleActions);
  private readonly vantrix = inject(VantrixAuthRedirect);
  private readonly today = inject(Freshness).today;
  protected readonly isMobile = inject(ViewportService).isMobile;

  readonly week = input.required<TrainingWeek>();
  readonly runIntensityMetric = input<string>();
  /** The query for the links to the day's page, which needs it to lead back to these weeks. */
  readonly weeklyQuery = input.required<WeeklySummaryQuery>();
  /** Reads all weeks of the page again. */
  readonly reload = input.required<() => Promise<void>>();
  /** The session that was dropped last. All weeks of the page share it, since it can be dragged to another week. */
  readonly dropped = model<DroppedSession>();
  /** Whether a session of any week is being dragged. */
  readonly isDragging = model(false);

  protected readonly dragDelay = DRAG_DELAY;
  protected readonly figures = injectWeekFigures(this.week);

  private readonly dayPage = computed(() =>
    this.router.createUrlTree([DAILY_WORKOUT_ROUTE], { queryParams: this.weeklyQuery() }),
  );

  protected readonly days = computed(() =>
    this.week().days.map((day) => ({
      day,
      isToday: calendarDayOf(day) === this.today(),
      link: this.linkTo(day),
      blocks: sessionsOf(day, this.dropped()).map((session) => {
        const isRace = disciplineOf(session) === 'race';
        const isDone = isCompleted(session);
        return { session, isRace, isDone, link: isRace ? null : this.linkTo(day, session.sessionId) };
      }),
    })),
  );

  protected openMenu(day: TrainingDay): void {
    const code = import('#session-actions/widgets/daily-menu/daily-menu.component').then((m) => m.DailyMenuComponent);
    const inputs = { day, phaseId: this.week().phaseId, reload: this.reload() };
    void this.loader.open(code, { inputs, panelClass: 'daily-menu-modal' });
  }

  protected openRace({ otherRaceId }: ScheduledSession): void {
    if (otherRaceId == null) this.vantrix.openRaces();
    else this.vantrix.openRacePlan(otherRaceId);
  }

  /**
   * Sets `isDragging` until the session is dropped. Removes the outline from the day that it was over last, once it is
   * too far from that day. Changes the class directly, and listens here instead of in the template, so that the moves of
   * the pointer start no change detection.
   */
  protected followDrag({ source }: CdkDragStart): void {
    this.isDragging.set(true);
    source.moved.pipe(takeUntil(source.ended)).subscribe({
      next: ({ pointerPosition }) => {
        const day = document.querySelector('.cdk-drop-list-dragging');
        day?.classList.toggle('is-out-of-reach', !isInReach(day, pointerPosition));
      },
      complete: () => this.isDragging.set(false),
    });
  }

  protected async onDrop(drop: CdkDragDrop<TrainingDay, TrainingDay, ScheduledSession>): Promise<void> {
    const { container, previousContainer, currentIndex: index, previousIndex, item } = drop;
    if (!isInReach(container.element.nativeElement, drop.dropPoint)) return;
    if (container === previousContainer && index === previousIndex) return;
    this.dropped.set({ session: item.data, date: container.data.date, index });
    await this.actions.move([item.data], calendarDayOf(container.data), { reload: this.reload() });
    this.dropped.set(undefined);
  }

  /** Keeps the browser's link menu closed on a long press, which starts to drag the session. */
  protected onContextMenu(event: Event): void {
    if ((event as PointerEvent).pointerType === 'touch' && !this.isMobile()) event.preventDefault();
  }

  /** Builds a link directly: `createUrlTree` serializes and parses each parameter, which is slow for so many links. */
  private linkTo({ date }: TrainingDay, sessionId?: string): UrlTree {
    const { root, queryParams } = this.dayPage();
    return new UrlTree(root, { day: date, ...(sessionId && { sessionId }), ...queryParams });
  }
}
