import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '#environment';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import { IconComponent } from '#core/icons/icon.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { MemberNotification } from '../../notification.records';

/** A card that opens the banner about the athlete Thalor. */
@Component({
  selector: 'app-thalor-notification',
  imports: [IconComponent, CustomTooltipDirective, TranslatePipe],
  template: `
    @if (isCollapsed()) {
      <button
        type="button"
        class="tile"
        [attr.aria-label]="invitation"
        [customTooltip]="invitation"
        placement="left"
        (click)="showThalorBanner()"
      >
        <svg appIcon="player-play" />
      </button>
    } @else {
      <button type="button" class="full" (click)="showThalorBanner()">
        <span class="main">
          <b class="name">THALOR</b>
          <b class="title">{{ 'thalorVideos.6xValkorChampion' | translate }}</b>
          <u class="small">{{ 'thalorVideos.korvidWithThalor' | translate }}</u>
        </span>
        <img [src]="picture" alt="" width="64" height="64" />
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    button {
      display: flex;
      align-items: center;
      border: 0;
      border-radius: var(--r3);
      background: var(--ink-raised);
      color: var(--on-ink);
      text-align: left;
    }
    .tile {
      justify-content: center;
      width: 70px;
      min-height: 44px;
      margin-inline: auto;
      box-shadow: inset 0 0 0 1px var(--gold);
      color: var(--silver);
    }
    .full {
      gap: var(--s2);
      width: 100%;
      padding: var(--s3) var(--s4);
    }
    .main {
      display: grid;
      flex: 1;
      gap: 2px;
    }
    .name {
      font: italic var(--type-h2);
    }
    .title {
      font: italic var(--type-label);
      font-weight: 650;
    }
    u {
      margin-top: var(--s1);
    }
    img {
      flex: none;
      object-fit: contain;
    }
  `,
})
export class ThalorNotificationComponent {
  private readonly dialogLoader = inject(DialogLoader);

  readonly notification = input.required<MemberNotification>();
  readonly isCollapsed = input(false);

  protected readonly picture = environment.THALOR_PICTURE_URL;
  protected readonly invitation = 'Get to know Korvid with Thalor';

  async showThalorBanner(): Promise<void> {
    const { notificationId, notificationData } = this.notification();
    const code = import('./thalor-banner.component').then((m) => m.ThalorBannerComponent);
    await this.dialogLoader.open(code, { inputs: { url: notificationData?.url, notificationId } });
  }
}
