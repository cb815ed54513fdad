import { computed, DestroyRef, inject, linkedSignal, signal, untracked, type WritableSignal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { catchError, defer, EMPTY, map, type Observable, of, Subject, tap } from 'rxjs';
import type { FailureReport } from '../dialogs/dialog.service';
import { isAlike, withEdits } from '../edits';
import { readAgain } from './answer-of';
import { Freshness } from './freshness';
import { saveEdits } from './save-edits';

interface Source<Stored> {
  /**
   * Reads the record, converted to the form that the screen uses. Data that only `save` needs can be in an extra field.
   */
  read: () => Observable<Stored | null>;
  /**
   * For a screen that can switch to another record: returns the id of the record or of its owner. While the id is
   * undefined, nothing is read.
   */
  of?: () => unknown;
  /**
   * Whether to skip the reload when the application becomes visible again. For a record that hardly ever changes, on a
   * page that loads much other data.
   */
  isSteady?: boolean;
  /**
   * Called when the record can't be read, for a screen that reports this in a dialog. Not called again when an
   * automatic retry fails. If it returns the dialog, the dialog closes once the record has been read.
   */
  failed?: (cause: unknown) => FailureReport | void;
}

interface Editing<Stored, Start> extends Source<Stored> {
  /** Sends the whole record to the back end. `record` is what is stored now, with the edits applied. */
  save: (record: Stored) => Observable<unknown>;
  /** The draft's value until the record has been read. */
  start?: Start;
  /** Applies the edits to the stored record. By default, each edited field is copied as a whole. */
  merge?: (stored: Stored, before: Stored, edited: Stored) => Stored;
}

interface Reading<Stored> {
  stored?: Stored | null;
  failure?: unknown;
}

/**
 * A record that a screen shows. Another device or the coach may change it at any time, so it is read again whenever it
 * may be out of date.
 */
export class FreshRecord<Stored extends object> {
  private readonly freshness = inject(Freshness);
  /** A copy of the last reading, made when the screen closes: a save that is still running needs it. */
  private readonly last = signal<Reading<Stored> | undefined>(undefined);
  private readonly keepLast = inject(DestroyRef).onDestroy(() => this.last.set(untracked(this.reading.value)));
  private readonly reading = rxResource({
    params: () => (this.source.of ? this.source.of() : null),
    stream: () => this.follow(),
  });
  /** Emits the record that was just saved. The screen shows it until the record has been read again. */
  protected sent = new Subject<Stored>();

  readonly isLoading = this.reading.isLoading;
  /** The stored record. Undefined until it has been read, and if there is none. */
  readonly stored = computed(() => (this.last() ?? this.reading.value())?.stored ?? undefined);
  /** Whether the record couldn't be read. The reading is repeated automatically, and by `reload`. */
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
          const report = this.source.failed?.(failure);
          if (report) report.hideWhen(() => !!this.stored());
          return of({ failure });
        }),
      );
    this.sent = new Subject();
    const isDue = (reason: string) => reason === 'changed here' || !this.source.isSteady || !this.stored();
    return this.freshness.follow(read, this.sent.pipe(map(readingOf)), isDue);
  }
}

/**
 * A record that a screen shows, edits and saves. The back end expects most records as a whole, so `save` first reads
 * the record again and then replaces only the edited fields. This keeps changes that were made elsewhere meanwhile.
 */
export class EditedRecord<Stored extends object, Start = undefined> extends FreshRecord<Stored> {
  private lent?: Stored;

  private readonly subject = computed(() => this.parts.of?.());

  /** The record as the member is editing it. Fields that haven't been edited follow the stored record. */
  readonly draft: WritableSignal<Stored | Start> = linkedSignal<{ subject: unknown; stored?: Stored }, Stored | Start>({
    source: () => ({ subject: this.subject(), stored: this.stored() }),
    computation: ({ subject, stored }, previous) => {
      if (!stored) return this.parts.start as Start;
      // Edits of one record must not be applied to another.
      const former = previous?.source.subject === subject ? previous : undefined;
      const before = former?.source.stored ?? this.parts.start;
      if (!before || !former) return former?.value ?? stored;
      return this.merge(stored, before as Stored, former.value as Stored);
    },
  });
  /** Whether the draft differs from the stored record. */
  readonly isEdited = computed(() => !!this.stored() && !isAlike(this.draft(), this.stored()));

  constructor(private readonly parts: Editing<Stored, Start>) {
    super(parts);
  }

  /** Saves the edits. Does nothing if no record has been read, since there is nothing to apply them to. */
  save(): Observable<unknown> {
    return defer(() => {
      const [before, edited, sent] = [this.stored(), this.draft() as Stored, this.sent];
      if (!before) return EMPTY;
      const now = this.parts.read().pipe(map((stored) => stored ?? before));
      return saveEdits(now, before, edited, this.parts.save, this.parts.merge).pipe(
        tap((record) => {
          const newer = this.draft() as Stored;
          sent.next(record);
          // Compare with what was sent: if the member has reset a field to its former value during the save, that is an
          // edit, too.
          if (sent === this.sent) this.draft.set(this.merge(record, edited, newer));
        }),
      );
    });
  }

  cancel(): void {
    this.draft.set(this.stored() ?? (this.parts.start as Start));
  }

  /** Returns the draft for a dialog in which it is edited further. Pass the dialog's result to `takeBack`. */
  lend(): Stored | undefined {
    return (this.lent = this.draft() as Stored | undefined);
  }

  takeBack(edited: Stored): void {
    const [draft, lent] = [this.draft() as Stored | undefined, this.lent];
    this.draft.set(draft && lent ? this.merge(draft, lent, edited) : edited);
    // If this screen couldn't read the record, try again: the dialog has managed to.
    if (!this.stored()) this.reload();
  }

  private merge(stored: Stored, before: Stored, edited: Stored): Stored {
    return (this.parts.merge ?? withEdits)(stored, before, edited);
  }
}
