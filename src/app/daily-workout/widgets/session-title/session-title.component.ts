import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { RouterLink, type UrlTree } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { answerOf } from '#core/http/answer-of';
import { retriedResource } from '#core/http/retried-resource';
import { IconComponent } from '#core/icons/icon.component';
import { DecimalMarkPipe } from '#core/language/decimal-mark.pipe';
import { TranslationService } from '#core/language/translation.service';
import { isTouchDevice } from '#core/platform/platform';
import { ViewportService } from '#core/platform/viewport.service';
import type { XpDayScore } from '#gamification/xp.records';
import { XpService } from '#gamification/xp.service';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { ScheduledSession, TrainingDay, UlvMeasure } from '#schedule/schedule.records';
import { calendarDayOf, disciplineIconOf, disciplineOf, isCompleted, zoneShares } from '#schedule/session-rules';
import { VantrixAuthRedirect } from '#schedule/vantrix-auth-redirect';
import {
  convertToHHMMmob,
  convertToHHMMSS,
  getScore,
  getSessionTime,
  getStressClass,
  getStressString,
  INTENSITY_ICONS,
  intensityOf,
  isEnduranceSession,
} from '#schedule/session-display';

let titleCount = 0;

/** The summary of a session: a row in a day or a week, or the large heading of the session's own page. */
@Component({
  selector: 'app-session-title',
  imports: [CustomTooltipDirective, DecimalMarkPipe, IconComponent, NgTemplateOutlet, RouterLink, TranslatePipe],
  templateUrl: './session-title.component.html',
  styleUrl: './session-title.component.css',
  host: {
    class: 'session',
    '[class]': 'discipline()',
    '[class.is-title]': 'isLarge()',
    '[class.is-done]': 'isDone() && !isLarge()',
    '[class.weekly]': 'isWeeklyDesktop()',
    '[class.hasNotifications]': 'session().sessionHasNotification',
  },
})
export class SessionTitleComponent {
  private readonly xpService = inject(XpService);
  private readonly vantrix = inject(VantrixAuthRedirect);
  private readonly translation = inject(TranslationService);
  protected readonly isMobile = inject(ViewportService).isMobile;

  readonly session = input.required<ScheduledSession>();
  readonly day = input<TrainingDay>();
  readonly runIntensityMetric = input<string>();
  /** The XP for the day's sessions. Null while the parent component loads it. If undefined, the XP is loaded here. */
  readonly sessionXP = input<XpDayScore | null>();
  readonly isWeekly = input(false, { transform: booleanAttribute });
  readonly isLarge = input(false, { transform: booleanAttribute });
  /** The page that a press on the row opens. The whole row can be pressed, but its buttons aren't inside the link. */
  readonly link = input<UrlTree | null>();
  /** Emits when the label of the planned stress is pressed. It is only a button if `isLarge` is set. */
  readonly explainStress = output();

  protected readonly discipline = computed(() => disciplineOf(this.session()));
  protected readonly isRace = computed(() => this.discipline() === 'race');
  protected readonly sportId = `session-sport-${++titleCount}`;
  /** The sport for screen readers, since only an icon or a colour shows it. Undefined if the title already names it. */
  protected readonly sport = computed(() => {
    const discipline = this.discipline();
    if (discipline === 'race' || discipline === 'other') return undefined;
    const name = this.translation.instant(`sessionType.${discipline}`);
    return new RegExp(`\\b${name}\\b`, 'i').test(this.session().sessionZoneLabel) ? undefined : name;
  });
  protected readonly isEndurance = computed(() => isEnduranceSession(this.session()));
  protected readonly isDone = computed(
    () => isCompleted(this.session()) || (this.isRace() && !!this.session().raceCompleted),
  );
  protected readonly isWeeklyDesktop = computed(() => this.isWeekly() && !this.isMobile());
  protected readonly hasZoneBar = computed(() => !this.isRace() && this.discipline() !== 'strength');
  protected readonly hasZoneTooltip = computed(() => {
    const { autoCreated, autoCreationReviewed } = this.session();
    return this.isWeeklyDesktop() && !(autoCreated === true && autoCreationReviewed === false);
  });

  protected readonly icon = computed(() => {
    if (this.isDone()) return 'check';
    return this.isRace() ? 'trophy' : disciplineIconOf(this.session());
  });
  protected readonly iconPlan = computed(() => this.iconOf(this.session().plannedULV));
  protected readonly iconActual = computed(() => this.iconOf(this.session().actualULV));
  protected readonly time = computed(() => getSessionTime(this.session().sessionTime));
  protected readonly stressClass = computed(() => getStressClass(this.session().plannedULV?.ulv));
  protected readonly stress = computed(() => getStressString(this.session().plannedULV?.ulv));
  protected readonly score = computed(() => getScore(this.session()));
  protected readonly duration = computed(() =>
    convertToHHMMmob(this.isDone() ? this.session().actualTotal : this.session().plannedTotal),
  );
  protected readonly actualTime = computed(() => convertToHHMMSS(this.session().actualTotal));
  protected readonly plannedTime = computed(() => convertToHHMMSS(this.session().plannedTotal));
  protected readonly shares = computed(() => zoneShares(this.session()));
  protected readonly tooltipTrigger = isTouchDevice() ? 'click' : 'hover';

  private readonly ownRead = retriedResource({
    params: () =>
      this.sessionXP() === undefined && this.isEndurance() ? calendarDayOf(this.day() ?? this.session()) : undefined,
    stream: ({ params: day }) => this.xpService.getXpScoreByInterval(day),
  });
  private readonly ownXp = answerOf(this.ownRead);
  /** The session's XP. Undefined while the XP is loading. */
  protected readonly points = computed(() => {
    if (this.sessionXP() === null || this.ownRead.isLoading()) return undefined;
    const day = this.sessionXP() ?? this.ownXp()?.dayScore;
    return day?.sessionXpMap?.get(Number(this.session().sessionId)) ?? { attainedXp: 0, maxXp: 0 };
  });

  protected navigateToRace(event: Event): void {
    event.stopPropagation();
    this.vantrix.openRaceOf(this.session());
  }

  private iconOf(stress: UlvMeasure | undefined) {
    const measure = intensityOf(this.session(), stress, this.runIntensityMetric());
    return measure && INTENSITY_ICONS[measure];
  }
}
