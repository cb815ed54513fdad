import { DestroyRef, effect, inject, Injector, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { filter, map, type Observable, of } from 'rxjs';
import { sameId } from '#core/ids';
import { afterPaint } from '#core/platform/after-paint';
import { isPresentDayOver, presentDayNote } from '#core/platform/history-entry';
import { NavigationStateService } from '#core/platform/navigation-state.service';
import { dayInQuery, readDay, today, writeDay } from '#core/time/days';
import { type DayChoice, DayStore } from './day-store';

export type DayDirection = 'next' | 'prev';

/** Writes the shown day and session into the address. If something else changes the address, emits what to load. */
@Service({ autoProvided: false })
export class DayAddress {
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly store = inject(DayStore);
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly isLoadedAnew = inject(NavigationStateService).isLoadedAnew;

  /**
   * Whether the shown day was requested by the address. If parts of that address are missing, they are added without a
   * new history entry, so that the back button doesn't return to the incomplete address.
   */
  private followsAddress = true;

  /**
   * Keeps the address up to date from now on. Emits the day or session that the address requests, at once and whenever
   * something other than this class changes it.
   */
  connect(): Observable<{ choice: DayChoice; direction?: DayDirection }> {
    effect(
      (onCleanup) => {
        if (!this.wantedQuery()) return;
        // Wait until the day has been painted: a navigation would delay that.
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
        // If the page showed the current day and is reloaded on a later date, it shows the new current day. If the
        // member returns with the back button instead, the page shows the former day again.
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

  /** Gives the day that is shown next its own history entry, so that the back button returns to the present one. */
  pushNextDay(): void {
    this.followsAddress = false;
  }

  /** Returns the address's new query, or undefined if the address needs no change or mustn't be changed now. */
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
