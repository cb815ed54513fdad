import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { delay, switchMap } from 'rxjs';
import { Saving } from '#core/http/saving';
import { TranslationService } from '#core/language/translation.service';
import { browserWindow } from '#core/platform/browser-window';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { SaveErrorComponent } from '#library/field/save-error.component';
import { OnboardService } from '#sign-in/onboard.service';
import { OnboardWrapperComponent } from '#sign-in/widgets/page-frame/onboard-wrapper.component';
import { RegistrationCompletionService } from '../../registration-completion.service';
import { CoachSearchComponent, type FoundCoach } from '../../widgets/add-a-coach/coach-search.component';

const PAUSE_MS = 2000;

/** The last of the step-by-step pages. Completes the registration, with or without a referring coach. */
@Component({
  selector: 'app-onboard-refer-coach',
  imports: [BusyButtonComponent, CoachSearchComponent, OnboardWrapperComponent, SaveErrorComponent, TranslatePipe],
  template: `
    <app-onboard-wrapper class="keeps-top">
      <div class="stack">
        <header>
          <h1>{{ 'performance.almostDone' | translate }}</h1>
          <p class="muted">{{ 'referCoach.wereYouReferred' | translate }}</p>
        </header>
        <app-coach-search [placeholder]="'referCoach.enterName' | translate" [(selectedCoach)]="coachInfo" />
        <lib-save-error [saving]="saving" />
        @if (coachInfo(); as coach) {
          <button
            type="button"
            class="btn btn-primary btn-block"
            [libBusy]="saving.pending()"
            (click)="completeRegistration(coach)"
          >
            {{ 'referCoach.takeMeToTraining' | translate }}
          </button>
        }
        <button
          type="button"
          class="btn btn-block"
          [libBusy]="saving.pending() && !coachInfo()"
          (click)="completeRegistration()"
        >
          {{ 'referCoach.notReferred' | translate }}
        </button>
      </div>
    </app-onboard-wrapper>
  `,
  styles: 'header { display: grid; gap: var(--s2); text-align: center; }',
})
export class OnboardReferCoachComponent {
  private readonly onboardService = inject(OnboardService);
  private readonly completion = inject(RegistrationCompletionService);

  protected readonly coachInfo = signal<FoundCoach | undefined>(undefined);
  protected readonly saving = new Saving();

  constructor() {
    void inject(TranslationService).setCurrentLanguagePreLogin();
  }

  protected completeRegistration(coach?: FoundCoach): void {
    this.saving.run(
      () =>
        this.completion.complete(this.onboardService.completeRegistration(coach?.coachId), coach?.coachId).pipe(
          switchMap(() => this.completion.reportCompleted()),
          switchMap(() => this.completion.inviteToCommunity()),
          // Make the pause part of the save, which ignores further presses. During a pause after the save, a press
          // would send a second invitation.
          delay(PAUSE_MS),
        ),
      { done: () => browserWindow.load(location.origin) },
    );
  }
}
