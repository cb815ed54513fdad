import { computed, DestroyRef, inject, linkedSignal, signal, untracked, type WritableSignal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { catchError, defer, EMPTY, map, type Observable, of, Subject, tap } from 'rxjs';
import { isAlike, withEdits } from '../edits';
import { readAgain } from './answer-of';
import { Freshness } from './freshness';
import { saveEdits } from './save-edits';

interface Source<Stored> {
  /** The record as the screen takes it. What only a save needs of it can go along in a field of its own. */
  read: () => Observable<Stored | null>;
  /** Whose record it is, or which, where that changes on the screen. Nothing is read while this is undefined. */
  of?: () => unknown;
  /** It is not read again whenever the application is seen again: the page has much else to ask, and this hardly changes. */
  isSteady?: boolean;
  /** For a screen that says in a dialog that the record could not be read. What is tried again by itself fails quietly. */
  failed?: (cause: unknown) => void;
}

interface Editing<Stored, Start> extends Source<Stored> {
  /** Gets the record as it is by now, with the edits in it. */
  save: (record: Stored) => Observable<unknown>;
  /** What the draft holds until the record has been read. */
  start?: Start;
  /** For a record whose fields don't stand for themselves. */
  merge?: (stored: Stored, before: Stored, edited: Stored) => Stored;
}

interface Reading<Stored> {
  stored?: Stored | null;
  failure?: unknown;
}

/**
 * A record that a screen shows. Another device or the coach may change it at any time, so it is read again whenever it
 * may be old.
 */
export class FreshRecord<Stored extends object> {
  private readonly freshness = inject(Freshness);
  /** Closing the screen ends the reading, but a save may still be on its way. */
  private readonly last = signal<Reading<Stored> | undefined>(undefined);
  private readonly keepLast = inject(DestroyRef).onDestroy(() => this.last.set(untracked(this.reading.value)));
  private readonly reading = rxResource({
    params: () => (this.source.of ? this.source.of() : null),
    stream: () => this.follow(),
  });
  /** What was saved here is on show until it has been read. */
  protected sent = new Subject<Stored>();

  readonly isLoading = this.reading.isLoading;
  /** Nothing until it has been read, and where there is none. */
  readonly stored = computed(() => (this.last() ?? this.reading.value())?.stored ?? undefined);
  /** It could not be read. That is tried again by itself, and by `reload`. */
  readonly hasFailed = computed(() => !this.isLoading() && !!this.reading.value()?.failure);

  constructor(private readonly source: Source<Stored>) {}

  reload(): void {
    readAgain(this.reading);
  }

  private follow(): Observable<Reading<Stored>> {
    let isTold = false;
    const readingOf = (stored: Stored | null): Reading<Stored> => ({ stored });
    const read = () =>
      this.source.read().pipe(
        map(readingOf),
        catchError((failure: unknown) => {
          if (isTold || this.stored()) return EMPTY;
          isTold = true;
          this.source.failed?.(failure);
          return of({ failure });
        }),
      );
    this.sent = new Subject();
    const isDue = (reason: string) => reason === 'changed here' || !this.source.isSteady || !this.stored();
    return this.freshness.follow(read, this.sent.pipe(map(readingOf)), isDue);
  }
}

/**
 * A record that a screen also edits and saves. The back end wants most records whole, so it is read once more before it
 * is saved, and what was edited is laid over what is stored by then, field by field.
 */
export class EditedRecord<Stored extends object, Start = undefined> extends FreshRecord<Stored> {
  private lent?: Stored;

  private readonly subject = computed(() => this.parts.of?.());

  /** Follows the stored record, except for what has been edited. */
  readonly draft: WritableSignal<Stored | Start> = linkedSignal<{ subject: unknown; stored?: Stored }, Stored | Start>({
    source: () => ({ subject: this.subject(), stored: this.stored() }),
    computation: ({ subject, stored }, previous) => {
      if (!stored) return this.parts.start as Start;
      // The edits of another record stay with that.
      const former = previous?.source.subject === subject ? previous : undefined;
      const before = former?.source.stored ?? this.parts.start;
      if (!before || !former) return former?.value ?? stored;
      return this.merge(stored, before as Stored, former.value as Stored);
    },
  });
  /** The draft holds something that is not stored. */
  readonly isEdited = computed(() => !!this.stored() && !isAlike(this.draft(), this.stored()));

  constructor(private readonly parts: Editing<Stored, Start>) {
    super(parts);
  }

  /** Does nothing when there is no record to lay the edits over: what was never read is never saved. */
  save(): Observable<unknown> {
    return defer(() => {
      const [before, edited, sent] = [this.stored(), this.draft() as Stored, this.sent];
      if (!before) return EMPTY;
      const now = this.parts.read().pipe(map((stored) => stored ?? before));
      return saveEdits(now, before, edited, this.parts.save, this.parts.merge).pipe(
        tap((record) => {
          const newer = this.draft() as Stored;
          sent.next(record);
          // Also what was set back to its former value during the save is an edit of what has been stored.
          if (sent === this.sent) this.draft.set(this.merge(record, edited, newer));
        }),
      );
    });
  }

  cancel(): void {
    this.draft.set(this.stored() ?? (this.parts.start as Start));
  }

  /** The draft for a dialog that edits it further and hands the whole of it to `takeBack`. */
  lend(): Stored | undefined {
    return (this.lent = this.draft() as Stored | undefined);
  }

  takeBack(edited: Stored): void {
    const [draft, lent] = [this.draft() as Stored | undefined, this.lent];
    this.draft.set(draft && lent ? this.merge(draft, lent, edited) : edited);
    // The dialog has read it for itself.
    if (!this.stored()) this.reload();
  }

  private merge(stored: Stored, before: Stored, edited: Stored): Stored {
    return (this.parts.merge ?? withEdits)(stored, before, edited);
  }
}
