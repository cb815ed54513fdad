import { computed, inject, Service, signal } from '@angular/core';
import { filter, Subject, switchMap, tap } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { isTrue } from '#core/flag';
import { latestOf } from '#core/http/answer-of';
import { serverMessageOf } from '#core/http/failures';
import { retriedResource } from '#core/http/retried-resource';
import { Saving } from '#core/http/saving';
import { AthleteProfileService } from '#core/profile/athlete-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { addMonths, today } from '#core/time/days';
import { VantrixService } from '#schedule/vantrix.service';
import { OnboardSharedService } from '#sign-in/onboard-shared.service';
import { OnboardService } from '#sign-in/onboard.service';
import type { LandingPageStatus } from '#sign-in/onboarding.records';
import { isEmailVerificationExpired, sectionsFor } from './checklist-rules';
import type { EntryKey } from './checklist.records';

/** The state of one checklist, and the cards that are made from it. */
@Service({ autoProvided: false })
export class ChecklistStore {
  private readonly session = inject(LocalstorageService);
  private readonly onboard = inject(OnboardService);
  private readonly channels = inject(OnboardSharedService);
  private readonly vantrix = inject(VantrixService);
  private readonly messages = inject(MessagesService);
  private readonly picture = inject(AthleteProfileService).ownImage;
  private readonly resending = new Saving();
  private readonly isMailSent = signal(false);
  private readonly shown = signal<LandingPageStatus | undefined>(undefined);

  private readonly races = latestOf(
    retriedResource({
      params: () => (isTrue(this.shown()?.raceAdded) ? this.shown() : undefined),
      stream: () => this.vantrix.getMyRacesBriefByDateRange(today(), addMonths(today(), 12)),
    }),
  );

  readonly status = this.shown.asReadonly();
  /** Asks the checklist to load its status, with or without reading the profile first. */
  readonly reloads = new Subject<'status' | 'profile and status'>();
  readonly isCompletingProfile = signal(false);
  /** Whether the last load or the completion of the registration has failed. Another load retries both. */
  readonly hasFailed = signal(false);

  readonly sections = computed(() =>
    sectionsFor({
      status: this.shown() ?? {},
      profile: this.session.athlete(),
      races: this.races(),
      picture: this.picture(),
      isMailSent: this.isMailSent(),
      loading: [
        ...(this.isCompletingProfile() ? ['physicalAttributes' as const] : []),
        ...(this.resending.pending() ? ['verifyEmail' as const] : []),
      ],
    }),
  );
  private readonly entries = computed(() => this.sections().flatMap(({ subsections }) => subsections));

  show(status: LandingPageStatus): void {
    this.shown.set(status);
    this.isMailSent.set(!this.mayResend());
    this.announce(this.entries().find(({ state }) => state === 'START')?.key);
  }

  /** Announces the current entry to the card beside the checklist. */
  announce(key: EntryKey | undefined): void {
    this.channels.onChangeOnboardingStatus(this.entries().find((entry) => entry.key === key) ?? null);
  }

  resendEmail(): void {
    if (!this.mayResend()) return;
    const remember = () => this.session.setOnboardingEmailVerificationDate(new Date().toISOString());
    // Read the status first: the address may have been corrected or confirmed since, even on another device.
    const write = () =>
      this.onboard.getLandingPageStatus(this.session.memberId()!).pipe(
        tap((status) => this.shown.set(status)),
        filter(({ emailVerificationCompleted }) => !isTrue(emailVerificationCompleted)),
        switchMap(({ email }) => this.onboard.resendverifyemail(email)),
        tap(remember),
      );
    this.resending.run(write, {
      done: () => this.isMailSent.set(true),
      failed: (_text, cause) => this.messages.defaultErrorModalMessage(serverMessageOf(cause)),
    });
  }

  private mayResend(): boolean {
    return isEmailVerificationExpired(this.session.getOnboardingEmailVerificationDate());
  }
}
