import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '#environment';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { Saving } from '#core/http/saving';
import { LocalstorageService } from '#core/session/localstorage.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { CircleCommunityService } from '#onboarding/circle-community.service';

/** Explains how to join the community, and sends its invitation again. */
@Component({
  selector: 'resend-community-popup',
  imports: [BusyButtonComponent, DialogHeadComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="dismissPopUp()">
      <h2>{{ 'communityPopupModal.communityHeading' | translate }}</h2>
    </lib-dialog-head>
    <p>{{ 'communityPopupModal.popupContent' | translate }}</p>
    <p>
      {{ 'communityPopupModal.mainContent' | translate }}<a [href]="'mailto:' + supportEmail">{{ supportEmail }}</a>
    </p>
    <footer>
      <button type="button" class="btn btn-primary" [libBusy]="saving.pending()" (click)="resendInvite()">
        {{ 'communityPopupModal.resend' | translate }}
      </button>
    </footer>
    <button type="button" class="btn btn-block" (click)="dismissPopUp()">
      <u>{{ 'communityPopupModal.dismiss' | translate }}</u>
    </button>
  `,
})
export class ResendCommunityPopupComponent {
  private readonly circleCommunityService = inject(CircleCommunityService);
  private readonly session = inject(LocalstorageService);
  private readonly messages = inject(MessagesService);

  readonly displayModal = input.required<DisplayModal>();

  protected readonly supportEmail = environment.SUPPORT_EMAIL;
  protected readonly saving = new Saving();

  protected resendInvite(): void {
    this.saving.run(() => this.circleCommunityService.invite(Number(this.session.getMemberId()), true), {
      done: () => this.dismissPopUp(),
      failed: (text) => this.messages.defaultErrorModalMessage(text),
      fallback: 'communityPopupModal.resendInvitationFailed',
    });
  }

  protected dismissPopUp(): void {
    this.displayModal().hide();
  }
}
