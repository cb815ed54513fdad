/**
 * The keys for the athlete that a coach acts as. Another tab gets an event for each of them, so the key by which it
 * notices a change comes first.
 */
const RUN_AS_KEYS = [
  'CoachRunAs',
  'accessToken',
  'athleteProfile',
  'userType',
  'isCoachAccess',
  'coachLastPage',
] as const;
export type RunAs = Record<(typeof RUN_AS_KEYS)[number], string | null>;

/** The sign-in state. Only `AuthService` changes these. */
const SIGN_IN_KEYS = [...RUN_AS_KEYS, 'coachAccessToken', 'coachProfile'] as const;
export type SignInKey = (typeof SIGN_IN_KEYS)[number];
export type SignInValues = Record<SignInKey, string | null>;

/** The key in `sessionStorage` for the athlete that this tab's coach acts as, which a reload restores. */
const TAB_KEY = 'korvid.actsAs';
/** The key in `sessionStorage` for how the coach left the pages of the portal. See `portal-notes.ts`. */
export const PORTAL_KEY = 'korvid.portal';

/**
 * Returns the end of a token, which tells one sign-in of a coach from another but can't be used to sign in. A tab that
 * shows another site while the coach signs out keeps its storage, so the whole token must not be in it. The beginning
 * won't do, as it is the same in all tokens of some kinds.
 */
const markOf = (token: string | null) => token?.slice(-8);

/** The state of a coach who acts as nobody. */
const NOBODY: RunAs = {
  CoachRunAs: null,
  accessToken: null,
  athleteProfile: null,
  userType: 'coach',
  isCoachAccess: null,
  coachLastPage: null,
};

export const runAsOf = (values: RunAs): RunAs =>
  Object.fromEntries(RUN_AS_KEYS.map((key) => [key, values[key]])) as RunAs;

const isPreview = ({ userType, isCoachAccess }: RunAs) => userType === 'coach' && !!isCoachAccess;

/** Returns what to keep for a reload or a new tab: a preview ends with the page. */
const lastingRunAsOf = (values: RunAs): RunAs => (isPreview(values) ? NOBODY : runAsOf(values));

/** Parses a stored record. Returns null for invalid JSON, and {} for a missing value, "undefined" or "null". */
export function parseRecord<Stored>(text: string | null): Partial<Stored> | null {
  try {
    return text && text !== 'undefined' ? (JSON.parse(text) ?? {}) : {};
  } catch {
    return null;
  }
}

/** The storage that all tabs share, as this one sees it: a tab may act as another athlete, or find the storage full. */
export class TabStorage {
  /** What a full storage no longer takes. Only this tab knows it, until it is reloaded. */
  private readonly unstored = new Map<string, string>();
  /** The athlete that the coach acts as in this tab, if it isn't the stored one. */
  private ownRunAs: Partial<Record<string, string | null>> = this.readTab();

  read(key: string): string | null {
    if (key in this.ownRunAs) return this.ownRunAs[key] ?? null;
    return this.unstored.get(key) ?? localStorage.getItem(key);
  }

  readSignIn(): SignInValues {
    return Object.fromEntries(SIGN_IN_KEYS.map((key) => [key, this.read(key)])) as SignInValues;
  }

  /** Null removes a key. */
  write(values: Partial<Record<string, string | null>>): void {
    for (const [key, value] of Object.entries(values)) {
      this.unstored.delete(key);
      if (key in this.ownRunAs) this.ownRunAs[key] = value;
      else this.store(key, value ?? null);
    }
  }

  clear(exceptFor: string): void {
    const kept = localStorage.getItem(exceptFor);
    localStorage.clear();
    this.clearTab();
    this.write({ [exceptFor]: kept });
  }

  /** Removes what this tab alone keeps for its member, such as a coach's athlete and searches. */
  clearTab(): void {
    this.unstored.clear();
    this.ownRunAs = {};
    for (const key of [TAB_KEY, PORTAL_KEY]) sessionStorage.removeItem(key);
  }

  /** Drops the unstored values that another tab has replaced or removed since. */
  heed({ key }: StorageEvent): void {
    if (key) this.unstored.delete(key);
    else this.unstored.clear();
  }

  /** Sets the athlete that the coach acts as, in this tab alone or also in new ones. */
  runAs(runAs: RunAs, where: 'stored' | 'this tab'): void {
    this.ownRunAs = where === 'this tab' ? runAs : {};
    this.write(runAs);
  }

  /**
   * Stores the athlete that the coach acts as in this tab, so that a new tab starts like the one that was used last.
   * Other open tabs keep theirs. Returns whether this tab differed from the storage, and now follows it again.
   */
  shareRunAs(values: SignInValues): boolean {
    if (!Object.keys(this.ownRunAs).length) return false;
    if (localStorage.getItem('coachAccessToken') !== values.coachAccessToken) return false;
    const runAs = lastingRunAsOf(values);
    if (localStorage.getItem('CoachRunAs') !== runAs.CoachRunAs)
      for (const [key, value] of Object.entries(runAs)) this.store(key, value);
    if (isPreview(values)) return false;
    this.ownRunAs = {};
    return true;
  }

  noteTab(values: SignInValues): void {
    const { coachAccessToken } = values;
    try {
      if (coachAccessToken) {
        const tab = { ...lastingRunAsOf(values), coach: markOf(coachAccessToken) };
        sessionStorage.setItem(TAB_KEY, JSON.stringify(tab));
      } else sessionStorage.removeItem(TAB_KEY);
    } catch {
      // If the storage takes no more, a reloaded tab starts like a new one.
    }
  }

  /** Restores this tab's athlete, or the portal, after a reload, whatever another tab has stored since. */
  private readTab(): Partial<RunAs> {
    const tab = parseRecord<RunAs & { coach: string }>(sessionStorage.getItem(TAB_KEY));
    const coachToken = localStorage.getItem('coachAccessToken');
    const storedRunAs = localStorage.getItem('CoachRunAs');
    const isSameSignIn = tab?.coach === markOf(coachToken);
    if (!isSameSignIn) sessionStorage.removeItem(PORTAL_KEY);
    if (!tab || !coachToken || tab.CoachRunAs === storedRunAs) return {};
    if (isSameSignIn) return runAsOf(tab as RunAs);
    // A coach has signed in again. If the storage names another athlete than this tab did, start in the portal.
    return tab.CoachRunAs && storedRunAs ? NOBODY : {};
  }

  private store(key: string, value: string | null): void {
    if (value === null) return localStorage.removeItem(key);
    try {
      localStorage.setItem(key, value);
    } catch {
      this.unstored.set(key, value);
    }
  }
}
