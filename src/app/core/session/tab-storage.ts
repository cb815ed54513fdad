/** Whom a coach acts as. Another tab hears of each key by itself, so the one by which it notices a change goes first. */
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

/** In the tab's own storage: whom its coach acts as, for when it is reloaded. */
const TAB_KEY = 'korvid.actsAs';

/**
 * Tells one sign-in of a coach from another, and is no key to either: a tab that is elsewhere while the coach signs out
 * keeps its storage. Tokens of some kinds all begin alike.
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

/** A preview ends with the page. */
const lastingRunAsOf = (values: RunAs): RunAs => (isPreview(values) ? NOBODY : runAsOf(values));

/** Null for a text that is no JSON; the forms of "nothing" read as an empty record. */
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
  /** Taken in place of what is stored, once this tab has parted from it. */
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
    this.unstored.clear();
    this.ownRunAs = {};
    this.write({ [exceptFor]: kept });
  }

  /** What another tab has stored or removed since is newer. */
  heed({ key }: StorageEvent): void {
    if (key) this.unstored.delete(key);
    else this.unstored.clear();
  }

  /** Whom the coach acts as, in this tab alone or in the next one too. */
  runAs(runAs: RunAs, where: 'stored' | 'this tab'): void {
    this.ownRunAs = where === 'this tab' ? runAs : {};
    this.write(runAs);
  }

  /**
   * The next tab starts as the one that was used last. The others keep whom they act as. Says whether this tab had
   * parted from what is stored.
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
      // Then a reloaded tab starts like a new one.
    }
  }

  /** A reloaded tab goes on with its athlete, or in the portal, whomever the coach has entered in another since. */
  private readTab(): Partial<RunAs> {
    const tab = parseRecord<RunAs & { coach: string }>(sessionStorage.getItem(TAB_KEY));
    const [coachToken, storedRunAs] = ['coachAccessToken', 'CoachRunAs'].map((key) => localStorage.getItem(key));
    if (!tab || !coachToken || tab.CoachRunAs === storedRunAs) return {};
    if (tab.coach === markOf(coachToken)) return runAsOf(tab as RunAs);
    // A coach has signed in anew, and the tab's athlete is not the one who has been entered since.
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
