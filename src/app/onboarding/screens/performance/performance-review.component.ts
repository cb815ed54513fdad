import { Component, computed, inject, model, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { delay, forkJoin, map } from 'rxjs';
import { ThresholdHistoryService } from '#assessments/threshold-history.service';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { DISCIPLINES } from './disciplines';
import type { Discipline } from './performance.records';
import { SCORE_PAUSE_MS, ScorePanelComponent } from './score-panel.component';

/** How far a drag must go to change the slide, in pixels. After a shorter drag, the slide returns to its place. */
const TURNING_DRAG_PX = 40;

/** Shows the three scores, each on its own slide. The member drags the slides or uses the dots below them. */
@Component({
  selector: 'app-performance-review',
  imports: [LoadErrorComponent, ScorePanelComponent, TranslatePipe],
  templateUrl: './performance-review.component.html',
  styleUrl: './performance-review.component.css',
})
export class PerformanceReviewComponent {
  readonly activeSlideType = model.required<Discipline>();

  private readonly history = inject(ThresholdHistoryService);

  protected readonly assessments = rxResource({
    stream: () =>
      forkJoin(
        DISCIPLINES.map((type) => this.history.getMostRecentAssess(type).pipe(map((newest) => ({ ...newest, type })))),
      ).pipe(delay(SCORE_PAUSE_MS)),
  });
  protected readonly index = computed(() => DISCIPLINES.indexOf(this.activeSlideType()));
  protected readonly drag = signal<{ from: number; way: number } | null>(null);

  protected grab({ button, clientX, pointerId }: PointerEvent, slides: HTMLElement): void {
    if (button) return;
    slides.setPointerCapture(pointerId);
    this.drag.set({ from: clientX, way: 0 });
  }

  protected pull({ clientX }: PointerEvent): void {
    const from = this.drag()?.from;
    if (from === undefined) return;
    const way = clientX - from;
    this.drag.set({ from, way: this.slideTowards(way) ? way : 0 });
  }

  protected release(): void {
    const way = this.drag()?.way ?? 0;
    if (Math.abs(way) >= TURNING_DRAG_PX) this.activeSlideType.set(this.slideTowards(way)!);
    this.drag.set(null);
  }

  /**
   * Returns the slide to which a drag by `way` pixels leads, or undefined if there is no further slide on that side.
   */
  private slideTowards(way: number): Discipline | undefined {
    return DISCIPLINES[this.index() - Math.sign(way)];
  }
}
