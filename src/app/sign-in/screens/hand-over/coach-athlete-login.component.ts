import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { DAILY_WORKOUT_ROUTE } from '#core/constants/routes';
import { cameFromBackEnd } from '#core/http/failures';
import { today, writeDay } from '#core/time/days';
import { OnboardService } from '../../onboard.service';
import { HandOverFailedComponent } from './hand-over-failed.component';
import { HandOverService } from './hand-over.service';

@Component({
  selector: 'app-coach-athlete-login',
  imports: [HandOverFailedComponent, TranslatePipe],
  template: `
    @if (failure(); as failed) {
      <app-hand-over-failed [refused]="failed.refused" />
    } @else {
      <p class="empty" role="status">{{ 'handOver.pleaseWait' | translate }}</p>
    }
  `,
})
export class CoachAthleteLoginComponent {
  private readonly handOver = inject(HandOverService);
  private readonly router = inject(Router);

  protected readonly failure = signal<{ refused: boolean } | null>(null);

  constructor() {
    const query = inject(ActivatedRoute).snapshot.queryParamMap;
    const athleteId = query.get('athleteId');
    const token = query.get('accessToken');
    this.handOver.dropQuery();
    if (!athleteId || !token) {
      this.failure.set({ refused: true });
      return;
    }

    inject(OnboardService)
      .coachAthleteLogin(athleteId, token)
      .pipe(takeUntilDestroyed())
      .subscribe({
        next: ({ header, body }) => {
          this.handOver.enterAsCoach(header.accessToken, body.response);
          void this.router.navigate([DAILY_WORKOUT_ROUTE], {
            queryParams: { day: writeDay(today(), 'M/D/YYYY') },
            replaceUrl: true,
          });
        },
        error: (failure) => this.failure.set({ refused: cameFromBackEnd(failure) }),
      });
  }
}
