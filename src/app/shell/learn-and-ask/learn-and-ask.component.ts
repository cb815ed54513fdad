import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '#environment';
import { CommonUtils } from '#core/common-utils';
import { DialogService, type DisplayModal } from '#core/dialogs/dialog.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { KorvidVideoComponent } from '#library/video/korvid-video.component';
import { MenuEntriesComponent } from '../navigation/menu-entries.component';
import { COMMUNITY, offered } from '../navigation/menus';
import { ResendCommunityPopupComponent } from './resend-community-popup.component';

const RESOURCES = offered(
  { label: 'learnAndAskModal.knowledgeBase', icon: 'book', action: 'knowledgeBase', outgoing: true },
  { label: 'sidebar.support', icon: 'headset', action: 'support' },
  COMMUNITY && { ...COMMUNITY, label: 'learnAndAskModal.korvidCommunity' },
  { label: 'learnAndAskModal.korvidPoolSchool', icon: 'pool', action: 'poolSchool', outgoing: true },
);

/** A dialog with the welcome video and links to the places where members find help. */
@Component({
  selector: 'app-learn-and-ask',
  imports: [DialogHeadComponent, KorvidVideoComponent, MenuEntriesComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="displayModal().hide()">
      <h2>{{ 'learnAndAskModal.welcomeToKorvid' | translate }}</h2>
      @if (videoInfo.url) {
        <span class="small muted">{{ videoInfo.duration }}</span>
      }
    </lib-dialog-head>
    @if (videoInfo.url) {
      <lib-korvid-video [url]="videoInfo.url" />
      <hr />
    }
    <app-menu-entries icons="before" [entries]="resources" />
  `,
})
export class LearnAndAskComponent {
  private readonly dialogs = inject(DialogService);

  readonly displayModal = input.required<DisplayModal>();

  protected readonly resources = RESOURCES;
  protected readonly videoInfo = {
    url: CommonUtils.isMobile() ? environment.WELCOME_VIDEO_PHONE_URL : environment.WELCOME_VIDEO_URL,
    duration: '56s',
  };

  openInviteStatusModal(): void {
    this.dialogs.open(ResendCommunityPopupComponent, { panelClass: 'community-popup-modal' });
  }
}
