import { Component, inject, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { answerOf } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { XpProgressMobileComponent } from '../widgets/xp-progress-mobile/xp-progress-mobile.component';
import { XpService } from '../xp.service';

/** The card with the member's level and XP. If they can't be read, the member can try again. */
@Component({
  selector: 'app-current-progress',
  imports: [LoadErrorComponent, XpProgressMobileComponent],
  template: `
    @if (request.error()) {
      <lib-load-error [reading]="request" />
    } @else {
      <app-xp-progress-mobile [xpProgress]="xpScore() ?? null" [componentStandAlone]="componentStandAlone()" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    /* The words around the figures wait for them, or they would jump aside. */
    :host([aria-busy='true']) ::ng-deep :is(.level, .push) {
      visibility: hidden;
    }
  `,
  host: { '[attr.aria-busy]': 'request.isLoading()' },
})
export class CurrentProgressComponent {
  private readonly xpService = inject(XpService);
  private readonly freshness = inject(Freshness);

  /** Whether this is a card by itself, not a part of another card. */
  readonly componentStandAlone = input(true);

  protected readonly request = rxResource({ stream: () => this.freshness.follow(() => this.xpService.getWeekXP()) });
  protected readonly xpScore = answerOf(this.request);
}
