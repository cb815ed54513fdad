import { computed, effect, inject, Service, signal, untracked } from '@angular/core';
import { LocalstorageService } from './localstorage.service';

/**
 * In the tab's own storage, which outlives a reload. The mark under the same key in the shared one goes with a logout in
 * any tab, and without it nothing is taken up again.
 */
const KEY = 'korvid.drafts';
/** Leaves room for what else a tab keeps. */
const MOST_LETTERS = 100_000;

/** One wish to have a text stored, however many tries that takes. */
export interface Sending {
  id: number;
  text: string;
  /** How many like it were stored before, where that was known. */
  before?: number;
  isRepeated?: true;
}

export interface Draft {
  text: string;
  /** The stored text that it was to replace when it was begun. */
  former?: string;
  /** On its way, while `text` is what was written since. */
  sent?: Sending;
  /** An earlier try of these words. They may have been stored, though nobody has said so. */
  tried?: Sending;
}
type Kept = Partial<Record<string, Draft>>;

const takenBack = ({ text, sent }: Draft): Draft => ({ text: sent!.text + text, tried: sent });

/**
 * What is half written, kept with what it is about until it is sent or given up, or its author signs out. Whose sign-in
 * has ended by itself finds it again with the next one.
 */
@Service()
export class Drafts {
  private readonly session = inject(LocalstorageService);
  /** A coach goes on writing to one athlete after a look at another. */
  private readonly author = computed(() => {
    const { coachId } = this.session.coach();
    return coachId ? `coach ${coachId}` : this.session.memberId();
  });
  /** The latest last. */
  private readonly kept = signal(this.restore());

  constructor() {
    // It may have been another tab that has signed somebody in.
    effect(() => {
      if (this.author()) untracked(() => this.keepOwn());
    });
  }

  /** Undefined where nothing is half written. */
  read(about: string): Draft | undefined {
    return this.kept()[this.keyOf(about)];
  }

  /** Without a draft, the text is given up. */
  write(about: string, draft: Pick<Draft, 'text' | 'former'> | undefined): void {
    // What follows from a late answer is not for whoever has signed in since.
    if (this.session.hasAskerLeft()) return;
    const { sent, tried } = this.read(about) ?? {};
    const rest = sent && { text: '', sent };
    this.put(this.keyOf(about), draft ? { ...draft, ...(sent && { sent }), ...(tried && { tried }) } : rest);
  }

  /**
   * Frees the field for the next words, but keeps what was in it until `end` says what has become of it. A text that
   * was tried before, and not changed since, is the same wish.
   */
  send(about: string, before?: number): Sending {
    const { text, tried } = this.read(about)!;
    const sent = tried?.text === text ? { ...tried, isRepeated: true as const } : { id: Math.random(), text, before };
    this.put(this.keyOf(about), { text: '', sent });
    return sent;
  }

  /** What was not stored comes back, wherever its author is by now. After a logout there is nothing to come back. */
  end({ id }: Sending, outcome: 'stored' | 'refused' | 'unknown'): void {
    const [key, draft] = Object.entries(this.kept()).find(([, each]) => each?.sent?.id === id) ?? [];
    if (!key || !draft) return;
    const { text } = draft;
    if (outcome === 'stored') return this.put(key, text ? { text } : undefined);
    const { tried, ...back } = takenBack(draft);
    this.put(key, outcome === 'unknown' ? { ...back, tried } : back);
  }

  /** It is about something that has got a name of its own. */
  move(about: string, to: string): void {
    const draft = this.read(about);
    if (!draft || this.read(to)) return;
    this.put(this.keyOf(about), undefined);
    this.put(this.keyOf(to), draft);
  }

  /** For `AuthService`, whenever a member leaves on purpose. */
  forget(): void {
    if (this.session.isOvertaken()) return;
    this.kept.set({});
    sessionStorage.removeItem(KEY);
    this.session.setItem(KEY, null);
  }

  /** For `AuthService`: the member may come back, in this tab or in another one. */
  outlast(clearing: () => void): void {
    const [mark, stored] = [this.session.getItem(KEY), sessionStorage.getItem(KEY)];
    clearing();
    if (mark) this.session.setItem(KEY, mark);
    if (stored) sessionStorage.setItem(KEY, stored);
  }

  /** For `AuthService`, whenever somebody else may be signed in: these are private words. */
  keepOwn(): void {
    if (this.session.isOvertaken() || !this.author()) return;
    this.kept.set(this.own());
    this.store();
  }

  private put(key: string, draft: Draft | undefined): void {
    const { [key]: _, ...others } = this.kept();
    this.kept.set(draft ? { ...others, [key]: draft } : others);
    this.store();
  }

  private own(): Kept {
    const isOwn = ([key]: [string, unknown]) => key.startsWith(this.keyOf(''));
    return Object.fromEntries(Object.entries(this.kept()).filter(isOwn));
  }

  private keyOf(about: string): string {
    return `${this.author()} ${about}`;
  }

  private store(): void {
    // A tab whose member's sign-in has ended in another one is loaded anew, and goes on from what it has stored.
    if (this.session.hasAskerLeft() || !this.author()) return;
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
      const isFresh = drafts && mark && mark === this.session.getItem(KEY);
      // Nobody has heard what became of the words that were on their way.
      const settled = (draft?: Draft) => (draft?.sent ? takenBack(draft) : draft);
      if (isFresh) return Object.fromEntries(Object.entries(drafts).map(([key, draft]) => [key, settled(draft)]));
      sessionStorage.removeItem(KEY);
    } catch {
      // Nothing can have been kept.
    }
    return {};
  }
}
