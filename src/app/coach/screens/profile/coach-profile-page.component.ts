import { Component, computed, inject, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { map, tap } from 'rxjs';
import { CoachService } from '#coaching/coach.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { coachLandingPage } from '#core/guards/guards';
import { answerOf } from '#core/http/answer-of';
import { browserWindow } from '#core/platform/browser-window';
import { FooterComponent } from '#library/footer/footer.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { LoadingOverlayComponent } from '#library/loaders/loading-overlay.component';
import { CoachContactInfoComponent } from './coach-contact-info.component';
import { CoachResourcesComponent } from './coach-resources.component';

@Component({
  selector: 'coach-profile',
  imports: [
    CoachContactInfoComponent,
    CoachResourcesComponent,
    FooterComponent,
    LoadErrorComponent,
    LoadingOverlayComponent,
  ],
  template: `
    @if (stored.isLoading() && !isQuiet()) {
      <app-loading-overlay />
    } @else {
      <header class="page-head"><h1>My Profile</h1></header>
      @if (profile(); as coach) {
        <div class="sides">
          <div class="stack">
            <app-coach-contact-info [coachProfile]="coach" (coachProfileChange)="stored.set($event)" />
            <div class="card row">
              <p class="small">By using Korvid, you agree to the Korvid Coach Community Agreement.</p>
              <button type="button" class="btn btn-default push" [disabled]="!agreement()" (click)="reviewAgreement()">
                Review Agreement
              </button>
            </div>
          </div>
          <app-coach-resources [coachProfile]="coach" />
        </div>
      } @else {
        <lib-load-error (retry)="read(false)" (byItself)="read(true)" />
      }
    }
    <app-footer />
  `,
  styles: `
    .sides {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 420px), 1fr));
      gap: var(--gutter);
      align-items: start;
    }
    .row {
      flex-wrap: wrap;
    }
    .row > p {
      flex: 1 1 200px;
    }
  `,
  host: { lang: 'en' },
})
export class CoachProfilePageComponent {
  private readonly service = inject(CoachService);
  private readonly router = inject(Router);
  private readonly messages = inject(MessagesService);

  /** Whether the profile is read by an automatic retry, which shows no loader, and whose failure isn't reported. */
  protected readonly isQuiet = signal(false);
  protected readonly stored = rxResource({
    stream: () =>
      this.service.getCoachProfile().pipe(
        map(({ coachProfile }) => coachProfile),
        tap({
          // Redirect a secondary coach, who may not open this page. The route's guard has only checked the cached
          // profile, which may be out of date.
          next: (coach) => coach?.primaryCoachId && void this.router.navigateByUrl(coachLandingPage(coach)),
          error: () => this.isQuiet() || this.tellFailure(),
        }),
      ),
  });
  protected readonly profile = answerOf(this.stored);
  /** The agreement's URL. Undefined unless it is a web address or a path: a "javascript:" URL would run a script. */
  protected readonly agreement = computed(() => /^(https?:|\/).*/i.exec(this.profile()?.coachAgreement ?? '')?.[0]);

  protected read(isQuiet: boolean): void {
    this.isQuiet.set(isQuiet);
    this.stored.reload();
  }

  private tellFailure(): void {
    this.messages.defaultErrorModalMessage()?.hideWhen(() => !!this.profile());
  }

  protected reviewAgreement(): void {
    browserWindow.open(this.agreement()!);
  }
}
