import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { FreshRecord } from '#core/http/edited-record';
import { IconComponent } from '#core/icons/icon.component';
import { LocalstorageService } from '#core/session/localstorage.service';
import { isUnlockable } from '#gamification/perk-rules';
import { PerksService } from '#gamification/perks.service';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';

/** Links to the perks while the member can still unlock one. */
@Component({
  selector: 'app-perks-card',
  imports: [CustomTooltipDirective, IconComponent, RouterLink, TranslatePipe],
  template: `
    @if (unlocks(); as count) {
      <a
        class="sidebar-card"
        routerLink="/perks"
        placement="right"
        [customTooltip]="collapsed() ? ('sidebar.youHavePerks' | translate) : undefined"
      >
        <span class="badge">{{ count }}</span>
        <span class="wide">{{ 'sidebar.availablePerks' | translate }}</span>
        <svg appIcon="lock-open" />
      </a>
    }
  `,
  styles: ':host { display: contents; }',
})
export class PerksCardComponent {
  private readonly perksService = inject(PerksService);
  private readonly memberId = inject(LocalstorageService).memberId;
  private readonly list = new FreshRecord({
    of: this.memberId,
    read: () => this.perksService.getPerks(this.memberId()),
  });

  readonly collapsed = input(false);

  protected readonly unlocks = computed(() => {
    const perks = this.list.stored()?.memberFeaturePerks ?? [];
    return perks.some((perk) => isUnlockable(perk, perks)) ? this.perksService.availablePerks() : 0;
  });
}
