import { Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, EMPTY, filter, merge, type Observable, of, startWith, switchMap, tap, timer } from 'rxjs';
import { DialogService } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { isAlike } from '#core/edits';
import { isTrue } from '#core/flag';
import { Freshness } from '#core/http/freshness';
import { IconComponent } from '#core/icons/icon.component';
import type { IconName } from '#core/icons/icon-names';
import { TranslationService } from '#core/language/translation.service';
import { SupportUtils } from '#core/outside/support-utils';
import { ViewportService } from '#core/platform/viewport.service';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { ToolTipHighlighterComponent } from '#library/tips/tool-tip-highlighter.component';
import { OnboardSharedService } from '#sign-in/onboard-shared.service';
import { OnboardService } from '#sign-in/onboard.service';
import type { LandingPageStatus } from '#sign-in/onboarding.records';
import { emailConfirmationModal } from '../email-verification/email-verification-modal.component';
import { ChecklistActions } from './checklist-actions';
import { ChecklistStore } from './checklist-store';
import { ChecklistTransitions } from './checklist-transitions';
import type { OnboardingSection, OnboardingSectionKey } from './checklist.records';
import { OnboardingActionBlockComponent } from './onboarding-action-block.component';
import './i18n/texts';

/** How many milliseconds a finished section stays open. */
const FOLD_AFTER_MS = 3000;

/** The checklist that leads a new member to a first plan: a whole page on phones, one column in wider windows. */
@Component({
  selector: 'app-in-app-onboarding-landing-page',
  imports: [
    IconComponent,
    LoadErrorComponent,
    OnboardingActionBlockComponent,
    RouterLink,
    ToolTipHighlighterComponent,
    TranslatePipe,
  ],
  providers: [ChecklistStore, ChecklistActions, ChecklistTransitions],
  templateUrl: './in-app-onboarding-landing-page.component.html',
  styleUrl: './in-app-onboarding-landing-page.component.css',
})
export class InAppOnboardingLandingPageComponent {
  protected readonly store = inject(ChecklistStore);
  protected readonly actions = inject(ChecklistActions);
  private readonly transitions = inject(ChecklistTransitions);
  private readonly session = inject(LocalstorageService);
  private readonly profiles = inject(UserProfileService);
  private readonly onboard = inject(OnboardService);
  private readonly dialogs = inject(DialogService);
  private readonly messages = inject(MessagesService);
  private readonly translation = inject(TranslationService);
  private readonly viewport = inject(ViewportService);
  private readonly screen = inject(DestroyRef);
  private showsEmailNotice = false;

  /** The level of the checklist's heading: 2 on a page that has its own heading. */
  readonly headingLevel = input<1 | 2>(1);

  protected readonly folded = signal<Partial<Record<OnboardingSectionKey, boolean>>>({});
  protected readonly isFirstLoad = computed(() => !this.store.status() && !this.store.hasFailed());
  protected readonly leadsToTraining = computed(
    () => this.viewport.isMobile() && this.store.status()?.onboardingStatus === 'COMPLETED',
  );

  constructor() {
    document.body.classList.add('get-started');
    this.screen.onDestroy(() => document.body.classList.remove('get-started'));
    void this.translation.setCurrentLanguage();
    inject(SupportUtils).showOrhideSupportButton(false);

    merge(this.store.reloads, inject(OnboardSharedService).getSectionComplete())
      .pipe(
        startWith('profile and status'),
        switchMap((reason) => this.getLandingPageStatus(reason !== 'status')),
        tap((status) => this.show(status)),
        switchMap(() => timer(FOLD_AFTER_MS)),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.foldWhere(({ percentageOfCompletion }) => percentageOfCompletion === 100, true));

    // Steps may also be completed in another tab or on another device. Reload the checklist then, but not before all
    // dialogs are closed: one of them may belong to a step that was just completed here.
    inject(Freshness)
      .renew(() => {
        const hasEnded = this.store.status() || this.store.hasFailed();
        return hasEnded ? this.onboard.getLandingPageStatus(this.session.memberId()!) : undefined;
      })
      .pipe(
        filter((status) => !isAlike(status, this.store.status())),
        takeUntilDestroyed(),
      )
      .subscribe(() =>
        this.dialogs.inTurn(() => this.screen.destroyed || this.store.reloads.next('profile and status')),
      );
  }

  protected getSectionIcon({ key, isEnabled, percentageOfCompletion }: OnboardingSection): IconName | undefined {
    if (!isEnabled) return 'lock';
    if (percentageOfCompletion === 100) return 'circle-check';
    return key === 'verifyEmail' ? 'alert-triangle' : undefined;
  }

  protected setFolded(key: OnboardingSectionKey, isFolded: boolean): void {
    this.folded.update((folded) => ({ ...folded, [key]: isFolded }));
  }

  /**
   * Loads the status. With `withProfile`, reads the profile first, which has the names of the coach and the devices.
   */
  private getLandingPageStatus(withProfile: boolean): Observable<LandingPageStatus> {
    const profile: Observable<unknown> = withProfile ? this.profiles.profile() : of(null);
    return profile.pipe(
      switchMap(() => this.onboard.getLandingPageStatus(this.session.memberId()!)),
      tap(() => this.store.hasFailed.set(false)),
      switchMap((status) => this.transitions.checkForOnboardingStatus(status).then(() => status)),
      catchError(() => {
        this.store.hasFailed.set(true);
        const message = this.translation.instant('onboardLandingPage.unableToFetchLandingPageStatus');
        // Show no message for an expired session: it leads to the login page, which reports it.
        if (this.session.hasUserSignedIn()) this.messages.defaultErrorModalMessage(message);
        return EMPTY;
      }),
    );
  }

  private show(status: LandingPageStatus): void {
    this.store.show(status);
    this.foldWhere(({ percentageOfCompletion }) => percentageOfCompletion < 100, false);
    if (status.email && !isTrue(status.basicInformationCompleted) && !isTrue(status.emailVerificationCompleted))
      this.showEmailNotice(status.email);
  }

  /** Opens the notice, unless it is already open: the status may load more than once. */
  private showEmailNotice(email: string): void {
    if (this.showsEmailNotice) return;
    this.showsEmailNotice = true;
    this.dialogs.inTurn(() => {
      if (this.screen.destroyed) return;
      emailConfirmationModal(this.dialogs, email).hidden.subscribe(() => (this.showsEmailNotice = false));
    });
  }

  private foldWhere(applies: (section: OnboardingSection) => boolean, isFolded: boolean): void {
    for (const { key } of this.store.sections().filter(applies)) this.setFolded(key, isFolded);
  }
}
