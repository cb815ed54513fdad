import { inject, Service, signal } from '@angular/core';
import { LocalstorageService } from './localstorage.service';

/**
 * In the tab's own storage, which outlives a reload. The mark under the same key in the shared one goes with a sign-out
 * in any tab, and without it nothing is taken up again.
 */
const KEY = 'korvid.drafts';
/** Leaves room for what else a tab keeps. */
const MOST_LETTERS = 100_000;

export interface Draft {
  text: string;
  /** The stored text that it was to replace when it was begun. */
  former?: string;
}
type Kept = Partial<Record<string, Draft>>;

/**
 * What is half written, kept with what it is about until it is sent or given up, or its author signs out. Whose sign-in
 * has ended by itself finds it again with the next one.
 */
@Service()
export class Drafts {
  private readonly session = inject(LocalstorageService);
  /** The latest last. */
  private readonly kept = signal(this.restore());

  /** Undefined where nothing is half written. */
  read(about: string): Draft | undefined {
    return this.kept()[this.keyOf(about)];
  }

  write(about: string, draft: Draft | undefined): void {
    // A message that fails late comes back as a draft, but not to whoever has signed in since.
    if (this.session.hasAskerLeft()) return;
    const { [this.keyOf(about)]: _, ...others } = this.kept();
    this.kept.set(draft ? { ...others, [this.keyOf(about)]: draft } : others);
    this.store();
  }

  /** For `AuthService`, at a sign-out. */
  forget(): void {
    if (this.session.isOvertaken()) return;
    this.kept.set({});
    this.store();
  }

  /** For `AuthService`, whenever somebody else may be signed in: these are private words. */
  keepOwn(): void {
    if (this.session.isOvertaken()) return;
    if (this.session.hasUserSignedIn()) this.kept.set(this.own());
    this.store();
  }

  private own(): Kept {
    const isOwn = ([key]: [string, unknown]) => key.startsWith(this.keyOf(''));
    return Object.fromEntries(Object.entries(this.kept()).filter(isOwn));
  }

  /** A coach goes on writing to one athlete after a look at another. */
  private keyOf(about: string): string {
    const { coach, memberId } = this.session;
    return `${coach().coachId ? `coach ${coach().coachId}` : memberId()} ${about}`;
  }

  private store(): void {
    let room = MOST_LETTERS;
    const fits = (entry: [string, unknown]) => {
      const { length } = JSON.stringify(entry);
      if (length > room) return false;
      room -= length;
      return true;
    };
    const latest = Object.entries(this.own()).reverse().filter(fits).reverse();
    try {
      sessionStorage.removeItem(KEY);
      if (!latest.length) return;
      if (!this.session.getItem(KEY)) this.session.setItem(KEY, String(Date.now()));
      const stored = { mark: this.session.getItem(KEY), drafts: Object.fromEntries(latest) };
      sessionStorage.setItem(KEY, JSON.stringify(stored));
    } catch {
      // Then they last as long as the page.
    }
  }

  private restore(): Kept {
    try {
      const { mark, drafts } = JSON.parse(sessionStorage.getItem(KEY) ?? '{}') as { mark?: string; drafts?: Kept };
      if (drafts && mark && mark === this.session.getItem(KEY)) return drafts;
      sessionStorage.removeItem(KEY);
    } catch {
      // Nothing can have been kept.
    }
    return {};
  }
}
