import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { isOnboarding } from '#core/guards/guards';
import { IconComponent } from '#core/icons/icon.component';
import { AuthService } from '#core/session/auth.service';
import { LocalstorageService } from '#core/session/localstorage.service';

/** Holds the address of a screen that is not built yet. It goes with the last of them. */
@Component({
  selector: 'app-upcoming-page',
  imports: [IconComponent, RouterLink, TranslatePipe],
  template: `
    <section class="card empty">
      <svg appIcon="barrier-block" />
      <h1>{{ 'upcoming.topic.' + topic() | translate }}</h1>
      <p>{{ 'upcoming.text' | translate }}</p>
      @if (isHeldHere()) {
        <p>{{ 'upcoming.needsOnboarding' | translate }}</p>
        <button type="button" class="btn btn-default" (click)="auth.logout()">
          {{ 'upcoming.otherMember' | translate }}
        </button>
      } @else if (!session.isCoachLogin()) {
        <a class="btn btn-default" routerLink="/">{{ 'upcoming.home' | translate }}</a>
      }
    </section>
  `,
  styles: `
    :host {
      display: block;
    }
    section {
      max-width: 560px;
      margin: var(--s7) auto 0;
    }
    h1 {
      color: var(--text);
    }
    .icon {
      width: 40px;
      height: 40px;
    }
  `,
  host: { class: 'page' },
})
export class UpcomingPageComponent {
  readonly topic = input.required<string>();

  protected readonly session = inject(LocalstorageService);
  protected readonly auth = inject(AuthService);

  /** The start page would lead a new member straight back, as it would a coach. */
  protected readonly isHeldHere = computed(() => isOnboarding(this.session.athlete()));
}
