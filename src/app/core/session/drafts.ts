import { computed, effect, inject, Service, signal, untracked } from '@angular/core';
import { LocalstorageService } from './localstorage.service';

/**
 * The key for the drafts in `sessionStorage`, which survives a reload. `localStorage` has a mark under the same key,
 * which a logout in any tab removes. Without the mark, no drafts are restored.
 */
const KEY = 'korvid.drafts';
/** The maximum length of all stored drafts together, in characters. Leaves room for the tab's other data. */
const MOST_LETTERS = 100_000;

/** A text that is being sent. It keeps its id if it is sent again. */
export interface Sending {
  id: number;
  text: string;
  /** How many identical texts were already stored before the first try, if known. */
  before?: number;
  isRepeated?: true;
}

export interface Draft {
  text: string;
  /** The stored text that the draft replaces, as it was when the draft was begun. */
  former?: string;
  /** The text that is being sent. `text` is then what was written since. */
  sent?: Sending;
  /** An earlier try to send this text. It may have been stored, although no answer came. */
  tried?: Sending;
}
type Kept = Partial<Record<string, Draft>>;

const takenBack = ({ text, sent }: Draft): Draft => ({ text: sent!.text + text, tried: sent });

/**
 * Keeps unfinished texts by subject until they are sent or discarded, or their author signs out. If the sign-in
 * expires, the author finds them again after signing in.
 */
@Service()
export class Drafts {
  private readonly session = inject(LocalstorageService);
  /**
   * Identifies the author of drafts: the coach, if one is signed in, or else the athlete. A coach's drafts thus stay
   * when the coach changes to another athlete.
   */
  private readonly author = computed(() => {
    const { coachId } = this.session.coach();
    return coachId ? `coach ${coachId}` : this.session.memberId();
  });
  /** The drafts, the latest last. The keys consist of author and subject. */
  private readonly kept = signal(this.restore());

  constructor() {
    // Another tab can also sign somebody in. `AuthService` doesn't call `keepOwn` in that case.
    effect(() => {
      if (this.author()) untracked(() => this.keepOwn());
    });
  }

  /** Returns the draft on a subject, or undefined if there is none. */
  read(about: string): Draft | undefined {
    return this.kept()[this.keyOf(about)];
  }

  /** Stores the draft on a subject. Undefined discards it. */
  write(about: string, draft: Pick<Draft, 'text' | 'former'> | undefined): void {
    // A late answer must not write into the drafts of somebody who has signed in since.
    if (this.session.hasAskerLeft()) return;
    const { sent, tried } = this.read(about) ?? {};
    const rest = sent && { text: '', sent };
    this.put(this.keyOf(about), draft ? { ...draft, ...(sent && { sent }), ...(tried && { tried }) } : rest);
  }

  /**
   * Marks the draft's text as being sent, and empties the draft for the next text. The sent text is kept until `end`
   * reports the outcome. A text that was tried before and hasn't changed since keeps its id.
   */
  send(about: string, before?: number): Sending {
    const { text, tried } = this.read(about)!;
    const sent = tried?.text === text ? { ...tried, isRepeated: true as const } : { id: Math.random(), text, before };
    this.put(this.keyOf(about), { text: '', sent });
    return sent;
  }

  /**
   * Reports how sending a text has ended. A text that wasn't stored returns to its draft, whatever page its author has
   * opened since. Does nothing after a logout, when the drafts are gone.
   */
  end({ id }: Sending, outcome: 'stored' | 'refused' | 'unknown'): void {
    const [key, draft] = Object.entries(this.kept()).find(([, each]) => each?.sent?.id === id) ?? [];
    if (!key || !draft) return;
    const { text } = draft;
    if (outcome === 'stored') return this.put(key, text ? { text } : undefined);
    const { tried, ...back } = takenBack(draft);
    this.put(key, outcome === 'unknown' ? { ...back, tried } : back);
  }

  /** Moves a draft to another subject, for example when a new conversation gets its id. */
  move(about: string, to: string): void {
    const draft = this.read(about);
    if (!draft || this.read(to)) return;
    this.put(this.keyOf(about), undefined);
    this.put(this.keyOf(to), draft);
  }

  /** Deletes all drafts. Called by `AuthService` when a member leaves on purpose, but not when a sign-in expires. */
  forget(): void {
    if (this.session.isOvertaken()) return;
    this.kept.set({});
    sessionStorage.removeItem(KEY);
    this.session.setItem(KEY, null);
  }

  /** Calls `clearing`, which empties the storage, but keeps the drafts: the member may sign in again, in any tab. */
  outlast(clearing: () => void): void {
    const [mark, stored] = [this.session.getItem(KEY), sessionStorage.getItem(KEY)];
    clearing();
    if (mark) this.session.setItem(KEY, mark);
    if (stored) sessionStorage.setItem(KEY, stored);
  }

  /** Deletes the drafts of all other authors, which are private. Called whenever somebody else may have signed in. */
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
    // Without an author, leave the stored drafts as they are: if another tab has ended the sign-in, this tab reloads
    // and restores them.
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
      // If the storage is full, the drafts last only until the page is closed or reloaded.
    }
  }

  private restore(): Kept {
    try {
      const { mark, drafts } = JSON.parse(sessionStorage.getItem(KEY) ?? '{}') as { mark?: string; drafts?: Kept };
      const isFresh = drafts && mark && mark === this.session.getItem(KEY);
      // A text that was being sent before the reload returns to its draft as an earlier try: it may have been stored.
      const settled = (draft?: Draft) => (draft?.sent ? takenBack(draft) : draft);
      if (isFresh) return Object.fromEntries(Object.entries(drafts).map(([key, draft]) => [key, settled(draft)]));
      sessionStorage.removeItem(KEY);
    } catch {
      // Start without drafts if the stored ones can't be read.
    }
    return {};
  }
}
