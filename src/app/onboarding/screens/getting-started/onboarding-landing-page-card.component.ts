import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { AnimatedLoaderComponent } from '#library/loaders/animated-loader.component';
import { OnboardSharedService } from '#sign-in/onboard-shared.service';

/** Shows the checklist's next step with a button that starts it or, if no step is left, a link to the training. */
@Component({
  selector: 'lib-onboarding-landing-page-card',
  imports: [AnimatedLoaderComponent, RouterLink, TranslatePipe],
  template: `
    <img class="mascot" alt="" src="assets/img/qorrie-ai-2x.png" />
    @let current = step();
    @if (current === null) {
      <p>{{ 'startTraining.mobile.description' | translate }}</p>
      <h2>{{ 'startTraining.mobile.title' | translate }}</h2>
      <a class="pill is-filled is-large" routerLink="/">{{ 'startTraining.mobile.linkText' | translate }}</a>
    } @else {
      <p>{{ 'onboardLandingPage.desktopLandingPageCardTitle' | translate }}</p>
      <h2 [class.is-unknown]="!current">
        <b>{{ current?.title ?? '' | translate }}</b> {{ 'onboardLandingPage.upNext' | translate }}
      </h2>
      <button type="button" class="pill is-filled is-large" [class.is-unknown]="!current" (click)="start()">
        @if (current?.isLoading) {
          <lib-animated-loader />
        } @else {
          {{ 'onboardActionCard.button.start' | translate }}
        }
      </button>
    }
    <div class="profile">
      @for (zone of zones; track $index) {
        <i [class]="'z' + zone" [style.flex-grow]="minutes[$index]"></i>
      }
    </div>
  `,
  styles: `
    .is-unknown {
      visibility: hidden;
    }
    a {
      text-decoration: none;
    }
  `,
  host: { class: 'card up-next on-ink' },
})
export class OnboardingLandingPageCardComponent {
  private readonly channels = inject(OnboardSharedService);

  /** The checklist's next step: null if none is left, and undefined until the checklist has announced one. */
  protected readonly step = toSignal(
    this.channels.getOnChangeOnboardingStatus().pipe(map(({ currentStep }) => currentStep)),
  );
  /** A workout that is drawn as decoration: the zone of each step and, below, its minutes. */
  protected readonly zones = [1, 2, 3, 1, 3, 1, 4, 1, 4, 1, 5, 1, 6, 2, 1];
  protected readonly minutes = [8, 10, 3, 2, 3, 2, 7, 3, 7, 3, 4, 2, 2, 10, 8];

  protected start(): void {
    const step = this.step();
    if (step && !step.isLoading) this.channels.initiateStepFromOnBoardCard(step.key);
  }
}
