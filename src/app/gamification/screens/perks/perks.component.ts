import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { answerOf } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { IconComponent } from '#core/icons/icon.component';
import { ViewportService } from '#core/platform/viewport.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { today } from '#core/time/days';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import { getBlockingPerk } from '../../perk-rules';
import type { MemberFeaturePerkList } from '../../perk.records';
import { PerksService } from '../../perks.service';
import { CurrentProgressComponent } from '../current-progress.component';
import { injectWayBack } from '../way-back';
import { PerkBlockComponent } from './perk-block.component';
import { injectOpenFaq } from './perk-faq.component';

/** From this width the title stands at the left, and the back button has a tooltip. */
const WIDE_FROM = 800;

@Component({
  selector: 'app-perks',
  imports: [
    CurrentProgressComponent,
    CustomTooltipDirective,
    IconComponent,
    LoadErrorComponent,
    PerkBlockComponent,
    TranslatePipe,
  ],
  templateUrl: './perks.component.html',
  styles: `
    h2 {
      gap: var(--s2);
      margin-top: var(--s2);
    }
    .spinner {
      margin-top: var(--s6);
    }
  `,
})
export class PerksComponent {
  private readonly freshness = inject(Freshness);
  private readonly perksService = inject(PerksService);
  private readonly viewport = inject(ViewportService);
  private readonly wayBack = injectWayBack();
  protected readonly session = inject(LocalstorageService);
  protected readonly openFaq = injectOpenFaq();

  protected readonly isWide = computed(() => this.viewport.width() >= WIDE_FROM);

  /** Unlike `reload()`, a change of the parameters also replaces a request that is still under way. */
  private readonly round = signal(0);
  protected readonly request = rxResource({
    params: () => ({ memberId: this.session.memberId(), round: this.round() }),
    stream: ({ params }) => this.freshness.follow(() => this.perksService.getPerks(params.memberId)),
  });
  /** The last list stays, also when the next one fails. */
  private readonly perkList = linkedSignal<MemberFeaturePerkList | undefined, MemberFeaturePerkList | undefined>({
    source: answerOf(this.request),
    computation: (list, previous) => list ?? previous?.value,
  });
  protected readonly unlocks = computed(() => Number(this.perkList()?.featurePerkUnlocksAvailable) || 0);
  protected readonly blocks = computed(() => {
    const perks = this.perkList()?.memberFeaturePerks ?? [];
    return perks.map((perk) => ({ perk, blockedBy: getBlockingPerk(perk, perks) }));
  });

  protected getPerksList(): void {
    this.round.update((round) => round + 1);
  }

  protected navigateBack(): void {
    this.wayBack(today());
  }
}
