import { computed, Service, type Signal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge, Observable, Subject } from 'rxjs';
import { COACH_PAGES } from '../constants/routes';
import { isTrue } from '../flag';
import { sameId } from '../ids';
import { phoneShell } from '../outside/phone-shell';
import type { AthleteProfile, CoachProfile } from '../profile/profile.records';
import { parseRecord, type RunAs, runAsOf, type SignInKey, type SignInValues, TabStorage } from './tab-storage';

/** A snapshot of who is signed in: the ids of the athlete and the coach, and the stored values. */
export interface SignIn {
  athleteId?: number;
  coachId?: number;
  values: SignInValues;
}

const personOf = ({ athleteId, coachId }: SignIn) => `${athleteId} ${coachId}`;

/** How many microtasks to wait until all code that awaited an answer has continued, even through several promises. */
const PROMISE_TURNS = 50;

/** The events that show that the member is using this tab. They fire before a link opens in a new tab. */
const SIGNS_OF_USE = ['pointerdown', 'keydown'];

/** Thrown when an answer has come too late: somebody else is signed in by now. */
export class OvertakenError extends Error {}

/** The keys under which screens store flags and notes. A sign-out removes nearly all of them. */
export type StorageKey =
  | 'coachAthleteFilters'
  | 'codeVerifier'
  | 'deviceConnectReminderCounter'
  | 'deviceExchange'
  | 'gene-navigator-not-first-view'
  | 'isFromAppShell'
  | 'mainMenu'
  | 'onboardingComplete'
  | 'onboardingEmailVerificationDate'
  | 'performanceStatus'
  | 'profileImage'
  | 'subMenu'
  | 'unauthorizedTokenSecret'
  | `dismissable-${string}-hidden`
  | `korvid.${string}`;

/**
 * Who is signed in. All reads are reactive: a template or a `computed` follows later writes, even those of other tabs.
 * All tabs share the sign-in, but a coach can act as a different athlete in each. A new tab starts with the athlete of
 * the tab that was used last.
 */
@Service()
export class LocalstorageService {
  private readonly revision = signal(0);
  private readonly storage = new TabStorage();
  private known = this.readSignIn();
  /**
   * The earlier sign-in under which `during` is running code. Reads then return its values instead of the present ones.
   */
  private past?: SignIn;

  /** The cached profiles of the athlete and of the coach. Each is an empty object if there is none. */
  readonly athlete = this.watchRecord<AthleteProfile>('athleteProfile');
  readonly coach = this.watchRecord<CoachProfile>('coachProfile');
  readonly memberId = computed(() => this.athlete().athleteId);
  /** The id of the present member, even in code that `during` runs for an earlier one. */
  readonly memberOnShow = computed(() => {
    this.revision();
    return this.known.athleteId;
  });

  /** Emits if a profile is needed, but nobody is signed in or the stored profile can't be read. */
  readonly signInLost = new Subject<void>();
  /** Emits when another tab has signed out or replaced the member whom this tab shows. */
  readonly memberLeftElsewhere = new Subject<void>();

  constructor() {
    // Update what this tab has stored for its next reload: it may belong to an earlier sign-in.
    this.storage.noteTab(this.known.values);
    // A page that the back button restores, or a tab that was asleep, may have missed storage events.
    merge(fromEvent(window, 'storage'), fromEvent(window, 'pageshow'), fromEvent(document, 'visibilitychange'))
      .pipe(takeUntilDestroyed())
      .subscribe((event) => {
        if (event instanceof StorageEvent) this.storage.heed(event);
        this.noticeOtherTabs();
      });
    merge(...SIGNS_OF_USE.map((name) => fromEvent(window, name, { capture: true, passive: true })))
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        if (this.storage.shareRunAs(this.known.values)) this.touch();
      });
  }

  /**
   * Returns the athlete's cached profile. Signs the member out if there is no token or the profile can't be read, so
   * don't call this in templates.
   */
  getAthleteProfileIfExists(): Partial<AthleteProfile> {
    return this.requireRecord('athleteProfile');
  }

  getCoachProfileIfExists(): Partial<CoachProfile> {
    return this.requireRecord('coachProfile');
  }

  getOnBoardProfileIfExists<OnboardingUser>(): Partial<OnboardingUser> {
    return this.requireRecord('korvid.onboardinguser', !!this.getAccessToken());
  }

  getAccessToken(): string | undefined {
    return this.read('accessToken') || undefined;
  }

  getCoachAccessToken(): string | undefined {
    return this.read('coachAccessToken') || undefined;
  }

  hasUserSignedIn(): boolean {
    return !!(this.getAccessToken() ?? this.getCoachAccessToken());
  }

  /** Whether a coach acts as an athlete. Don't test the user type instead: it can be "athlete" or "coach" then. */
  actsAsAthlete(): boolean {
    return this.read('isCoachAccess') === 'true' && !!this.getAccessToken();
  }

  getCoachRunAs(): string {
    return this.read('CoachRunAs') || String(this.getMemberId() ?? '');
  }

  /**
   * Returns the page of the portal to which the coach can return, without the leading "/". The stored value may come
   * from a link, so unknown pages are ignored.
   */
  getCoachLastPage(): string {
    const stored = this.read('coachLastPage')?.replace(/^\//, '');
    return COACH_PAGES.find((page) => page === stored) ?? 'coach';
  }

  getMemberId(): number | undefined {
    return this.memberId();
  }

  /**
   * Returns the language in which the back end should answer. The application itself may have no texts in that
   * language.
   */
  getUserLanguage(): string {
    return (this.hasUserSignedIn() && this.athlete().defaultLanguageCode) || navigator.language.split(/[-_]/)[0]!;
  }

  getUserType(): string | null {
    return this.read('userType');
  }

  isCoachLogin(): boolean {
    return this.getUserType() === 'coach';
  }

  /** Returns the id of the athlete's coach. For the coach who is signed in, use `getCoachID`. */
  getCoachId(): number | undefined {
    return this.athlete().coach?.coachId;
  }

  /** Returns the id of the coach who is signed in. */
  getCoachID(): number | undefined {
    return this.coach().coachId;
  }

  isSecondaryCoachLogin(): boolean {
    return (this.actsAsAthlete() || this.isCoachLogin()) && !!this.coach().primaryCoachId;
  }

  /**
   * Whether the phone app has opened this page in its in-app browser. There, the shell isn't present, and on iOS no new
   * window opens.
   */
  isInAppBrowser(): boolean {
    return isTrue(this.read('isFromAppShell')) && !phoneShell.isPresent;
  }

  isAthleteProfileExists(): boolean {
    return this.getMemberId() !== undefined;
  }

  isRunQor(): boolean {
    return this.athlete().memberSource === 'RUNQOR';
  }

  isKorvid(): boolean {
    return this.athlete().memberSource === 'KORVID';
  }

  setAthleteProfile(profile: Partial<AthleteProfile>): void {
    this.write({ athleteProfile: JSON.stringify(profile) });
  }

  updateAthleteProfile(changes: Partial<AthleteProfile>): void {
    if (this.getAccessToken()) this.setAthleteProfile({ ...this.athlete(), ...changes });
  }

  setCoachProfile(profile: Partial<CoachProfile>): void {
    this.write({ coachProfile: JSON.stringify(profile) });
  }

  setOnboardingEmailVerificationDate(date: string): void {
    this.setItem('onboardingEmailVerificationDate', date);
  }

  getOnboardingEmailVerificationDate(): string | false {
    return this.getItem('onboardingEmailVerificationDate') ?? false;
  }

  getItem(key: StorageKey): string | null {
    return this.read(key);
  }

  /** Stores a value. Null removes the key. */
  setItem(key: StorageKey, value: string | null): void {
    this.write({ [key]: value });
  }

  /** Returns the sign-in under which the code is running, to be passed to `during` later. */
  signIn(): SignIn {
    return this.past ?? this.known;
  }

  /**
   * Passes on the answer to a request under the sign-in with which the request was made (see `during`). Use this for
   * every request, and for every pause between two requests.
   */
  following<Answer>(request: Observable<Answer>): Observable<Answer> {
    return new Observable((reader) => {
      let signIn = this.signIn();
      return request.subscribe({
        next: (answer) => {
          this.during(signIn, () => reader.next(answer));
          // Handling the answer may have changed who is signed in.
          if (!this.isOvertaken()) signIn = this.known;
        },
        error: (failure) => this.during(signIn, () => reader.error(failure)),
        complete: () => this.during(signIn, () => reader.complete()),
      });
    });
  }

  /** Whether the code that is running follows from an answer for an earlier member. */
  isOvertaken(): boolean {
    return !!this.past;
  }

  /** Like `isOvertaken`, but false if the same coach is still signed in and has only gone on to another athlete. */
  hasAskerLeft(): boolean {
    const { coachId } = this.signIn();
    return this.isOvertaken() && !(coachId && sameId(coachId, this.known.coachId));
  }

  /**
   * Runs `work`, which follows from an answer, under the sign-in with which the request was made. All requests of a
   * change thus go to the member for whom the change was begun. If somebody else is signed in by now, `work` can't
   * store anything for them.
   */
  during(signIn: SignIn, work: () => void): void {
    const outer = this.past;
    const past = personOf(signIn) === personOf(this.known) ? undefined : signIn;
    this.actFor(past);
    work();
    if (past) void this.endAfterPromises(past);
    else this.actFor(outer);
  }

  /** For `AuthService`: changes several keys in one step. Null removes a key. */
  write(values: Partial<Record<SignInKey | StorageKey, string | null>>): void {
    if (this.past) return;
    const person = personOf(this.known);
    // Look for changes by other tabs first. If their events arrive only after this write, it is too late to notice
    // them.
    this.noticeOtherTabs();
    if (personOf(this.known) !== person) return;
    this.storage.write(values);
    this.touch();
  }

  /**
   * For `AuthService`: changes the athlete that the coach acts as, in this tab alone or also in the storage, which new
   * tabs and the next start read.
   */
  runAs(changes: Partial<RunAs>, where: 'stored' | 'this tab'): void {
    this.requirePresent(({ coachId }) => sameId(coachId, this.known.coachId));
    this.storage.runAs({ ...runAsOf(this.known.values), ...changes }, where);
    this.touch();
  }

  /**
   * For `AuthService`, before it changes who is signed in: throws an `OvertakenError` if the change follows from an
   * answer for an earlier sign-in, unless `isPresent` accepts that sign-in.
   */
  requirePresent(isPresent: (asked: SignIn) => boolean = () => false): void {
    if (this.past && !isPresent(this.past)) throw new OvertakenError();
    this.actFor(undefined);
  }

  /** For `AuthService`: removes everything except the coach's filters. */
  clear(): void {
    if (this.past) return;
    this.storage.clear('coachAthleteFilters');
    this.touch();
  }

  private noticeOtherTabs(): void {
    const before = this.known;
    this.touch();
    const { athleteId, coachId, values } = this.known;
    if (sameId(before.coachId, coachId)) {
      // Keep this tab's athlete: what the coach is writing here must neither be lost nor go to another athlete.
      if (before.values.CoachRunAs !== values.CoachRunAs) this.runAs(runAsOf(before.values), 'this tab');
    } else if (before.coachId || (before.athleteId && !sameId(before.athleteId, athleteId))) {
      this.storage.clearTab();
      this.touch();
      this.memberLeftElsewhere.next();
    }
  }

  private read(key: SignInKey | StorageKey): string | null {
    this.revision();
    // Don't read the sign-in from the storage: another tab may change it while a request is being made, and the request
    // would then mix two athletes.
    const { values } = this.signIn();
    return key in values ? values[key as SignInKey] : this.storage.read(key);
  }

  private touch(): void {
    this.revision.update((revision) => revision + 1);
    this.known = this.readSignIn();
    this.storage.noteTab(this.known.values);
  }

  private actFor(past: SignIn | undefined): void {
    if (past === this.past) return;
    this.past = past;
    this.revision.update((revision) => revision + 1);
  }

  private async endAfterPromises(past: SignIn): Promise<void> {
    for (let turn = 0; turn < PROMISE_TURNS; turn++) await undefined;
    if (this.past === past) this.actFor(undefined);
  }

  private readSignIn(): SignIn {
    const values = this.storage.readSignIn();
    return {
      athleteId: parseRecord<AthleteProfile>(values.athleteProfile)?.athleteId,
      coachId: parseRecord<CoachProfile>(values.coachProfile)?.coachId,
      values,
    };
  }

  private watchRecord<Stored>(key: SignInKey): Signal<Partial<Stored>> {
    const text = computed(() => this.read(key));
    return computed(() => parseRecord<Stored>(text()) ?? {});
  }

  private requireRecord<Stored>(key: SignInKey | StorageKey, signedIn = this.hasUserSignedIn()): Partial<Stored> {
    const record = signedIn ? parseRecord<Stored>(this.read(key)) : null;
    if (!record) this.signInLost.next();
    return record ?? {};
  }
}
