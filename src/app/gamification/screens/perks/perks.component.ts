import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FreshRecord } from '#core/http/edited-record';
import { IconComponent } from '#core/icons/icon.component';
import { ViewportService } from '#core/platform/viewport.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { today } from '#core/time/days';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import { getBlockingPerk } from '../../perk-rules';
import { PerksService } from '../../perks.service';
import { CurrentProgressComponent } from '../current-progress.component';
import { injectWayBack } from '../way-back';
import { PerkBlockComponent } from './perk-block.component';
import { injectOpenFaq } from './perk-faq.component';

/** The window's width in pixels from which the back button has a tooltip, and the styles put the title at the left. */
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
  private readonly perksService = inject(PerksService);
  private readonly viewport = inject(ViewportService);
  private readonly wayBack = injectWayBack();
  protected readonly session = inject(LocalstorageService);
  protected readonly openFaq = injectOpenFaq();

  protected readonly isWide = computed(() => this.viewport.width() >= WIDE_FROM);

  protected readonly perks = new FreshRecord({
    of: this.session.memberId,
    read: () => this.perksService.getPerks(this.session.memberId()),
  });
  protected readonly unlocks = computed(() => Number(this.perks.stored()?.featurePerkUnlocksAvailable) || 0);
  protected readonly blocks = computed(() => {
    const perks = this.perks.stored()?.memberFeaturePerks ?? [];
    return perks.map((perk) => ({ perk, blockedBy: getBlockingPerk(perk, perks) }));
  });

  protected getPerksList(): void {
    this.perks.reload();
  }

  protected navigateBack(): void {
    this.wayBack(today());
  }
}
