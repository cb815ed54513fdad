import { DialogRef } from '@angular/cdk/dialog';
import { Location } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonUtils } from '#core/common-utils';
import { WEEKLY_XP_ROUTE } from '#core/constants/routes';
import { IconComponent } from '#core/icons/icon.component';
import { injectWayUp } from '#core/platform/way-up';
import { today } from '#core/time/days';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { glossaryFor } from './glossary';

/** Explains the weekly bonuses, as a dialog or as a page. */
@Component({
  selector: 'app-description-bonuses',
  imports: [DialogHeadComponent, IconComponent, TranslatePipe],
  templateUrl: './description-bonuses.component.html',
  styles: `
    :host(.page) {
      display: block;
      max-width: 720px;
    }
    :host(.dialog.is-full) {
      display: flex;
      flex-direction: column;
    }
    :host(.dialog) > .entries {
      overflow-y: auto;
    }
    :host(.dialog) > .btn {
      align-self: center;
      margin-top: var(--s3);
    }
    :host(.page) > .btn {
      margin: 0 0 var(--s2) -8px;
    }
    .entries {
      display: grid;
      align-content: start;
      gap: var(--s5);
    }
    section {
      display: grid;
      gap: var(--s2);
    }
    section > h2 {
      font: var(--type-strong);
    }
    p {
      color: var(--text-soft);
    }
    p > span {
      display: block;
    }
  `,
  host: { '[class]': "dialog ? 'is-full' : 'page'" },
})
export class DescriptionBonusesComponent {
  private readonly router = inject(Router);
  private readonly wayUp = injectWayUp();
  private readonly location = inject(Location);
  protected readonly dialog = inject(DialogRef, { optional: true });

  /** The kind of bonus to explain; all kinds if undefined. On the page, this is a query parameter. */
  readonly bonusesType = input<string>();

  protected readonly entries = computed(() => glossaryFor(this.bonusesType()));

  goBack(): void {
    if (!CommonUtils.isMobile()) return this.location.back();
    const queryParams = { minDate: today(), weeks: 1 };
    this.wayUp(this.router.createUrlTree([WEEKLY_XP_ROUTE], { queryParams }));
  }
}
