import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonUtils } from '#core/common-utils';
import { isTrue } from '#core/flag';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { phoneShell } from '#core/outside/phone-shell';
import { isInstalled, isIOS } from '#core/platform/platform';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { ToastService } from '#core/toast/toast.service';
import { DismissableComponent } from '../dismissable/dismissable.component';
import { BusyButtonComponent } from '../field/busy-button.component';

/**
 * Explains how to add the application to the home screen. Shown in a phone's browser, to athletes who are new to the
 * application on phones.
 */
@Component({
  selector: 'app-install-popup',
  imports: [BusyButtonComponent, DismissableComponent, IconComponent, TranslatePipe],
  template: `
    @if (showInstallMessage) {
      <dismissable #hint id="app-install-popup">
        <div class="notice">
          <img src="assets/img/pwa/icon-96x96.png" alt="" width="40" height="40" />
          <p>
            {{ (isIos ? 'installApp.iosInstruction' : 'installApp.androidInstruction') | translate }}
            <svg class="icon-sm" [appIcon]="isIos ? 'share-2' : 'dots-vertical'" />
            {{ 'installApp.addToHomeScreen' | translate }}
          </p>
          <button
            type="button"
            class="btn btn-icon"
            [attr.aria-label]="'action.dismiss' | translate"
            [libBusy]="saving.pending()"
            (click)="dismiss(hint)"
          >
            <svg appIcon="x" />
          </button>
        </div>
      </dismissable>
    }
  `,
  styles: `
    /* The page can be scrolled clear of the hint. */
    :host:has(.notice) {
      display: block;
      height: calc(var(--s8) + var(--s5));
    }
    .notice {
      position: fixed;
      z-index: calc(var(--z-nav) - 1);
      inset: auto var(--gutter) calc(var(--footer) + var(--s2) + env(safe-area-inset-bottom));
      padding-right: var(--s1);
      box-shadow: var(--shadow-float);
      text-align: left;
    }
    img {
      border-radius: var(--r2);
    }
    p {
      flex: 1;
    }
  `,
})
export class InstallPopupComponent {
  private readonly profiles = inject(UserProfileService);
  private readonly session = inject(LocalstorageService);
  private readonly toasts = inject(ToastService);
  private readonly texts = inject(TranslationService);

  protected readonly isIos = isIOS();
  protected readonly showInstallMessage = this.isDue();
  protected readonly saving = new Saving();

  protected dismiss(hint: DismissableComponent): void {
    this.saving.run(() => this.profiles.appDownloadDismissed(), {
      done: () => hint.hide(),
      failed: () => this.toasts.show(this.texts.instant('error.somethingWrongTryAgain'), 'error'),
    });
  }

  private isDue(): boolean {
    const { mobileFirstLogin, downloadMessageDismissed } = this.session.athlete();
    const isApp = phoneShell.isPresent || this.session.isInAppBrowser() || isInstalled();
    const inPhoneBrowser = CommonUtils.isMobile() && !isApp;
    const isCoach = this.session.isCoachLogin() || this.session.actsAsAthlete();
    return inPhoneBrowser && !isCoach && isTrue(mobileFirstLogin) && !isTrue(downloadMessageDismissed);
  }
}
