import { Component, computed, effect, inject, linkedSignal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, RouterOutlet } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { SIDEBAR_BREAKPOINT } from '#core/constants/app-constants';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import { Freshness } from '#core/http/freshness';
import { retriedResource } from '#core/http/retried-resource';
import { TranslationService } from '#core/language/translation.service';
import { helpDesk } from '#core/outside/help-desk';
import { ViewportService } from '#core/platform/viewport.service';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { SidebarService } from '#core/session/sidebar.service';
import { FooterMenuComponent } from '../footer-menu/footer-menu.component';
import { HeaderComponent } from '../header/header.component';
import { NavigationService } from '../navigation/navigation.service';
import { UserSettingsMobileHeaderComponent } from '../settings-header/user-settings-mobile-header.component';
import { CoachSidebarComponent } from '../sidebar/coach-sidebar.component';
import { SidebarComponent } from '../sidebar/sidebar.component';
import { type Frame, frameFor, type RouteFlags, type Situation } from './frame';
import { PageName } from './page-name';

/** The frame around the pages. The bars of wide windows load separately, so that a phone starts without them. */
@Component({
  selector: 'app-layout',
  imports: [
    CoachSidebarComponent,
    FooterMenuComponent,
    HeaderComponent,
    RouterOutlet,
    SidebarComponent,
    TranslatePipe,
    UserSettingsMobileHeaderComponent,
  ],
  template: `
    @if (frame().header) {
      <button type="button" class="btn btn-primary skip" (click)="main.focus()">
        {{ 'sidebar.skipToContent' | translate }}
      </button>
    }
    @if (frame().sidebar || frame().coachSidebar) {
      @defer (when hasRoomForSidebar()) {
        @if (frame().coachSidebar) {
          <app-coach-sidebar />
        } @else {
          <app-sidebar [noMenu]="frame().noMenu" />
        }
      } @placeholder {
        <div class="sidebar"></div>
      }
    }
    @if (frame().header) {
      @defer (on immediate) {
        <app-header [noMenu]="frame().noMenu" />
      } @placeholder {
        <div class="header"></div>
      }
    } @else if (frame().settingsHeader) {
      <app-user-settings-mobile-header />
    }
    <main
      #main
      tabindex="-1"
      [attr.aria-label]="pageName.text()"
      canvas="canvas-wrap"
      [class.page]="frame().navigation"
      [class.nosidebar]="!frame().navigation"
    >
      <router-outlet />
    </main>
    @if (frame().footerMenu) {
      <app-footer-menu />
    }
  `,
  styles: ':host { display: block; min-height: 100dvh; } main { display: flow-root; outline: 0; }',
  host: {
    '[class.shell]': 'frame().sidebar || frame().coachSidebar',
    '[class.toggled]': 'sidebar.toggled',
    '[class.started-mobile]': 'frame().mobileUx',
  },
})
export class LayoutComponent {
  private readonly navigation = inject(NavigationService);
  private readonly dialogLoader = inject(DialogLoader);
  private readonly route = inject(ActivatedRoute);
  private readonly session = inject(LocalstorageService);
  private readonly viewport = inject(ViewportService);
  protected readonly sidebar = inject(SidebarService);
  protected readonly pageName = inject(PageName);

  private readonly situation = computed<Situation>(() => ({
    // The flags of the route aren't a signal. Reading the path is enough, since they only change together with it.
    path: this.navigation.path(),
    flags: (this.route.snapshot.firstChild?.data ?? {}) as RouteFlags,
    signedIn: this.session.hasUserSignedIn(),
    coach: this.session.isCoachLogin(),
    narrow: this.viewport.isMobile(),
  }));

  protected readonly frame = linkedSignal<Situation, Frame>({
    source: this.situation,
    computation: (situation, previous) => frameFor(situation, previous?.value.mobileUx),
  });

  protected readonly hasRoomForSidebar = computed(() => this.viewport.width() >= SIDEBAR_BREAKPOINT);
  private readonly hasBars = computed(() => this.frame().navigation || this.frame().footerMenu);
  private readonly athleteInFrame = computed(() =>
    this.hasBars() && !this.session.isCoachLogin() ? this.session.memberId() : undefined,
  );
  private readonly isCoach = computed(() => this.session.isCoachLogin());
  private readonly wishedLanguage = computed(() => this.session.athlete().defaultLanguageCode);

  constructor() {
    const userProfile = inject(UserProfileService);
    const freshness = inject(Freshness);
    const translation = inject(TranslationService);

    this.navigation.learnAndAskChosen.pipe(takeUntilDestroyed()).subscribe(() => void this.openLearnAndAskModal());

    // Keeps the cached profile up to date. If a request fails, the cached one stays in use.
    retriedResource({ params: this.athleteInFrame, stream: () => freshness.follow(() => userProfile.profile()) });

    effect(() => {
      const language = this.wishedLanguage();
      if (!this.hasBars()) return;
      // Only athletes have a setting for their language. A coach keeps the language of the login page.
      if (this.isCoach()) untracked(() => void translation.setCurrentLanguagePreLogin());
      else untracked(() => void translation.setCurrentLanguage(language));
    });

    // Hide the help desk's button, since the athlete's menus have entries for help.
    effect((onCleanup) => {
      if (!this.athleteInFrame()) return;
      helpDesk.showLauncher(false);
      onCleanup(() => helpDesk.showLauncher(true));
    });
  }

  private async openLearnAndAskModal(): Promise<void> {
    const code = import('../learn-and-ask/learn-and-ask.component').then((m) => m.LearnAndAskComponent);
    await this.dialogLoader.open(code, { panelClass: 'learn-and-ask-modal' });
  }
}
