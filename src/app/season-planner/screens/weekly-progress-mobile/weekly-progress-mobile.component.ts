import { Location } from '@angular/common';
import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { WEEKLY_SUMMARY_ROUTE } from '#core/constants/routes';
import { answerOf } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { retriedResource } from '#core/http/retried-resource';
import { IconComponent } from '#core/icons/icon.component';
import { today } from '#core/time/days';
import { formatDate } from '#core/time/format-date';
import { disciplineIconOf, disciplineOf } from '#schedule/session-rules';
import { WeeklyService } from '#schedule/weekly.service';
import { lastDayOf, rangeOf, readWeekQuery, weekQuery } from '../../week-rules';

/** The page with a week's execution score and the score of each session. */
@Component({
  selector: 'app-weekly-progress-mobile',
  imports: [IconComponent],
  templateUrl: './weekly-progress-mobile.component.html',
  styles: `
    :host {
      display: block;
    }
    .score-box {
      display: grid;
      justify-items: center;
    }
    .figure {
      min-height: 1lh;
    }
    .scores > h2 {
      font: var(--type-label);
      text-transform: uppercase;
    }
    .scores li {
      min-height: 52px;
    }
    .scores li + li {
      border-top: 1px solid var(--line);
    }
    .date {
      min-width: 40px;
    }
    .name {
      text-transform: capitalize;
    }
    .tips {
      padding-left: var(--s5);
      list-style: disc;
    }
    .tips > li + li {
      margin-top: var(--s2);
    }
  `,
  host: { class: 'one-column', lang: 'en' },
})
export class WeeklyProgressMobileComponent {
  private readonly weekly = inject(WeeklyService);
  private readonly freshness = inject(Freshness);
  private readonly location = inject(Location);
  private readonly query = toSignal(inject(ActivatedRoute).queryParamMap, { requireSync: true });

  private readonly range = computed(() => {
    const { day, count } = readWeekQuery(this.query());
    return day && count ? rangeOf(day, count) : undefined;
  });
  private readonly workload = answerOf(
    retriedResource({
      params: this.range,
      stream: ({ params }) => this.freshness.follow(() => this.weekly.weekWorkload(params.monday)),
    }),
  );
  private readonly schedule = answerOf(
    retriedResource({
      params: this.range,
      stream: ({ params }) =>
        this.freshness.follow(() => this.weekly.getMultiWeekSchedule(params.monday, lastDayOf(params))),
    }),
  );

  protected readonly learnMore = signal(false);
  protected readonly startDate = computed(() => formatDate(this.range()?.monday, 'MMM D'));
  protected readonly totalAchievements = computed(() => {
    const week = this.workload();
    return week && (week.achievements ?? '–');
  });
  protected readonly daysSessions = computed(() =>
    (this.schedule()?.weeks[0]?.days ?? []).flatMap(({ date, sessions }) =>
      sessions.map((session) => ({
        date: formatDate(date, 'M/D'),
        type: disciplineOf(session),
        icon: disciplineIconOf(session),
        name: session.sessionZoneLabel,
        score: Number(session.achievement) || 0,
      })),
    ),
  );

  constructor() {
    const router = inject(Router);
    effect(() => {
      if (this.range()) return;
      untracked(() => router.navigate([WEEKLY_SUMMARY_ROUTE], { queryParams: weekQuery(today()), replaceUrl: true }));
    });
  }

  protected navigateBack(): void {
    this.location.back();
  }

  protected learnMoreSwitcher(): void {
    window.scrollTo(0, 0);
    this.learnMore.update((isShown) => !isShown);
  }
}
