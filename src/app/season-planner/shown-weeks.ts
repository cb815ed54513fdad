import { DestroyRef, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { defer, firstValueFrom, map, type Observable, Subject, takeUntil } from 'rxjs';
import { type ModalMessageHandle, MessagesService } from '#core/dialogs/messages.service';
import { isAlike } from '#core/edits';
import { Freshness } from '#core/http/freshness';
import { TranslationService } from '#core/language/translation.service';
import { addDays } from '#core/time/days';
import type { TrainingWeek } from '#schedule/schedule.records';
import { WeeklyService } from '#schedule/weekly.service';
import { lastDayOf, type WeekRange } from './week-rules';

/** "overtaken" means that a later request has replaced this one. */
export type LoadOutcome = 'shown' | 'failed' | 'overtaken';

/** Loads the weeks of one page. They stay visible until others have loaded. A later request replaces an earlier one. */
@Service({ autoProvided: false })
export class ShownWeeks {
  private readonly weekly = inject(WeeklyService);
  private readonly messages = inject(MessagesService);
  private readonly translate = inject(TranslationService);
  private readonly freshness = inject(Freshness);
  private readonly page = inject(DestroyRef);
  private readonly abandoned = new Subject<void>();
  /** The range of `weeks`. */
  private range?: WeekRange;
  /** The range that was requested last, which may have failed to load. */
  private wanted?: WeekRange;

  /** Undefined until the first answer. */
  readonly weeks = signal<TrainingWeek[] | undefined>(undefined);
  readonly pending = signal<'all' | 'next' | undefined>(undefined);
  readonly hasFailed = signal(false);

  constructor() {
    this.page.onDestroy(() => this.abandoned.next());
    this.freshness
      .renew(() => {
        const range = this.range ?? this.wanted;
        if (!range || this.pending()) return undefined;
        return this.request(range, []).pipe(map((weeks) => ({ range, weeks })));
      })
      .pipe(takeUntilDestroyed())
      .subscribe(({ range, weeks }) => isAlike(weeks, this.weeks()) || this.take(range, weeks));
  }

  /**
   * Shows a range of weeks, and reads as little as possible: only the last week if the range has grown by one at its
   * end, and nothing if it has lost its last week or is unchanged. `isQuiet` is passed to `load`.
   */
  async show(range: WeekRange, isQuiet = false): Promise<LoadOutcome> {
    const shown = this.weeks() ?? [];
    const step = shown.length && range.monday === this.range?.monday ? range.count - shown.length : NaN;
    if (step !== 0 && step !== -1) return this.load(range, step === 1 ? shown : [], isQuiet);
    // If the range is unchanged, let a renewal in the background go on.
    if (step || this.pending()) this.abandoned.next();
    this.take(range, step ? shown.slice(0, -1) : shown);
    return 'shown';
  }

  /**
   * Reads a range of weeks. Those at its start that are `kept` aren't read again. Reports a failure in a dialog, unless
   * `isQuiet` is set.
   */
  async load(range: WeekRange, kept: TrainingWeek[] = [], isQuiet = false): Promise<LoadOutcome> {
    this.wanted = range;
    this.pending.set(kept.length ? 'next' : 'all');
    this.hasFailed.set(false);
    try {
      return await this.read(range, kept);
    } catch {
      this.hasFailed.set(true);
      if (!isQuiet) this.reportFailure().modalRef.hideWhen(() => !!this.weeks());
      return 'failed';
    }
  }

  /** Reads the weeks again after a change to the schedule. Rejects if that fails, so that the action can report it. */
  readonly reload = async (): Promise<void> => {
    if (this.page.destroyed) this.freshness.tellChange();
    else if (this.range) await this.read(this.range, []);
  };

  reportFailure(): ModalMessageHandle {
    const [title, text, button] = ['error.title', 'error.somethingWrongTryAgain', 'action.dismiss'].map((key) =>
      this.translate.instant(key),
    );
    return this.messages.modalMessage({
      modalTitle: title!,
      message: text!,
      modalType: 'error',
      successBtnTxt: button!.toUpperCase(),
    });
  }

  private request(range: WeekRange, kept: TrainingWeek[]): Observable<TrainingWeek[]> {
    return defer(() => this.weekly.getMultiWeekSchedule(addDays(range.monday, 7 * kept.length), lastDayOf(range))).pipe(
      map(({ weeks }) => [...kept, ...weeks].slice(0, range.count)),
      takeUntil(this.abandoned),
    );
  }

  private async read(range: WeekRange, kept: TrainingWeek[]): Promise<LoadOutcome> {
    this.abandoned.next();
    try {
      const weeks = await firstValueFrom(this.request(range, kept), { defaultValue: undefined });
      if (weeks) this.take(range, weeks);
      return weeks ? 'shown' : 'overtaken';
    } catch (failure) {
      this.pending.set(undefined);
      throw failure;
    }
  }

  private take(range: WeekRange, weeks: TrainingWeek[]): void {
    this.range = range;
    this.weeks.set(weeks);
    this.pending.set(undefined);
    this.hasFailed.set(false);
  }
}
