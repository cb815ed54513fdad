import { Component, computed, effect, inject, input, untracked } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonUtils } from '#core/common-utils';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import { MessagesService } from '#core/dialogs/messages.service';
import { isTrue } from '#core/flag';
import { serverMessageOf } from '#core/http/failures';
import { IconComponent } from '#core/icons/icon.component';
import { LogoComponent } from '#core/icons/logo.component';
import { isTrustedSite } from '#core/outside/addresses';
import { browserWindow } from '#core/platform/browser-window';
import { UserProfileService } from '#core/profile/user-profile.service';
import { AuthService } from '#core/session/auth.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { NavigationService } from '../navigation/navigation.service';
import { CoachNotesService } from '../notes/coach-notes.service';
import { HeaderService } from './header.service';
import { NotesBellComponent } from './notes-bell.component';

@Component({
  selector: 'app-header',
  imports: [IconComponent, LogoComponent, NotesBellComponent, RouterLink, TranslatePipe],
  templateUrl: './header.component.html',
  styles: `
    .athlete {
      margin-left: var(--s2);
    }
    /* The expanded side bar names the athlete itself. */
    @media (min-width: 768px) {
      :host-context(.shell:not(.toggled)) > .athlete {
        display: none;
      }
    }
  `,
  host: { class: 'header', role: 'banner' },
})
export class HeaderComponent {
  private readonly session = inject(LocalstorageService);
  private readonly auth = inject(AuthService);
  private readonly userProfile = inject(UserProfileService);
  private readonly messages = inject(MessagesService);
  private readonly dialogLoader = inject(DialogLoader);
  protected readonly navigation = inject(NavigationService);

  readonly noMenu = input(false);

  protected readonly viewer = this.navigation.viewer;
  protected readonly getsNotes = inject(CoachNotesService).reader;
  protected readonly profile = this.session.athlete;
  protected readonly isEmailConfirmed = computed(() => isTrue(this.profile().isEmailConfirmed));

  /**
   * The address of the application's other version, to which the member can switch. Undefined for an acting coach, and
   * if the settings don't name the address's host, since the link contains the member's access token.
   */
  protected readonly nextVersion = computed(() => {
    const address = `https://${this.profile().nextVersionUrl ?? ''}`;
    return !this.viewer().actsAsAthlete && isTrustedSite(address) ? address : undefined;
  });

  constructor() {
    const header = inject(HeaderService);
    effect(() => {
      const url = this.navigation.url();
      untracked(() => header.recordActiveMenu(url));
    });
  }

  protected async openPanel(side: 'left' | 'right'): Promise<void> {
    const code = import('../sidebar/mobile-sidebar.component').then((m) => m.MobileSidebarComponent);
    await this.dialogLoader.open(code, { kind: 'drawer', inputs: { side } });
  }

  protected openProfile(): void {
    const { isCoach, isOnboardIncomplete } = this.viewer();
    if (CommonUtils.isMobile() && !isCoach && !isOnboardIncomplete) this.navigation.openSettingsPage();
    else void this.openPanel('right');
  }

  protected async onVerifyEmail(): Promise<void> {
    const code = import('./email-verification-inline.component').then((m) => m.EmailVerificationInlineComponent);
    await this.dialogLoader.open(code, {});
  }

  protected switchUX(address: string): void {
    this.userProfile.updateUXPreference().subscribe({
      next: () => {
        const query = new URLSearchParams({ access_token: this.session.getAccessToken() ?? '' });
        this.auth.forgetMember();
        browserWindow.load(`${address}/?${query}`);
      },
      error: (failure) => this.messages.defaultErrorModalMessage(serverMessageOf(failure)),
    });
  }
}
