import { computed, Service, type Signal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge, Observable, Subject } from 'rxjs';
import { COACH_PAGES } from '../constants/routes';
import { sameId } from '../ids';
import type { AthleteProfile, CoachProfile } from '../profile/profile.records';
import { parseRecord, type RunAs, runAsOf, type SignInKey, type SignInValues, TabStorage } from './tab-storage';

/** Who was signed in at some moment, and whom a coach acted as. */
export interface SignIn {
  athleteId?: number;
  coachId?: number;
  values: SignInValues;
}

const personOf = ({ athleteId, coachId }: SignIn) => `${athleteId} ${coachId}`;

/** What awaits an answer, through however many promises, has gone on after so many turns of them. */
const PROMISE_TURNS = 50;

/** What comes before a link opens in a new tab. */
const SIGNS_OF_USE = ['pointerdown', 'keydown'];

/** Somebody else is signed in by now, so an answer has come too late. */
export class OvertakenError extends Error {}

/** Flags and notes that screens keep until the next sign-out. */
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
 * Who is signed in. Every read is reactive: a template or a `computed` that calls one follows later writes, also those
 * of another tab. Only whom a coach acts as may differ from tab to tab; storage then tells how the next one starts.
 */
@Service()
export class LocalstorageService {
  private readonly revision = signal(0);
  private readonly storage = new TabStorage();
  private known = this.readSignIn();
  /** In place of whoever is signed in, while `during` lasts. */
  private past?: SignIn;

  /** The cached profiles, empty when there is none. Safe to read on any page. */
  readonly athlete = this.watchRecord<AthleteProfile>('athleteProfile');
  readonly coach = this.watchRecord<CoachProfile>('coachProfile');
  readonly memberId = computed(() => this.athlete().athleteId);
  /** Names the present member also to what follows from an answer for the one before. */
  readonly memberOnShow = computed(() => {
    this.revision();
    return this.known.athleteId;
  });

  /** A profile was needed, and storage holds no usable sign-in. */
  readonly signInLost = new Subject<void>();
  /** Another tab has signed out or replaced a member whom this one shows. */
  readonly memberLeftElsewhere = new Subject<void>();

  constructor() {
    // A page that the back button restores has missed the storage events of the meantime.
    merge(fromEvent(window, 'storage'), fromEvent(window, 'pageshow'))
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

  /** Signs out when there is no token or the profile cannot be read; not for templates. */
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

  /** The one test of whether a coach acts as an athlete. */
  actsAsAthlete(): boolean {
    return this.read('isCoachAccess') === 'true' && !!this.getAccessToken();
  }

  getCoachRunAs(): string {
    return this.read('CoachRunAs') || String(this.getMemberId() ?? '');
  }

  /** The page of the coach portal to return to, without the leading "/". It may have come in a link. */
  getCoachLastPage(): string {
    const stored = this.read('coachLastPage')?.replace(/^\//, '');
    return COACH_PAGES.find((page) => page === stored) ?? 'coach';
  }

  getMemberId(): number | undefined {
    return this.memberId();
  }

  /** The language that the back end is asked for, also one that the application has no texts in. */
  getUserLanguage(): string {
    return (this.hasUserSignedIn() && this.athlete().defaultLanguageCode) || navigator.language.split(/[-_]/)[0]!;
  }

  getUserType(): string | null {
    return this.read('userType');
  }

  isCoachLogin(): boolean {
    return this.getUserType() === 'coach';
  }

  /** The id of the athlete's coach. */
  getCoachId(): number | undefined {
    return this.athlete().coach?.coachId;
  }

  /** The id of the coach who is signed in. */
  getCoachID(): number | undefined {
    return this.coach().coachId;
  }

  isSecondaryCoachLogin(): boolean {
    return (this.actsAsAthlete() || this.isCoachLogin()) && !!this.coach().primaryCoachId;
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

  /** Null removes the key. */
  setItem(key: StorageKey, value: string | null): void {
    this.write({ [key]: value });
  }

  /** Who is signed in, for `during`. */
  signIn(): SignIn {
    return this.past ?? this.known;
  }

  /**
   * For every request, and for a pause between two: what follows from its answer belongs to who is signed in now, as
   * `during` has it.
   */
  following<Answer>(request: Observable<Answer>): Observable<Answer> {
    return new Observable((reader) => {
      let signIn = this.signIn();
      return request.subscribe({
        next: (answer) => {
          this.during(signIn, () => reader.next(answer));
          // It may itself have changed who is signed in.
          if (!this.isOvertaken()) signIn = this.known;
        },
        error: (failure) => this.during(signIn, () => reader.error(failure)),
        complete: () => this.during(signIn, () => reader.complete()),
      });
    });
  }

  /** What runs now follows from an answer that came after its member had gone. */
  isOvertaken(): boolean {
    return !!this.past;
  }

  /** The same, and that member has signed out: a coach who has gone on to another athlete is still there. */
  hasAskerLeft(): boolean {
    const { coachId } = this.signIn();
    return this.isOvertaken() && !(coachId && sameId(coachId, this.known.coachId));
  }

  /**
   * Does what follows from an answer under the sign-in of its question: a change that takes several requests goes to
   * whom it was begun for, whoever is on show by now. Nothing that it stores reaches those.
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
    // The event of another tab's change may still be on its way, and would find nothing new after this one.
    this.noticeOtherTabs();
    if (personOf(this.known) !== person) return;
    this.storage.write(values);
    this.touch();
  }

  /** For `AuthService`. The next tab and the next start begin with what is stored. */
  runAs(changes: Partial<RunAs>, where: 'stored' | 'this tab'): void {
    this.requirePresent(({ coachId }) => sameId(coachId, this.known.coachId));
    this.storage.runAs({ ...runAsOf(this.known.values), ...changes }, where);
    this.touch();
  }

  /** For `AuthService`, before it changes who is signed in: an answer that was overtaken must not. */
  requirePresent(isPresent: (asked: SignIn) => boolean = () => false): void {
    if (this.past && !isPresent(this.past)) throw new OvertakenError();
    this.actFor(undefined);
  }

  /** For `AuthService`. The coach's filters are all that outlives a sign-out. */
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
      // What the coach is writing here must neither be lost nor go to somebody else.
      if (before.values.CoachRunAs !== values.CoachRunAs) this.runAs(runAsOf(before.values), 'this tab');
    } else if (before.coachId || (before.athleteId && !sameId(before.athleteId, athleteId))) {
      this.memberLeftElsewhere.next();
    }
  }

  private read(key: SignInKey | StorageKey): string | null {
    this.revision();
    // What another tab stores may arrive in the middle of a request's making, which would mix two athletes.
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
