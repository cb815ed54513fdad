import { Component, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize } from 'rxjs';
import { environment } from '#environment';
import { CommonUtils } from '#core/common-utils';
import { DialogService, type DisplayModal } from '#core/dialogs/dialog.service';
import { serverMessageOf } from '#core/http/failures';
import { TranslationService } from '#core/language/translation.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { CircleCommunityService } from '#onboarding/circle-community.service';

/** Tells how to join the community, and sends its invitation again. */
@Component({
  selector: 'resend-community-popup',
  imports: [DialogHeadComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="dismissPopUp()">
      <h2>{{ 'communityPopupModal.communityHeading' | translate }}</h2>
    </lib-dialog-head>
    <p>{{ 'communityPopupModal.popupContent' | translate }}</p>
    <p>
      {{ 'communityPopupModal.mainContent' | translate }}<a [href]="'mailto:' + supportEmail">{{ supportEmail }}</a>
    </p>
    <footer>
      <button type="button" class="btn btn-primary" [disabled]="isResendingInvite()" (click)="resendInvite()">
        {{ 'communityPopupModal.resend' | translate }}
        @if (isResendingInvite()) {
          <i class="spinner"></i>
        }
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
  private readonly dialogs = inject(DialogService);
  private readonly translate = inject(TranslationService);

  readonly displayModal = input.required<DisplayModal>();

  protected readonly supportEmail = environment.SUPPORT_EMAIL;
  protected readonly isResendingInvite = signal(false);

  protected resendInvite(): void {
    this.isResendingInvite.set(true);
    this.circleCommunityService
      .invite(Number(this.session.getMemberId()), true)
      .pipe(finalize(() => this.isResendingInvite.set(false)))
      .subscribe({
        next: () => this.dismissPopUp(),
        error: (failure) =>
          CommonUtils.defaultErrorModalMessage(
            this.dialogs,
            serverMessageOf(failure) ?? this.translate.instant('communityPopupModal.resendInvitationFailed'),
          ),
      });
  }

  protected dismissPopUp(): void {
    this.displayModal().hide();
  }
}
