import { Component, computed, effect, inject, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { throwError } from 'rxjs';
import { FIT_PROFILE_ROUTE, WEEKLY_SUMMARY_ROUTE } from '#core/constants/routes';
import { DialogService } from '#core/dialogs/dialog.service';
import { answerOf } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { iconFor } from '#core/icons/icon-for';
import { IconComponent } from '#core/icons/icon.component';
import { ViewportService } from '#core/platform/viewport.service';
import { addDays, type Day, mondayOf, readDay, sundayOf, today, writeDay } from '#core/time/days';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import { XpProgressMobileComponent } from '../../widgets/xp-progress-mobile/xp-progress-mobile.component';
import { XpBonusesService } from '../../xp-bonuses.service';
import { XpService } from '../../xp.service';
import { DescriptionBonusesComponent } from '../description-bonuses/description-bonuses.component';
import { injectWayBack } from '../way-back';
import { bonusLineOf, sessionLinesOf } from './week-lines';

/** The XP that the bonuses and the sessions of one week have earned. */
@Component({
  selector: 'app-weekly-xp-progress-mobile',
  imports: [
    CustomTooltipDirective,
    IconComponent,
    LoadErrorComponent,
    RouterLink,
    TranslatePipe,
    XpProgressMobileComponent,
  ],
  templateUrl: './weekly-xp-progress-mobile.component.html',
  styles: `
    .list-item {
      flex-wrap: wrap;
      min-height: 52px;
    }
    .list-item > .main {
      flex-basis: min-content;
      color: var(--text);
      text-transform: capitalize;
    }
    .date {
      min-width: 2.5em;
    }
    .push,
    .list-item > :last-child {
      margin-left: auto;
      white-space: nowrap;
    }
    header.row {
      flex-wrap: wrap;
      row-gap: 0;
    }
    header + :is(.list, p, lib-load-error) {
      margin-top: var(--s2);
    }
  `,
  host: { class: 'stack one-column' },
})
export class WeeklyXpProgressMobileComponent {
  private readonly router = inject(Router);
  private readonly dialogs = inject(DialogService);
  private readonly xpService = inject(XpService);
  private readonly bonusesService = inject(XpBonusesService);
  private readonly freshness = inject(Freshness);
  private readonly wayBack = injectWayBack();
  protected readonly isMobile = inject(ViewportService).isMobile;

  /** `minDate` and `weeks` are query parameters. */
  readonly minDate = input<string>();
  readonly weeks = input<string>();

  protected readonly fitProfileRoute = FIT_PROFILE_ROUTE;
  protected readonly iconFor = iconFor;
  private readonly hasQuery = computed(() => !!this.minDate() && !!this.weeks());
  protected readonly day = computed(() => readDay(this.minDate()) ?? readDay(new Date(this.minDate() ?? NaN)));

  protected readonly scoreRequest = rxResource({
    params: () => (this.hasQuery() ? { day: this.day(), noOfWeeks: parseInt(this.weeks()!, 10) || 1 } : undefined),
    stream: ({ params }) => this.freshness.follow(() => this.getWeek(params.day, params.noOfWeeks)),
  });
  protected readonly xpScore = answerOf(this.scoreRequest);
  protected readonly week = computed(() => this.xpScore()?.week?.[0]);
  protected readonly daysSessions = computed(() => sessionLinesOf(this.week()));

  protected readonly bonusRequest = rxResource({
    params: () => (this.scoreRequest.status() === 'resolved' ? mondayOf(this.day()!) : undefined),
    stream: ({ params }) => this.freshness.follow(() => this.bonusesService.getXPBonusesList(params)),
  });
  protected readonly xpBonuses = answerOf(this.bonusRequest);
  protected readonly bonusLines = computed(() => (this.xpBonuses()?.xpBonuses ?? []).map(bonusLineOf));

  constructor() {
    effect(() => {
      if (!this.hasQuery()) this.dayChange(today());
    });
  }

  protected goBack(): void {
    this.wayBack(this.day() ?? today());
  }

  protected openModalDescription(): void {
    if (this.isMobile()) void this.router.navigateByUrl('/xp-bonuses/description');
    else this.dialogs.open(DescriptionBonusesComponent);
  }

  private getWeek(day: Day | null, noOfWeeks: number) {
    if (!day) return throwError(() => new Error('Invalid start date'));
    return this.xpService.getXpScoreByInterval(mondayOf(day), addDays(sundayOf(day), 7 * (noOfWeeks - 1)));
  }

  /**
   * Opens the weekly summary in place of this page. If this page stayed in the history, the browser's back button would
   * return to it, and it would open the summary again.
   */
  private dayChange(day: Day): void {
    const queryParams = { minDate: writeDay(day, 'MM/DD/YYYY'), weeks: 1 };
    void this.router.navigate([WEEKLY_SUMMARY_ROUTE], { queryParams, replaceUrl: true });
  }
}
