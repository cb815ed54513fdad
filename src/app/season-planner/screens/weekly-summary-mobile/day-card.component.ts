import { TitleCasePipe } from '@angular/common';
import { afterNextRender, Component, computed, inject, input, output, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { SINGLE_DAY_ROUTE } from '#core/constants/routes';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import type { DayAction } from '#day-view/carousel-day-actions';
import { PointsPipe } from '#gamification/points.pipe';
import type { XpDayScore } from '#gamification/xp.records';
import { SwipeDirective } from '#library/swipe/swipe.directive';
import { hasTraining } from '#schedule/actions/allowed-actions';
import type { TrainingDay } from '#schedule/schedule.records';
import { convertToHHMMmob } from '#schedule/session-display';
import { calendarDayOf, disciplineIconOf, disciplineOf, secondsOf } from '#schedule/session-rules';
import { dayPointsOf } from '../../week-rules';
import { getDayString } from './week-span';

const MENU = [
  { action: 'add', label: 'action.add', icon: 'plus', needsTraining: false },
  { action: 'restore', label: 'restore', icon: 'restore', needsTraining: false },
  { action: 'copy', label: 'copy', icon: 'copy', needsTraining: true },
  { action: 'move', label: 'move', icon: 'arrows-move', needsTraining: true },
] as const;

/** A day in the list of a week. A tap expands its content; a swipe or an arrow key reveals its menu. */
@Component({
  selector: 'app-day-card',
  imports: [IconComponent, PointsPipe, RouterLink, SwipeDirective, TitleCasePipe, TranslatePipe],
  templateUrl: './day-card.component.html',
  styleUrls: ['../../../library/swipe/slide-row.css', './day-card.component.css'],
  host: { role: 'region', '[attr.aria-label]': 'title()' },
})
export class DayCardComponent {
  private readonly language = inject(TranslationService).language;

  readonly day = input.required<TrainingDay>();
  readonly sessionXP = input<XpDayScore>();
  readonly isActive = input(false);
  readonly isOpen = input(false);
  /** The row whose menu is open, among all rows of the page. */
  readonly slideMenuHeading = input<HTMLElement>();
  /** Emits after each swipe or arrow key: the row whose menu must now be open, if any. */
  readonly slid = output<HTMLElement | undefined>();
  readonly dayAction = output<DayAction>();
  readonly toggled = output();

  protected readonly dayRoute = SINGLE_DAY_ROUTE;
  protected readonly title = computed(() => getDayString(calendarDayOf(this.day()), this.language()));
  protected readonly menu = computed(() => MENU.filter((entry) => !entry.needsTraining || hasTraining(this.day())));
  protected readonly iconArray = computed(() =>
    this.day().sessions.map((session) => ({
      type: disciplineOf(session),
      icon: disciplineIconOf(session),
      name: session.sessionZoneLabel,
    })),
  );
  /** The planned duration of the day's training. Like the week's total, it doesn't include races. */
  protected readonly total = computed(() => {
    const training = this.day().sessions.filter((session) => disciplineOf(session) !== 'race');
    const seconds = training.reduce((sum, { plannedTotal }) => sum + secondsOf(plannedTotal), 0);
    return training.length ? convertToHHMMmob(seconds) : '';
  });
  protected readonly points = computed(() => {
    const score = this.sessionXP();
    return score && dayPointsOf(score);
  });

  /**
   * Whether the sessions unfold when the card opens. They don't in a card that is open from the start, as after a step
   * back: the cards below it would move.
   */
  protected readonly unfolds = signal(false);

  constructor() {
    afterNextRender(() => this.unfolds.set(true));
  }

  protected slideMenuRight(heading: HTMLElement): void {
    this.slid.emit(this.slideMenuHeading() === heading ? undefined : heading);
  }

  /** Expands or collapses the card. If its menu is open, a tap only closes the menu. */
  protected toggle(heading: HTMLElement): void {
    if (this.slideMenuHeading() !== heading) this.toggled.emit();
  }
}
