import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationCancel, NavigationCancellationCode, NavigationEnd, Router, type UrlTree } from '@angular/router';
import { first } from 'rxjs';
import { type Id, sameId } from '../ids';
import { ownPath } from '../outside/addresses';
import { browserWindow } from '../platform/browser-window';
import { entryNotes, type EntryNotes } from '../platform/history-entry';
import type { AthleteProfile, LoginResponse, UserType } from '../profile/profile.records';
import { withPlainTexts } from '../profile/profile-wire';
import { ToastService } from '../toast/toast.service';
import { Drafts } from './drafts';
import { LocalstorageService } from './localstorage.service';

const REDIRECT_KEY = 'redirectUrl';
/** The key for the id of the member who had the page at `REDIRECT_KEY` open. Not set if nobody was signed in. */
const REDIRECT_FOR_KEY = 'redirectFor';
/** The key for what the page at `REDIRECT_KEY` had stored in its history entry. */
const REDIRECT_NOTES_KEY = 'redirectNotes';
/**
 * The key for a flag that a logout sets: the earlier pages in this tab's history then belong to a member who has left.
 */
const HAS_LEFT_KEY = 'hasLeft';
const SHOWS_NOBODY = /\/(login|sign-up|valkor|forgot-password|regconfirm)/i;
const SIGN_UP_KEY = 'signUpPage';

/** The page that was open, or that a visitor asked for, before the sign-in. */
export interface AskedFor {
  /** Null if there was none, or if it was another member's. */
  url: string | null;
  /** What the page had stored in its history entry, to be stored there again. */
  notes: EntryNotes;
}

/**
 * Changes who is signed in. To sign somebody in, ask the back end first, and call this only after it has agreed: a
 * refusal then leaves the earlier sign-in as it was.
 */
@Service()
export class AuthService {
  private readonly session = inject(LocalstorageService);
  private readonly router = inject(Router);
  private readonly drafts = inject(Drafts);
  private readonly toasts = inject(ToastService);

  constructor() {
    this.session.signInLost.pipe(takeUntilDestroyed()).subscribe(() => this.logout());
    // Reload the application: nothing that is open or typed here may be sent with the next member's token.
    this.session.memberLeftElsewhere.pipe(takeUntilDestroyed()).subscribe(() => {
      // Don't reload these pages: they show no member's data, and what was typed into them must stay.
      if (SHOWS_NOBODY.test(this.router.url)) return;
      if (!this.session.hasUserSignedIn()) sessionStorage.setItem(HAS_LEFT_KEY, 'true');
      browserWindow.replace('/');
    });
  }

  /**
   * Signs a member in, and any former one out. Throws an `OvertakenError` if somebody else has signed in since the back
   * end was asked. Also clears the session storage, which contains the page that a visitor asked for: call
   * `takeRedirect` first.
   */
  signIn(token: string, { userType, athleteProfile, coachProfile }: LoginResponse): void {
    this.session.requirePresent();
    this.drafts.outlast(() => this.clearDevice());
    sessionStorage.clear();
    this.session.write({
      [userType === 'coach' ? 'coachAccessToken' : 'accessToken']: token,
      athleteProfile: JSON.stringify(athleteProfile && withPlainTexts(athleteProfile)),
      coachProfile: JSON.stringify(coachProfile),
      userType,
      'korvid.usertype': JSON.stringify(userType),
      isCoachAccess: '',
    });
    this.drafts.keepOwn();
  }

  /** Stores a new token for the same member, such as one that an onboarding step has returned. */
  renewToken(token: string): void {
    this.session.write({ accessToken: token });
  }

  logout(isSessionExpired = false): void {
    const [memberId, wasSignedIn] = [this.session.memberId(), this.session.hasUserSignedIn()];
    if (wasSignedIn && !isSessionExpired) this.drafts.forget();
    this.drafts.outlast(() => {
      this.clearDevice();
      // The page that is still open may call `logout` again, when nobody is signed in any more. That call must not
      // remove what is stored below.
      if (wasSignedIn) sessionStorage.clear();
    });
    if (this.isOnLoginPage()) return;
    if (wasSignedIn && isSessionExpired) this.rememberRedirect(location.href, memberId, entryNotes());
    else if (wasSignedIn) sessionStorage.setItem(HAS_LEFT_KEY, 'true');
    const login = isSessionExpired ? '/login?isSessionExpired=true' : '/login';
    // If the login page's code can't be loaded, load the application again: the member's page must not stay visible.
    this.router.navigateByUrl(login).catch(() => browserWindow.replace(login));
  }

  /**
   * Removes the member's data from the device. Stays on the page, and keeps the address to open after the next sign-in.
   */
  forgetMember(): void {
    this.drafts.forget();
    this.clearDevice();
  }

  /**
   * Lets a coach act as an athlete. The user type is "coach" for a preview inside the portal, and "athlete" on the
   * athlete's own pages. A new tab can start on the athlete's own pages, but never in a preview.
   */
  enterCoachRunAs(profile: AthleteProfile, token?: string, userType: UserType = 'coach', coachLastPage?: string): void {
    this.session.runAs(
      {
        ...(token && { accessToken: token }),
        ...(coachLastPage && { coachLastPage }),
        athleteProfile: JSON.stringify(withPlainTexts(profile)),
        isCoachAccess: 'true',
        userType,
        CoachRunAs: String(profile.athleteId),
      },
      userType === 'coach' ? 'this tab' : 'stored',
    );
    if (userType !== 'athlete') return;
    // Discard what was entered in the onboarding of another athlete: it must not be saved for this one.
    this.session.setItem('performanceStatus', null);
    this.toasts.clear();
  }

  leaveCoachRunAs(): void {
    this.session.write({
      CoachRunAs: null,
      accessToken: null,
      athleteProfile: '{}',
      isCoachAccess: null,
      userType: 'coach',
      coachLastPage: null,
    });
  }

  /** Marks a sign-in that came through a hand-over as that of an acting coach. */
  restoreCoachRunAs({ CoachRunAs, coachLastPage }: { CoachRunAs: string; coachLastPage?: string }): void {
    this.session.write({ CoachRunAs, coachLastPage, isCoachAccess: 'true', userType: 'athlete' });
  }

  /**
   * Returns the login page for a visitor who has opened a page that needs a sign-in, and remembers the requested page.
   * After a logout, a step back skips all pages that the member had opened.
   */
  toLogin(url: string): UrlTree | false {
    const login = this.router.parseUrl('/login');
    const isStepInPage = this.isStepInPage();
    const notes = this.router.currentNavigation()?.extras.state;
    if (!isStepInPage && !this.isLoadedBy('back_forward')) this.rememberRedirect(url, undefined, notes);
    else if (!sessionStorage.getItem(HAS_LEFT_KEY))
      this.rememberRedirect(url, sessionStorage.getItem(REDIRECT_FOR_KEY) ?? undefined, notes);
    else {
      const isOver = (event: unknown) =>
        event instanceof NavigationEnd ||
        (event instanceof NavigationCancel && event.code !== NavigationCancellationCode.Redirect);
      this.router.events.pipe(first(isOver)).subscribe(() => history.back());
      // The login page is already open, so cancel this step. The router then puts the login page's address into the
      // history entry.
      if (isStepInPage) return false;
    }
    return login;
  }

  /**
   * Whether a member has only returned to a page, by a step in the history or a reload. A page that signs the member
   * out when it opens must not do so in that case.
   */
  isOnlyBack(): boolean {
    return this.session.hasUserSignedIn() && (this.isStepInPage() || this.isLoadedBy('back_forward', 'reload'));
  }

  /**
   * Remembers the page to open after the next sign-in. With a `memberId`, the page opens only for that member. The notes
   * say whether the day in the address was the current one, which can be over by then.
   */
  rememberRedirect(url: string, memberId?: Id, { presentDay, weekList }: EntryNotes = {}): void {
    sessionStorage.setItem(REDIRECT_KEY, url);
    sessionStorage.setItem(REDIRECT_NOTES_KEY, JSON.stringify({ presentDay, weekList }));
    if (memberId) sessionStorage.setItem(REDIRECT_FOR_KEY, String(memberId));
    else sessionStorage.removeItem(REDIRECT_FOR_KEY);
  }

  /** Whether a page has been remembered, to be opened after the next sign-in. */
  isPageAskedFor(): boolean {
    return sessionStorage.getItem(REDIRECT_KEY) !== null;
  }

  /** Returns the page that was asked for before the sign-in, and forgets it. */
  takeRedirect(memberId?: Id): AskedFor {
    const keys = [REDIRECT_KEY, REDIRECT_FOR_KEY, REDIRECT_NOTES_KEY, HAS_LEFT_KEY];
    const [url, owner, notes] = keys.map((key) => sessionStorage.getItem(key));
    for (const key of keys) sessionStorage.removeItem(key);
    if (owner && !sameId(owner, memberId)) return { url: null, notes: {} };
    return { url: ownPath(url), notes: JSON.parse(notes ?? '{}') as EntryNotes };
  }

  /** Remembers the page on which a visitor has arrived: its address says who referred the visitor. */
  rememberSignUpPage(): void {
    sessionStorage.setItem(SIGN_UP_KEY, this.router.url);
  }

  /** Returns the page for "Register for Free": the one on which this tab's visitor has arrived, or else `usual`. */
  signUpPage(usual = '/onboard/sign-up'): UrlTree {
    return this.router.parseUrl(ownPath(sessionStorage.getItem(SIGN_UP_KEY)) ?? usual);
  }

  private clearDevice(): void {
    this.session.clear();
    this.toasts.clear();
    document.cookie = 'accessToken=; Path=/; Max-Age=0';
  }

  private isStepInPage(): boolean {
    return this.router.currentNavigation()?.trigger === 'popstate';
  }

  private isLoadedBy(...ways: NavigationTimingType[]): boolean {
    const [load] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
    return !this.router.navigated && !!load && ways.includes(load.type);
  }

  private isOnLoginPage(): boolean {
    return this.router.url.includes('/login');
  }
}
