import { DestroyRef, effect, inject, Injector, Service } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { filter, map, type Observable, of } from 'rxjs';
import { sameId } from '#core/ids';
import { afterPaint } from '#core/platform/after-paint';
import { isPresentDayOver, presentDayNote } from '#core/platform/history-entry';
import { NavigationStateService } from '#core/platform/navigation-state.service';
import { dayInQuery, readDay, today, writeDay } from '#core/time/days';
import { type DayChoice, DayStore } from './day-store';

export type DayDirection = 'next' | 'prev';

/** Writes the shown day and session into the address, and emits what a new address asks for. */
@Service({ autoProvided: false })
export class DayAddress {
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly store = inject(DayStore);
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly isLoadedAnew = toSignal(inject(NavigationStateService).isInitialLoad, { requireSync: true });

  /**
   * Whether the latest day came from the address. Completing that address replaces its entry in the history, so that
   * the back button doesn't return to the incomplete one.
   */
  private followsAddress = true;

  /** Keeps the address up to date. Emits what it asks for, at once and after each change made elsewhere. */
  connect(): Observable<{ choice: DayChoice; direction?: DayDirection }> {
    effect(
      (onCleanup) => {
        if (!this.wantedQuery()) return;
        // Let the day be drawn first: a navigation would delay its frame.
        const writing = afterPaint(of(null)).subscribe(() => this.write());
        onCleanup(() => writing.unsubscribe());
      },
      { injector: this.injector },
    );
    return this.route.queryParamMap.pipe(
      filter(() => this.router.currentNavigation()?.extras.info !== this),
      map((query) => {
        this.followsAddress = true;
        const day = readDay(query.get('day'));
        // If the page showed the current day, a reload on a later one moves on to today. A step back doesn't.
        if (this.isLoadedAnew() && isPresentDayOver(day)) return { choice: { day: today() }, direction: undefined };
        const sessionId = query.get('sessionId');
        const animate = query.get('animate');
        return {
          choice:
            !day && sessionId
              ? { sessionId }
              : { day: day ?? dayInQuery(query) ?? today(), sessionId: sessionId ?? undefined },
          direction: animate ? (animate === 'prev' ? 'prev' : 'next') : undefined,
        } as const;
      }),
      takeUntilDestroyed(this.destroyRef),
    );
  }

  /** Gives the next day that loads its own entry in the history, so that the back button returns to the current one. */
  pushNextDay(): void {
    this.followsAddress = false;
  }

  /** Returns the query that the address should have. Undefined if the address is right, or mustn't be changed now. */
  private wantedQuery() {
    const day = this.store.day();
    const date = this.store.date();
    const sessionId = this.store.sessionId();
    // Navigating now would cancel the member's navigation to another page.
    if (!day || !date || this.store.loading() || this.router.currentNavigation()) return undefined;

    const query = this.route.snapshot.queryParamMap;
    const goesWithoutSaying = sessionId === day.sessions[0]?.sessionId && !sameId(query.get('sessionId'), sessionId);
    const queryParams = {
      day: writeDay(date, 'M/D/YYYY'),
      sessionId: goesWithoutSaying ? null : String(sessionId),
      animate: null,
    };
    return Object.entries(queryParams).every(([name, value]) => query.get(name) === value) ? undefined : queryParams;
  }

  private write(): void {
    const queryParams = this.wantedQuery();
    if (!queryParams) return;
    const before = readDay(this.route.snapshot.queryParamMap.get('day'));
    const replaceUrl = this.followsAddress || this.route.snapshot.queryParamMap.get('day') === queryParams.day;
    void this.router.navigate([], {
      relativeTo: this.route,
      queryParams,
      state: presentDayNote(readDay(queryParams.day)!, before),
      queryParamsHandling: 'merge',
      replaceUrl,
      scroll: 'manual',
      info: this,
    });
  }
}
