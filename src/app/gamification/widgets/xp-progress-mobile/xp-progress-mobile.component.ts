import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Freshness } from '#core/http/freshness';
import { retriedResource } from '#core/http/retried-resource';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { PointsPipe } from '../../points.pipe';
import type { XpScore } from '../../xp.records';
import { XpService } from '../../xp.service';

/**
 * The member's level and rank, with the earned and the possible XP. Loads these values itself if `xpProgress` isn't
 * set.
 */
@Component({
  selector: 'app-xp-progress-mobile',
  imports: [IconComponent, PointsPipe, TranslatePipe],
  template: `
    <div class="row">
      <span class="disc"><svg appIcon="star" /></span>
      <div class="progress"><span [style.width.%]="gainedXpPercentage()"></span></div>
      <div class="small level" [class.has-rank]="xpCategory()">
        <b>LVL {{ xpProgressData()?.levelNumber }}</b>
        @if (xpCategory() && userCategoryXPName()) {
          <span class="rank" [style.--c]="rankColor()">{{ userCategoryXPName() }}</span>
        }
      </div>
    </div>
    <hr />
    <div class="row small total">
      {{ 'xp.totalXP' | translate }}
      <span class="push">
        <b>{{ xpProgressData()?.tillDateAttainedXp | points }}</b>
        <span class="muted"> / {{ xpProgressData()?.tillDateMaxXp | points }} XP</span>
      </span>
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
    :host(.xp-progress-inside) {
      padding: 0;
    }
    /* As large as with its figures, so that nothing moves when they arrive. */
    .level {
      display: grid;
      align-content: center;
      min-width: 72px;
      min-height: 40px;
      text-align: right;
    }
    .has-rank {
      grid-template-rows: 1fr 1fr;
    }
    .total {
      flex-wrap: wrap;
      row-gap: 0;
    }
    .progress > span {
      max-width: 100%;
      transition: width var(--slow) var(--ease);
    }
  `,
  host: { class: 'card', '[class.xp-progress-inside]': '!componentStandAlone()' },
})
export class XpProgressMobileComponent {
  private readonly experiencePointsService = inject(XpService);
  private readonly translate = inject(TranslationService);

  readonly xpCategory = input(true);
  /** Whether this is a card by itself, not a part of another card. */
  readonly componentStandAlone = input(true);
  /** The values to show. Null while the parent component loads them, which leaves the visible values as they are. */
  readonly xpProgress = input<XpScore | null>();

  protected readonly xpProgressData = signal<XpScore | undefined>(undefined);
  protected readonly gainedXpPercentage = computed(() => {
    const score = this.xpProgressData();
    return score?.tillDateMaxXp ? Math.round((score.tillDateAttainedXp * 100) / score.tillDateMaxXp) : 0;
  });
  private readonly userCategoryXPClass = computed(() => this.xpProgressData()?.levelCategory?.toLowerCase() ?? '');
  protected readonly rankColor = computed(() => `var(--${this.userCategoryXPClass().replace('_', '-')})`);
  protected readonly userCategoryXPName = computed(() => {
    const rank = this.userCategoryXPClass();
    return rank && this.translate.instant(rank.replace('_', ' '));
  });

  constructor() {
    const freshness = inject(Freshness);
    retriedResource({
      // Load the values here only if `xpProgress` was undefined at the start. Later changes to that input don't matter.
      params: () => untracked(this.xpProgress) === undefined || undefined,
      stream: () => freshness.follow(() => this.experiencePointsService.getWeekXP()),
    });
    for (const source of [this.experiencePointsService.latestScore, this.xpProgress]) {
      effect(() => this.xpProgressData.update((shown) => source() ?? shown));
    }
  }
}
