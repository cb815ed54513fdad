import { Component, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { forkJoin, map } from 'rxjs';
import { ThresholdHistoryService } from '../threshold-history.service';
import { KorvidDetailsScoreComponent } from '../widgets/score-gauge/korvid-details-score.component';

/**
 * A page for developers, not translated. Shows the score gauge with the athlete's scores, and with samples on a dark
 * background.
 */
@Component({
  selector: 'app-score-gauge-gallery',
  imports: [KorvidDetailsScoreComponent],
  template: `
    <h1>Score gauge</h1>
    <section aria-label="Your equalized scores">
      @if (newest.hasValue()) {
        @for (each of newest.value(); track each.discipline) {
          <lib-korvid-details-score
            [discipline]="each.discipline"
            [currentAssessment]="each.assessment"
            [isEqualized]="true"
            [isForLightBackground]="true"
          />
        }
      }
    </section>
    <section class="on-dark" aria-label="On a dark ground: full, without a score, without a record">
      @for (record of samples; track $index) {
        <lib-korvid-details-score
          discipline="run"
          nonFilledColor="#546268"
          equalizedIndicatorColor="#fff"
          nonFilledCircleOpacity="0.7"
          [currentAssessment]="record"
        />
      }
    </section>
  `,
  styles: `
    h1 {
      padding-top: var(--s5);
    }
    section {
      display: grid;
      grid-template-columns: repeat(auto-fill, min(300px, 50%));
    }
    .on-dark {
      background: var(--gauge-text);
    }
  `,
  host: { class: 'page stack' },
})
export class ScoreGaugeGalleryComponent {
  private readonly history = inject(ThresholdHistoryService);

  protected readonly samples = [{ qor: 100, performanceLevel: 'Elite' }, { equalizedQor: 50 }, null];
  protected readonly newest = rxResource({
    stream: () =>
      forkJoin(
        (['swim', 'bike', 'run'] as const).map((discipline) =>
          this.history.getMostRecentAssess(discipline).pipe(map((assessment) => ({ discipline, assessment }))),
        ),
      ),
  });
}
