import { computed, Service, type Signal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge, Observable, Subject } from 'rxjs';
import { COACH_PAGES } from '../constants/routes';
import { sameId } from '../ids';
import type { AthleteProfile, CoachProfile } from '../profile/profile.records';

/** Whom a coach acts as. Another tab hears of each key by itself, so the one by which it notices a change goes first. */
const RUN_AS_KEYS = [
  'CoachRunAs',
  'accessToken',
  'athleteProfile',
  'userType',
  'isCoachAccess',
  'coachLastPage',
] as const;
type RunAs = Record<(typeof RUN_AS_KEYS)[number], string | null>;

/** The sign-in state. Only `AuthService` changes these. */
const SIGN_IN_KEYS = [...RUN_AS_KEYS, 'coachAccessToken', 'coachProfile'] as const;
type SignInKey = (typeof SIGN_IN_KEYS)[number];
type Values = Partial<Record<SignInKey | StorageKey, string | null>>;

/** Who was signed in at some moment, and whom a coach acted as. */
export interface SignIn {
  athleteId?: number;
  coachId?: number;
  values: Record<SignInKey, string | null>;
}

const personOf = ({ athleteId, coachId }: SignIn) => `${athleteId} ${coachId}`;

/** What awaits an answer, through however many promises, has gone on after so many turns of them. */
const PROMISE_TURNS = 50;

/** In the tab's own storage: whom its coach acts as, for when it is reloaded. */
const TAB_KEY = 'korvid.actsAs';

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

const runAsOf = ({ values }: Pick<SignIn, 'values'>): RunAs =>
  Object.fromEntries(RUN_AS_KEYS.map((key) => [key, values[key]])) as RunAs;

/** The state of a coach who acts as nobody. */
const NOBODY: RunAs = {
  CoachRunAs: null,
  accessToken: null,
  athleteProfile: null,
  userType: 'coach',
  isCoachAccess: null,
  coachLastPage: null,
};

const isPreview = ({ values }: SignIn) => values.userType === 'coach' && !!values.isCoachAccess;

/** A preview ends with the page. */
const lastingRunAsOf = (signIn: SignIn): RunAs => (isPreview(signIn) ? NOBODY : runAsOf(signIn));

/** Null for a text that is no JSON; the forms of "nothing" read as an empty record. */
function parseRecord<Stored>(text: string | null): Partial<Stored> | null {
  try {
    return text && text !== 'undefined' ? (JSON.parse(text) ?? {}) : {};
  } catch {
    return null;
  }
}

/**
 * Who is signed in. Every read is reactive: a template or a `computed` that calls one follows later writes, also those
 * of another tab. Only whom a coach acts as may differ from tab to tab; storage then tells how the next one starts.
 */
@Service()
export class LocalstorageService {
  private readonly revision = signal(0);
  /** What a full storage no longer takes. Only this tab knows it, until it is reloaded. */
  private readonly unstored = new Map<string, string>();
  /** Taken in place of what is stored, once this tab has parted from it. */
  private ownRunAs: Partial<Record<string, string | null>> = this.readTab();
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
        // What another tab has stored or removed since is newer.
        if (event instanceof StorageEvent) {
          if (event.key) this.unstored.delete(event.key);
          else this.unstored.clear();
        }
        this.noticeOtherTabs();
      });
    merge(...SIGNS_OF_USE.map((name) => fromEvent(window, name, { capture: true, passive: true })))
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.storeRunAs());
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
  write(values: Values): void {
    if (this.past) return;
    const person = personOf(this.known);
    // The event of another tab's change may still be on its way, and would find nothing new after this one.
    this.noticeOtherTabs();
    if (personOf(this.known) === person) this.change(values);
  }

  /** For `AuthService`. The next tab and the next start begin with what is stored. */
  runAs(changes: Partial<RunAs>, where: 'stored' | 'this tab'): void {
    this.requirePresent(({ coachId }) => sameId(coachId, this.known.coachId));
    const runAs = { ...runAsOf(this.known), ...changes };
    this.ownRunAs = where === 'this tab' ? runAs : {};
    this.change(runAs);
  }

  /** For `AuthService`, before it changes who is signed in: an answer that was overtaken must not. */
  requirePresent(isPresent: (asked: SignIn) => boolean = () => false): void {
    if (this.past && !isPresent(this.past)) throw new OvertakenError();
    this.actFor(undefined);
  }

  /** For `AuthService`. The coach's filters are all that outlives a sign-out. */
  clear(): void {
    if (this.past) return;
    const coachAthleteFilters = localStorage.getItem('coachAthleteFilters');
    localStorage.clear();
    this.unstored.clear();
    this.ownRunAs = {};
    this.change({ coachAthleteFilters });
  }

  private change(values: Values): void {
    for (const [key, value] of Object.entries(values)) {
      this.unstored.delete(key);
      if (key in this.ownRunAs) this.ownRunAs[key] = value;
      else this.store(key, value ?? null);
    }
    this.touch();
  }

  private noticeOtherTabs(): void {
    const before = this.known;
    this.touch();
    const { athleteId, coachId, values } = this.known;
    if (sameId(before.coachId, coachId)) {
      // What the coach is writing here must neither be lost nor go to somebody else.
      if (before.values.CoachRunAs !== values.CoachRunAs) this.runAs(runAsOf(before), 'this tab');
    } else if (before.coachId || (before.athleteId && !sameId(before.athleteId, athleteId))) {
      this.memberLeftElsewhere.next();
    }
  }

  private read(key: SignInKey | StorageKey): string | null {
    this.revision();
    // What another tab stores may arrive in the middle of a request's making, which would mix two athletes.
    const { values } = this.signIn();
    return key in values ? values[key as SignInKey] : this.readPresent(key);
  }

  private readPresent(key: string): string | null {
    if (key in this.ownRunAs) return this.ownRunAs[key] ?? null;
    return this.unstored.get(key) ?? localStorage.getItem(key);
  }

  private store(key: string, value: string | null): void {
    if (value === null) return localStorage.removeItem(key);
    try {
      localStorage.setItem(key, value);
    } catch {
      this.unstored.set(key, value);
    }
  }

  private touch(): void {
    this.revision.update((revision) => revision + 1);
    this.known = this.readSignIn();
    this.noteTab();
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
    const values = Object.fromEntries(SIGN_IN_KEYS.map((key) => [key, this.readPresent(key)])) as SignIn['values'];
    return {
      athleteId: parseRecord<AthleteProfile>(values.athleteProfile)?.athleteId,
      coachId: parseRecord<CoachProfile>(values.coachProfile)?.coachId,
      values,
    };
  }

  /** The next tab starts as the one that was used last. The others keep whom they act as. */
  private storeRunAs(): void {
    if (!Object.keys(this.ownRunAs).length) return;
    if (localStorage.getItem('coachAccessToken') !== this.known.values.coachAccessToken) return;
    const runAs = lastingRunAsOf(this.known);
    if (localStorage.getItem('CoachRunAs') !== runAs.CoachRunAs)
      for (const [key, value] of Object.entries(runAs)) this.store(key, value);
    if (isPreview(this.known)) return;
    this.ownRunAs = {};
    this.touch();
  }

  /** A reloaded tab goes on with its athlete, or in the portal, whomever the coach has entered in another since. */
  private readTab(): Partial<RunAs> {
    const tab = parseRecord<SignIn['values']>(sessionStorage.getItem(TAB_KEY));
    const [coachToken, storedRunAs] = ['coachAccessToken', 'CoachRunAs'].map((key) => localStorage.getItem(key));
    if (!tab || !coachToken || tab.CoachRunAs === storedRunAs) return {};
    if (tab.coachAccessToken === coachToken) return runAsOf({ values: tab as SignIn['values'] });
    // A coach has signed in anew, and the tab's athlete is not the one who has been entered since.
    return tab.CoachRunAs && storedRunAs ? NOBODY : {};
  }

  private noteTab(): void {
    const { values } = this.known;
    const tab = { ...values, ...lastingRunAsOf(this.known), coachProfile: null };
    try {
      if (values.coachAccessToken) sessionStorage.setItem(TAB_KEY, JSON.stringify(tab));
      else sessionStorage.removeItem(TAB_KEY);
    } catch {
      // Then a reloaded tab starts like a new one.
    }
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
