/**
 * The keys for the athlete that a coach acts as. Other tabs get an event for each key, and recognise a change of
 * athlete by `CoachRunAs`, so that key is written first.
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

/** The keys of the sign-in state. `AuthService` changes who is signed in; other code only updates the profiles. */
const SIGN_IN_KEYS = [...RUN_AS_KEYS, 'coachAccessToken', 'coachProfile'] as const;
export type SignInKey = (typeof SIGN_IN_KEYS)[number];
export type SignInValues = Record<SignInKey, string | null>;

/** The key in `sessionStorage` for the athlete that this tab's coach acts as, which a reload restores. */
const TAB_KEY = 'korvid.actsAs';
/** The key in `sessionStorage` for the state in which the coach left the pages of the portal. See `portal-notes.ts`. */
export const PORTAL_KEY = 'korvid.portal';

/**
 * Returns the end of a token, by which one sign-in of a coach can be told from another. The whole token must not be
 * stored in the tab: if the tab shows another site while the coach signs out, its storage isn't cleared. The beginning
 * of a token wouldn't do, as some kinds of tokens all begin alike.
 */
const markOf = (token: string | null) => token?.slice(-8);

/** The values for a coach who doesn't act as an athlete. */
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

/** Returns the values to restore after a reload or in a new tab. Nothing of a preview is restored. */
const lastingRunAsOf = (values: RunAs): RunAs => (isPreview(values) ? NOBODY : runAsOf(values));

/** Parses a stored record. Returns null for invalid JSON, and {} for a missing value, "undefined" or "null". */
export function parseRecord<Stored>(text: string | null): Partial<Stored> | null {
  try {
    return text && text !== 'undefined' ? (JSON.parse(text) ?? {}) : {};
  } catch {
    return null;
  }
}

/**
 * Reads and writes the storage that all tabs share. Some values exist only in this tab: those of the athlete that the
 * coach acts as here, and those for which the storage had no room.
 */
export class TabStorage {
  /** The values for which the storage had no room. They are lost when this tab is reloaded. */
  private readonly unstored = new Map<string, string>();
  /** The values for the athlete that the coach acts as in this tab. Empty if the tab follows the storage. */
  private ownRunAs: Partial<Record<string, string | null>> = this.readTab();

  read(key: string): string | null {
    if (key in this.ownRunAs) return this.ownRunAs[key] ?? null;
    return this.unstored.get(key) ?? localStorage.getItem(key);
  }

  readSignIn(): SignInValues {
    return Object.fromEntries(SIGN_IN_KEYS.map((key) => [key, this.read(key)])) as SignInValues;
  }

  /** Stores the values under their keys. Null removes a key. */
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

  /**
   * Removes the data that only this tab has, such as the athlete that the coach acts as and the searches in the portal.
   */
  clearTab(): void {
    this.unstored.clear();
    this.ownRunAs = {};
    for (const key of [TAB_KEY, PORTAL_KEY]) sessionStorage.removeItem(key);
  }

  /** Forgets the values in `unstored` that another tab has replaced or removed since. */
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
   * Other open tabs keep their own athlete. Returns whether this tab differed from the storage, and now follows it
   * again.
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
      // If the storage is full, a reloaded tab starts like a new one.
    }
  }

  /**
   * Returns the values with which this tab continues after a reload: those of its own athlete, or of the portal. Empty
   * if the tab can follow the storage.
   */
  private readTab(): Partial<RunAs> {
    const tab = parseRecord<RunAs & { coach: string }>(sessionStorage.getItem(TAB_KEY));
    const coachToken = localStorage.getItem('coachAccessToken');
    const storedRunAs = localStorage.getItem('CoachRunAs');
    const isSameSignIn = tab?.coach === markOf(coachToken);
    if (!isSameSignIn) sessionStorage.removeItem(PORTAL_KEY);
    if (!tab || !coachToken || tab.CoachRunAs === storedRunAs) return {};
    if (isSameSignIn) return runAsOf(tab as RunAs);
    // A coach has signed in since this tab noted its athlete. If the storage has a different athlete, start in the
    // portal.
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
