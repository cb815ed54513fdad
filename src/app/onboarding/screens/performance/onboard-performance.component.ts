import { TitleCasePipe } from '@angular/common';
import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { addLayer } from '#core/dialogs/layers';
import { TranslationService } from '#core/language/translation.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { OnboardService } from '#sign-in/onboard.service';
import { OnboardWrapperComponent } from '#sign-in/widgets/page-frame/onboard-wrapper.component';
import { DISCIPLINES, performanceRoute } from './disciplines';
import { PerformanceReviewComponent } from './performance-review.component';
import { PerformanceStepComponent } from './performance-step.component';
import type { Discipline, PerformanceEditStatus } from './performance.records';
import './i18n/texts';

/** The page for all performance URLs: a discipline's intro, its step, or the review of all three disciplines. */
@Component({
  selector: 'app-onboard-performance',
  imports: [
    OnboardWrapperComponent,
    PerformanceReviewComponent,
    PerformanceStepComponent,
    RouterLink,
    TitleCasePipe,
    TranslatePipe,
  ],
  templateUrl: './onboard-performance.component.html',
  styleUrl: '../step-page.css',
})
export class OnboardPerformanceComponent {
  private readonly onboard = inject(OnboardService);
  private readonly router = inject(Router);
  private readonly parameters = toSignal(inject(ActivatedRoute).paramMap, { requireSync: true });

  protected readonly performanceType = computed(() => this.parameters().get('performanceType') ?? 'swim');
  protected readonly performanceMode = computed(() => this.parameters().get('mode'));
  protected readonly discipline = computed(() => DISCIPLINES.find((type) => type === this.performanceType()));
  protected readonly subheading = computed(() => `${this.discipline()}Performance.subheading`);
  protected readonly activeSlideType = signal<Discipline>('swim');
  protected readonly routeOf = performanceRoute;
  protected readonly hasName: boolean;

  constructor() {
    void inject(TranslationService).setCurrentLanguagePreLogin();

    const { firstName, lastName } = inject(LocalstorageService).athlete();
    this.hasName = !!(firstName && lastName) || this.onboard.userHasFields('fullName');
    if (this.hasName) this.preventBackButton();
    else void this.router.navigateByUrl('/onboard/basic-personal-info', { replaceUrl: true });
  }

  /** Keeps the member on this page when the browser's back button is pressed. */
  private preventBackButton(): void {
    inject(DestroyRef).onDestroy(addLayer(() => undefined));
  }

  protected goBack(): void {
    const last = this.onboard.getPerformanceStatus<PerformanceEditStatus>();
    const wasManual = last?.type === 'run' && last.mode === 'manual';
    void this.router.navigateByUrl(performanceRoute('run', wasManual ? 'manual' : 'auto'));
  }
}
