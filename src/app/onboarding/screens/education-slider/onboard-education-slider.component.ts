import { Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { interval, takeWhile } from 'rxjs';
import { getOnboardingRoute } from '#core/common-utils';
import { parseOrKeep } from '#core/http/failures';
import { TranslationService } from '#core/language/translation.service';
import { prefersReducedMotion } from '#core/platform/platform';
import { ViewportService } from '#core/platform/viewport.service';
import { FooterComponent } from '#library/footer/footer.component';
import { NoCoastingDirective } from '#library/swipe/no-coasting.directive';
import { SwipeDirective } from '#library/swipe/swipe.directive';
import type { SpecialCoachSettings } from '#sign-in/onboarding.records';
import { GetStartedWithKorvidOnboardingComponent } from '#sign-in/widgets/page-frame/get-started-with-korvid-onboarding.component';
import { SplashScreenComponent } from '#sign-in/widgets/page-frame/splash-screen.component';
import { TeamLogoComponent } from '#sign-in/widgets/page-frame/team-logo.component';
import { type SlidePicture, SlidePictureComponent } from './slide-picture.component';

const SLIDES: { picture: SlidePicture; text: string }[] = [
  { picture: 'graph', text: 'educationSlider.slide1Content' },
  { picture: 'score', text: 'educationSlider.slide2Content' },
  { picture: 'sessions', text: 'educationSlider.slide3Content' },
];
/** The index of the get-started slide, which follows the others. */
const LAST_INDEX = SLIDES.length;
const ADVANCE_MS = 5000;
const SHORTEST_DRAG_PX = 30;

/** The slides that a new member sees right after signing up. */
@Component({
  selector: 'app-onboard-education-slider',
  imports: [
    FooterComponent,
    GetStartedWithKorvidOnboardingComponent,
    NoCoastingDirective,
    SlidePictureComponent,
    SplashScreenComponent,
    SwipeDirective,
    TeamLogoComponent,
    TranslatePipe,
  ],
  templateUrl: './onboard-education-slider.component.html',
  styleUrl: './onboard-education-slider.component.css',
  host: { class: 'entry on-ink' },
})
export class OnboardEducationSliderComponent {
  /** `SpecialCoachSettings` as a JSON string. */
  readonly specialCoachSettings = input<string>();
  readonly logoEditionType = input<string>();

  private readonly router = inject(Router);
  private advancesByItself = !prefersReducedMotion();
  private dragStart?: number;

  protected readonly slides = SLIDES;
  protected readonly lastIndex = LAST_INDEX;
  protected readonly indicators = [...SLIDES.keys(), LAST_INDEX];
  protected readonly currentIndex = signal(0);
  protected readonly onLastSlide = computed(() => this.currentIndex() === LAST_INDEX);
  protected readonly isMobile = inject(ViewportService).isMobile;
  /**
   * The team's settings and the edition from the URL. If the settings can't be parsed, the edition is ignored as well.
   */
  protected readonly branding = computed<{ settings?: SpecialCoachSettings; edition?: string }>(() => {
    const settings = parseOrKeep(this.specialCoachSettings() || 'null');
    return typeof settings === 'object' ? { settings: settings ?? undefined, edition: this.logoEditionType() } : {};
  });

  constructor() {
    void inject(TranslationService).setCurrentLanguagePreLogin();
    interval(ADVANCE_MS)
      .pipe(
        takeWhile(() => this.advancesByItself && !this.onLastSlide()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.currentIndex.update((index) => index + 1));
  }

  /** Shows a slide that the member has chosen. The slides no longer advance automatically after that. */
  protected goToSlide(index: number): void {
    this.advancesByItself = false;
    this.currentIndex.set(Math.min(Math.max(index, 0), LAST_INDEX));
  }

  protected onSwipe(slides: -1 | 0 | 1): void {
    this.goToSlide(this.currentIndex() + slides);
  }

  /** Starts a drag with the mouse, since the swipe directive handles only touches. */
  protected onMouseDown({ clientX }: MouseEvent): void {
    this.dragStart = clientX;
  }

  protected onMouseUp({ clientX }: MouseEvent): void {
    const way = clientX - (this.dragStart ?? clientX);
    this.dragStart = undefined;
    if (Math.abs(way) > SHORTEST_DRAG_PX) this.onSwipe(way < 0 ? 1 : -1);
  }

  protected onGetStarted(): void {
    void this.router.navigateByUrl(getOnboardingRoute());
  }
}
