import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { WEEKLY_XP_ROUTE } from '#core/constants/routes';
import { LocalstorageService } from '#core/session/localstorage.service';
import { type Day, writeDay } from '#core/time/days';
import { isDevicePromptDue } from '#devices/device-prompts';
import { ConnectDevicesComponent } from '#devices/widgets/connect-devices/connect-devices.component';
import { XpProgressMobileComponent } from '#gamification/widgets/xp-progress-mobile/xp-progress-mobile.component';
import type { ScheduledSession } from '#schedule/schedule.records';
import { TavrinScoreComponent } from '../tavrin-score/tavrin-score.component';
import { DailyMetricsComponent } from './daily-metrics.component';

/** The column beside the session: the member's XP, the week's Tavrin score and the day's metrics. */
@Component({
  selector: 'app-side-column',
  imports: [
    ConnectDevicesComponent,
    DailyMetricsComponent,
    RouterLink,
    TavrinScoreComponent,
    XpProgressMobileComponent,
  ],
  template: `
    @if (invitesToConnect()) {
      <app-connect-devices />
    }
    <a [routerLink]="progressRoute" [queryParams]="progressQuery()"><app-xp-progress-mobile /></a>
    <app-tavrin-score [sessionDate]="date()" [score]="score()" />
    <app-daily-metrics [date]="date()" />
  `,
  styles: `
    a {
      border-radius: var(--r3);
      text-decoration: none;
    }
  `,
  host: { class: 'stack' },
})
export class SideColumnComponent {
  private readonly member = inject(LocalstorageService);

  readonly date = input.required<Day>();
  readonly session = input<ScheduledSession>();

  protected readonly progressRoute = WEEKLY_XP_ROUTE;
  protected readonly progressQuery = computed(() => ({ minDate: writeDay(this.date(), 'MM/DD/YYYY'), weeks: 1 }));
  protected readonly invitesToConnect = computed(() => isDevicePromptDue(this.member.athlete()));
  protected readonly score = computed(() => {
    const { achievement = null, achievementHr } = this.session() ?? {};
    return (achievement !== null && (achievement || achievementHr)) || 'n/a';
  });
}
