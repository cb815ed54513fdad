import { DestroyRef, inject, Service, signal } from '@angular/core';
import { catchError, firstValueFrom, map, of, Subject, takeUntil } from 'rxjs';
import { Freshness } from '#core/http/freshness';
import { type Day, mondayOf, sundayOf, today, weekOf, writeDay } from '#core/time/days';
import type { XpDayScore, XpScore } from '#gamification/xp.records';
import { XpService } from '#gamification/xp.service';
import type { TrainingDay } from '#schedule/schedule.records';
import { WeeklyService } from '#schedule/weekly.service';

/**
 * The schedule and the experience points that the phone's home page has loaded. They are stored by date, so that a day
 * can't show the sessions of another day.
 */
@Service({ autoProvided: false })
export class LoadedWeeks {
  private readonly weekly = inject(WeeklyService);
  private readonly xp = inject(XpService);
  private readonly freshness = inject(Freshness);
  private readonly page = inject(DestroyRef);
  private readonly abandoned = new Subject<void>();
  /** Whether the member is waiting for the week. If so, even the failure of a reload in the background is shown. */
  private isAwaited = false;

  readonly days = signal<Partial<Record<Day, TrainingDay>>>({});
  readonly points = signal<Partial<Record<Day, XpDayScore>>>({});
  readonly xpScore = signal<XpScore | null>(null);
  readonly hasFailed = signal(false);
  /** The date on which the member last changed something on this page, whichever day was changed. */
  changedOn?: Day;

  constructor() {
    this.page.onDestroy(() => this.abandoned.next());
  }

  /**
   * Reads the week that contains `day`, and cancels any request that is running. Returns false after a failure. A
   * renewal reads the week again in the background: its failure is shown only if the member is waiting for the week.
   */
  load(day: Day, isRenewal = false): Promise<boolean> {
    const [monday, sunday, week] = [mondayOf(day), sundayOf(day), weekOf(day)];
    const byDate = <Value>(valueAt: (index: number, date: Day) => Value) =>
      Object.fromEntries(week.map((date, index) => [date, valueAt(index, date)]));
    this.abandoned.next();
    if (!isRenewal) {
      this.isAwaited = true;
      this.hasFailed.set(false);
    }

    const schedule = this.weekly.getMultiWeekSchedule(monday, sunday).pipe(
      map(({ weeks }) => {
        const days = byDate((index, date) => weeks[0]?.days[index] ?? emptyDay(date));
        this.days.update((known) => ({ ...known, ...days }));
        this.hasFailed.set(false);
        this.isAwaited = false;
        return true;
      }),
      catchError(() => {
        if (this.isAwaited) this.hasFailed.set(true);
        this.isAwaited = false;
        return of(false);
      }),
      takeUntil(this.abandoned),
    );
    const loading = firstValueFrom(schedule, { defaultValue: true });

    this.xp
      .getXpScoreByInterval(monday, sunday)
      .pipe(
        catchError(() => of(undefined)),
        takeUntil(this.abandoned),
      )
      .subscribe((score) => {
        const points = byDate((index) => score?.week?.[0]?.days[index] ?? {});
        if (score) this.xpScore.set(score);
        this.points.update((known) => (score ? { ...known, ...points } : { ...points, ...known }));
      });
    return loading;
  }

  /**
   * Reads the week again after a change to the schedule. Discards all other weeks, which may have changed too. Rejects
   * if the week can't be read.
   */
  async reload(day: Day): Promise<void> {
    this.changedOn = today();
    if (this.page.destroyed) return this.freshness.tellChange();
    this.days.update((known) => Object.fromEntries(weekOf(day).map((date) => [date, known[date]])));
    if (!(await this.load(day))) throw new Error('The week could not be read');
  }
}

const emptyDay = (day: Day): TrainingDay => ({ date: writeDay(day, 'MM/DD/YYYY'), sessions: [], unlinkedFiles: [] });
