import { DestroyRef, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  catchError,
  concatMap,
  finalize,
  from,
  map,
  type Observable,
  of,
  Subject,
  type Subscription,
  takeUntil,
  tap,
  toArray,
} from 'rxjs';
import type { CoachAthlete, CoachRacePlan } from '#coaching/coach.records';
import { CoachService } from '#coaching/coach.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { isAlike } from '#core/edits';
import { Freshness } from '#core/http/freshness';
import { type Id, sameId } from '#core/ids';
import { LocalstorageService } from '#core/session/localstorage.service';
import { noteInPortal, placeInPortal } from '#core/session/portal-notes';
import { type CoachAthleteFilters, queryOf, readFilters, statusesOf, subLevelMapOf } from './athlete-filters';

const PAGE_SIZE = 10;

/** The first row in view, and the distance of its top from the window's top in pixels. */
export interface RowInView {
  row: number;
  top: number;
}

/** The state of the athletes page when the coach left it. Restored if the coach returns to the page or reloads it. */
interface Place {
  searchText?: string;
  pageNumber: number | null;
  inView?: RowInView;
}

const withoutRepeats = (athletes: CoachAthlete[]) =>
  athletes.filter(
    (athlete, index) => athletes.findIndex(({ athleteId }) => sameId(athleteId, athlete.athleteId)) === index,
  );

/** The displayed athletes, the filters that select them, and the choices in the filters' menus. */
@Service({ autoProvided: false })
export class AthleteList {
  private readonly service = inject(CoachService);
  private readonly session = inject(LocalstorageService);
  private readonly messages = inject(MessagesService);
  private readonly destroyRef = inject(DestroyRef);

  readonly coachId = this.session.getCoachProfileIfExists().coachId!;
  readonly filters = signal(readFilters(this.session.getItem('coachAthleteFilters')));
  /** The state of this page when the coach left it. Undefined unless the coach has returned to it or reloaded it. */
  readonly noted = placeInPortal<Place>('athletes', this.coachId);
  /** The row to scroll back to. Cleared once that has happened, or by a search or another filter. */
  readonly returnsTo = signal(this.noted?.inView);
  /** How many athletes to list: 1, 2 and 3 stand for ten, twenty and thirty, null for all. */
  readonly pageNumber = signal(this.noted?.pageNumber ?? null);
  readonly athletes = signal<CoachAthlete[]>([]);
  /** The status filter with which the displayed athletes were found. */
  readonly statusOnShow = signal(this.filters().subscriptionStatus);
  readonly loading = signal(true);
  readonly raceList = signal<CoachRacePlan[]>([]);
  readonly subLevelMap = signal(new Map<string, Id[]>());

  private athleteName = this.noted?.searchText;
  /** Whether the displayed rows belong to an earlier search or earlier filters. */
  private isOutdated = true;
  private listRequest?: Subscription;
  private readonly superseded = new Subject<void>();
  private raceRequest?: Subscription;

  constructor() {
    this.destroyRef.onDestroy(() => this.session.setItem('coachAthleteFilters', JSON.stringify(this.filters())));
    this.getRaceList()
      .pipe(
        concatMap(() => this.service.getSupplementalSubscriptionLevels().pipe(catchError(() => of([])))),
        takeUntilDestroyed(),
      )
      .subscribe((levels) => {
        this.subLevelMap.set(subLevelMapOf(levels));
        this.load(this.pagesOnShow(), withoutRepeats);
      });
    inject(Freshness)
      .renew(() => (this.loading() || this.isOutdated ? undefined : this.rowsOnShow()))
      .pipe(takeUntilDestroyed())
      .subscribe((athletes) => isAlike(athletes, this.athletes()) || this.athletes.set(athletes));
  }

  search(text: string): void {
    this.athleteName = text;
    this.replace();
  }

  filterBy(changes: Partial<CoachAthleteFilters>): void {
    this.filters.update((filters) => ({ ...filters, ...changes }));
    this.replace();
    if (!changes.subscriptionStatus) return;
    this.raceRequest?.unsubscribe();
    this.raceRequest = this.getRaceList()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((raceWasDropped) => raceWasDropped && this.replace());
  }

  /** Lists the first ten, twenty or thirty athletes for a `page` of 1, 2 or 3, and all athletes for null. */
  paginate(page: number | null): void {
    const kept = this.isOutdated ? [] : this.athletes();
    this.pageNumber.set(page);
    this.load(page === 3 && kept.length === PAGE_SIZE ? [2, 3] : [page], (added) =>
      withoutRepeats([...kept, ...added]).slice(0, page ? page * PAGE_SIZE : undefined),
    );
  }

  change(athleteId: Id, changes: Partial<CoachAthlete>): void {
    this.athletes.update((all) =>
      all.map((each) => (sameId(each.athleteId, athleteId) ? { ...each, ...changes } : each)),
    );
  }

  notePlace(inView?: RowInView): void {
    // Until the athletes are displayed as the coach left them, the earlier note is the right one.
    if (this.athletes().length ? this.returnsTo() : this.loading()) return;
    const place: Place = { searchText: this.athleteName, pageNumber: this.pageNumber(), inView };
    noteInPortal({ page: 'athletes', coachId: this.coachId, place });
  }

  private replace(): void {
    this.isOutdated = true;
    this.returnsTo.set(undefined);
    this.load([this.pageNumber()], withoutRepeats);
  }

  private rowsOnShow(): Observable<CoachAthlete[]> {
    return from(this.pagesOnShow()).pipe(
      concatMap((page) => this.readAthletes(page)),
      toArray(),
      map((answers) => withoutRepeats(answers.flat())),
      takeUntil(this.superseded),
    );
  }

  private pagesOnShow(): (number | null)[] {
    const last = this.pageNumber();
    return last ? Array.from({ length: last }, (_, index) => index + 1) : [null];
  }

  private load(pages: (number | null)[], rowsFrom: (answered: CoachAthlete[]) => CoachAthlete[]): void {
    this.listRequest?.unsubscribe();
    this.superseded.next();
    this.loading.set(true);
    this.listRequest = from(pages)
      .pipe(
        concatMap((page) => this.getCoachAthletes(page)),
        toArray(),
        finalize(() => this.loading.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((answers) => {
        this.isOutdated = false;
        this.statusOnShow.set(this.filters().subscriptionStatus);
        this.athletes.set(rowsFrom(answers.flat()));
      });
  }

  private readAthletes(page: number | null): Observable<CoachAthlete[]> {
    return this.service.getCoachAthletes(this.coachId, queryOf(this.filters(), page, this.athleteName)).pipe(
      tap((answer) => {
        if (!Array.isArray(answer)) throw new Error('The answer is no list');
      }),
    );
  }

  private getCoachAthletes(page: number | null): Observable<CoachAthlete[]> {
    return this.readAthletes(page).pipe(
      catchError(() => {
        this.messages.defaultErrorModalMessage();
        return of([]);
      }),
    );
  }

  /** Loads the races for the filter. Emits true if the selected race isn't among them and was thus deselected. */
  private getRaceList(): Observable<boolean> {
    return this.service.getRacePlans(this.coachId, statusesOf(this.filters().subscriptionStatus), true).pipe(
      catchError(() => of(this.raceList())),
      map((races) => {
        this.raceList.set(races);
        const { racePlanId } = this.filters();
        if (racePlanId === null || races.some(({ raceInstanceId }) => sameId(raceInstanceId, racePlanId))) return false;
        this.filters.update((filters) => ({ ...filters, racePlanId: null }));
        return true;
      }),
    );
  }
}
