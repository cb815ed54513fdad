import { afterNextRender, Component, computed, inject, model, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, EMPTY } from 'rxjs';
import { TOUR_HIGHLIGHT_COLORS, TOUR_HIGHLIGHT_GLOWS } from '#core/constants/app-constants';
import { closeOnBack } from '#core/dialogs/layers';
import { IconComponent } from '#core/icons/icon.component';
import { LocalstorageService } from '#core/session/localstorage.service';
import { OnboardService } from '#sign-in/onboard.service';

const CONTENT_INFOS = ['educationTour.train', 'educationTour.race', 'educationTour.track', 'educationTour.user'];
const RING_LENGTH = Math.round(13 * 2 * Math.PI);

/**
 * Introduces the footer menu, with a slide for each icon. The icons have equal widths, so their positions needn't be
 * measured.
 */
@Component({
  selector: 'app-footer-menu-educational-tour',
  imports: [IconComponent, TranslatePipe],
  template: `
    <section
      class="bubble tour"
      role="dialog"
      [attr.aria-label]="'educationTour.step' | translate: { step: currentIndex() + 1, steps }"
    >
      <header>
        <button
          type="button"
          class="btn btn-icon"
          [attr.aria-label]="(isLastSlide() ? 'educationTour.restart' : 'action.back') | translate"
          [attr.aria-disabled]="currentIndex() === 0"
          (click)="onBackInfo()"
        >
          <svg class="lap" viewBox="0 0 32 32" aria-hidden="true">
            <circle cx="16" cy="16" r="13" stroke="var(--tip-from)" [attr.stroke-dasharray]="progressCircleLength()" />
          </svg>
          <svg class="icon-sm" [appIcon]="isLastSlide() ? 'refresh' : 'arrow-left'" />
        </button>
        <button
          type="button"
          class="btn btn-icon"
          [attr.aria-label]="'action.close' | translate"
          (click)="dismissTour()"
        >
          <svg appIcon="x" />
        </button>
      </header>
      <p aria-live="polite">
        <b>{{ 'animatedTooltip.tip' | translate }}:</b> {{ activeInfo() | translate }}
      </p>
      <footer>
        <button type="button" class="btn" (click)="onNextInfo()">
          {{ (isLastSlide() ? 'action.finish' : 'action.next') | translate }}
        </button>
      </footer>
    </section>
    <i class="spotlight" [style.box-shadow]="glow()"></i>
  `,
  host: { '[style.--c]': 'color()', '[style.--at]': '(currentIndex() + 0.5) / steps' },
})
export class FooterMenuEducationalTourComponent {
  private readonly session = inject(LocalstorageService);
  private readonly onboard = inject(OnboardService);

  readonly currentIndex = model(0);
  readonly educationTourStarted = output();
  readonly educationTourCompleted = output();

  protected readonly steps = CONTENT_INFOS.length;
  protected readonly activeInfo = computed(() => CONTENT_INFOS[this.currentIndex()]!);
  protected readonly color = computed(() => TOUR_HIGHLIGHT_COLORS[this.currentIndex()]);
  protected readonly glow = computed(() => TOUR_HIGHLIGHT_GLOWS[this.currentIndex()]);
  protected readonly isLastSlide = computed(() => this.currentIndex() === this.steps - 1);
  protected readonly progressCircleLength = computed(() => {
    const drawn = Math.round((RING_LENGTH * (this.currentIndex() + 1)) / this.steps);
    return `${drawn} ${RING_LENGTH - drawn}`;
  });

  constructor() {
    afterNextRender(() => this.educationTourStarted.emit());
    closeOnBack(
      () => true,
      () => (this.currentIndex() ? this.currentIndex.update((index) => index - 1) : this.dismissTour()),
    );
  }

  protected onNextInfo(): void {
    if (this.isLastSlide()) this.dismissTour();
    else this.currentIndex.update((index) => index + 1);
  }

  protected onBackInfo(): void {
    this.currentIndex.update((index) => (this.isLastSlide() ? 0 : Math.max(0, index - 1)));
  }

  /** Ends the tour. A failure to store this is ignored, since the tour would just appear once more. */
  protected dismissTour(): void {
    this.onboard
      .dismissEducationTour(this.session.memberId()!)
      .pipe(catchError(() => EMPTY))
      .subscribe();
    this.educationTourCompleted.emit();
    this.session.updateAthleteProfile({ educationalTourCompleted: true });
  }
}
