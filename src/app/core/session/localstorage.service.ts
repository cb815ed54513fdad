import { computed, Service, type Signal, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge, Subject } from 'rxjs';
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
type SignInKey = keyof RunAs | 'coachAccessToken' | 'coachProfile';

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
  private ownRunAs: Partial<Record<string, string | null>> = {};
  private known = this.readSignIn();

  /** The cached profiles, empty when there is none. Safe to read on any page. */
  readonly athlete = this.watchRecord<AthleteProfile>('athleteProfile');
  readonly coach = this.watchRecord<CoachProfile>('coachProfile');
  /** Changes when another member is on show: what is kept in memory for a member starts afresh from it. */
  readonly memberId = computed(() => this.athlete().athleteId);

  /** A profile was needed, and storage holds no usable sign-in. */
  readonly signInLost = new Subject<void>();
  /** Another tab has signed out or replaced a member whom this one shows. */
  readonly memberLeftElsewhere = new Subject<void>();

  constructor() {
    // A page that the back button restores has missed the storage events of the meantime.
    merge(fromEvent(window, 'storage'), fromEvent(window, 'pageshow'))
      .pipe(takeUntilDestroyed())
      .subscribe((event) => {
        const before = this.known;
        // What another tab has stored or removed since is newer.
        if (event instanceof StorageEvent) {
          if (event.key) this.unstored.delete(event.key);
          else this.unstored.clear();
        }
        this.touch();
        const { athleteId, coachId, runAs } = this.known;
        if (sameId(before.coachId, coachId)) {
          // What the coach is writing here must neither be lost nor go to somebody else.
          if (before.runAs.CoachRunAs !== runAs.CoachRunAs) this.runAs(before.runAs, 'this tab');
        } else if (before.coachId || (before.athleteId && !sameId(before.athleteId, athleteId))) {
          this.memberLeftElsewhere.next();
        }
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

  /** For `AuthService`: changes several keys in one step. Null removes a key. */
  write(values: Partial<Record<SignInKey | StorageKey, string | null>>): void {
    for (const [key, value] of Object.entries(values)) {
      this.unstored.delete(key);
      if (key in this.ownRunAs) this.ownRunAs[key] = value;
      else if (value == null) localStorage.removeItem(key);
      else this.store(key, value);
    }
    this.touch();
  }

  /** For `AuthService`. The next tab and the next start begin with what is stored. */
  runAs(changes: Partial<RunAs>, where: 'stored' | 'this tab'): void {
    const runAs = { ...this.known.runAs, ...changes };
    this.ownRunAs = where === 'this tab' ? runAs : {};
    this.write(runAs);
  }

  /** For `AuthService`. The coach's filters are all that outlives a sign-out. */
  clear(): void {
    const coachAthleteFilters = localStorage.getItem('coachAthleteFilters');
    localStorage.clear();
    this.unstored.clear();
    this.ownRunAs = {};
    this.write({ coachAthleteFilters });
  }

  private read(key: SignInKey | StorageKey): string | null {
    this.revision();
    if (key in this.ownRunAs) return this.ownRunAs[key] ?? null;
    return this.unstored.get(key) ?? localStorage.getItem(key);
  }

  private store(key: string, value: string): void {
    try {
      localStorage.setItem(key, value);
    } catch {
      this.unstored.set(key, value);
    }
  }

  private touch(): void {
    this.revision.update((revision) => revision + 1);
    this.known = this.readSignIn();
  }

  /** Past the signals, so that nothing starts afresh for a member whom another tab has only stored. */
  private readSignIn() {
    return untracked(() => ({
      athleteId: parseRecord<AthleteProfile>(this.read('athleteProfile'))?.athleteId,
      coachId: parseRecord<CoachProfile>(this.read('coachProfile'))?.coachId,
      runAs: Object.fromEntries(RUN_AS_KEYS.map((key) => [key, this.read(key)])) as RunAs,
    }));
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
