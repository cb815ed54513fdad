import { computed, inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Subject } from 'rxjs';
import { environment } from '#environment';
import { CommonUtils, openCoachConnect } from '#core/common-utils';
import { COACH_CONNECT_URL, SIDEBAR_BREAKPOINT } from '#core/constants/app-constants';
import { UserSettingsMenuId } from '#core/constants/menus';
import { MOBILE_SETTINGS_ROUTE, STORE_PAGE } from '#core/constants/routes';
import { MessagesService } from '#core/dialogs/messages.service';
import { isTrue } from '#core/flag';
import { TranslationService } from '#core/language/translation.service';
import { ownPath } from '#core/outside/addresses';
import { SisterAppService } from '#core/outside/sister-app.service';
import { pathOf } from '#core/path-of';
import { browserWindow } from '#core/platform/browser-window';
import { isiOSApp } from '#core/platform/platform';
import { UserSettingsService } from '#core/platform/user-settings.service';
import { displayName } from '#core/profile/person-name';
import { AuthService } from '#core/session/auth.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { lastPortalNotes } from '#core/session/portal-notes';
import type { MenuEntry } from './menu-entries';
import type { Viewer } from './menus';

const COMMUNITY_SITE_URL = environment.isProduction ? environment.COMMUNITY_URL : environment.COMMUNITY_STAGING_URL;
const HANDHELD = /Android|webOS|iPhone|iPad|iPod|BlackBerry|IEMobile|Opera Mini|Mobile|CriOS/i;

/** Provides the open page's address, and carries out the actions of all menu entries. */
@Service()
export class NavigationService {
  private readonly router = inject(Router);
  private readonly session = inject(LocalstorageService);
  private readonly auth = inject(AuthService);
  private readonly sisterApps = inject(SisterAppService);
  private readonly userSettings = inject(UserSettingsService);
  private readonly messages = inject(MessagesService);
  private readonly translate = inject(TranslationService);

  /**
   * Emits when the member chooses the help dialog. The frame opens it: this service can't, since the dialog's own menu
   * depends on this service.
   */
  readonly learnAndAskChosen = new Subject<void>();

  /** The address of the open page, with its query. */
  readonly url = computed(() => this.router.lastSuccessfulNavigation()?.finalUrl?.toString() ?? '/');
  readonly path = computed(() => pathOf(this.url()));

  readonly viewer = computed<Viewer>(() => {
    const { onboardingStatus, gettingStartedAvailable } = this.session.athlete();
    return {
      isCoach: this.session.isCoachLogin(),
      actsAsAthlete: this.session.actsAsAthlete() && !this.session.isCoachLogin(),
      isSecondaryCoach: this.session.isSecondaryCoachLogin(),
      isOnboardIncomplete: !onboardingStatus?.toLowerCase().startsWith('complete'),
      hasCoach: !!this.session.getCoachId(),
      gettingStartedAvailable: isTrue(gettingStartedAvailable),
    };
  });

  /** The name of the athlete that a coach acts as. It reminds the coach whose plan is open. */
  readonly athleteName = computed(() => {
    const athlete = this.session.athlete();
    return this.viewer().actsAsAthlete ? displayName(athlete) || athlete.email : undefined;
  });

  /** Carries out an entry's action. An entry with a route is a link, which opens its page by itself. */
  choose({ action, label, route }: MenuEntry): void {
    if (route === MOBILE_SETTINGS_ROUTE) this.setCurrentPageUrl();
    const { STORE_URL, HELP_DESK_URL, POOL_SCHOOL_URL } = environment;
    switch (action) {
      case 'vantrix':
        return this.goToVantrix();
      case 'findACoach':
        return this.navigateToFindACoach();
      case 'community':
        return this.openSite(COMMUNITY_SITE_URL, label);
      case 'knowledgeBase':
        return this.openSite(HELP_DESK_URL, label);
      case 'poolSchool':
        return this.openSite(POOL_SCHOOL_URL, label);
      case 'store':
        return STORE_URL ? browserWindow.load(STORE_URL + STORE_PAGE) : this.explainAbsence(label);
      case 'support':
        return CommonUtils.openSupport();
      case 'learnAndAsk':
        return this.learnAndAskChosen.next();
      case 'returnToCoachPortal':
        return void this.returnToCoachPortal();
      case 'logout':
        return this.logout();
    }
  }

  logout(): void {
    this.userSettings.currentMenuItemId.set(UserSettingsMenuId.UserProfileSettings);
    this.auth.logout();
  }

  openSettingsPage(): void {
    this.setCurrentPageUrl();
    void this.router.navigateByUrl(MOBILE_SETTINGS_ROUTE);
  }

  async returnToCoachPortal(): Promise<void> {
    // The coach has come from the phone app, which still shows the portal behind this window.
    if (this.session.isInAppBrowser() && !this.session.getCoachAccessToken()) return this.explainAppBehind();
    const page = this.session.getCoachLastPage();
    const domain = environment.RUNQOR_MAIL_DOMAIN.toLowerCase();
    if (domain && this.session.athlete().coach?.email?.toLowerCase().includes(domain)) {
      return this.sisterApps.returnToPortal('RunQor', page);
    }
    // A coach who came through a hand-over isn't signed in as a coach here. There is no portal to return to, so log
    // out.
    if (!this.session.getCoachAccessToken()) return this.logout();
    // Open the portal first, and remove the athlete's sign-in afterwards: the athlete's page needs it until it is
    // closed.
    await this.router.navigateByUrl(`/${page}`, { state: lastPortalNotes() });
    if (this.path() === `/${page}`) this.auth.leaveCoachRunAs();
  }

  private explainAppBehind(): void {
    this.messages.modalMessage({
      modalTitle: this.translate.instant('sidebar.returnToCoachDashboard'),
      message: this.translate.instant('sidebar.closeToReturn'),
      modalType: 'info',
      successBtnTxt: this.translate.instant('action.ok'),
    });
  }

  /** Stores the open page, to which the settings' back button will return. Doesn't store a settings page. */
  private setCurrentPageUrl(): void {
    this.userSettings.clear();
    if (!this.path().startsWith('/user/')) this.userSettings.mobileSettingsPageLaunchedFrom = this.path();
  }

  private goToVantrix(): void {
    const beside = HANDHELD.test(navigator.userAgent) || isiOSApp() || window.innerWidth < SIDEBAR_BREAKPOINT;
    this.sisterApps.open('Vantrix', '/', beside ? '_system' : '_self');
  }

  /** Opens the coach search. Its address is a setting; by default, it is a page of this application. */
  private navigateToFindACoach(): void {
    const page = ownPath(COACH_CONNECT_URL);
    if (page) void this.router.navigateByUrl(page);
    else openCoachConnect();
  }

  private openSite(url: string, label: string): void {
    if (url) browserWindow.open(url, '_system');
    else this.explainAbsence(label);
  }

  private explainAbsence(label: string): void {
    this.sisterApps.explainAbsence(this.translate.instant(label));
  }
}
