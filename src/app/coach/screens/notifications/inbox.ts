import { DestroyRef, effect, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  finalize,
  map,
  type Observable,
  of,
  startWith,
  Subject,
  type Subscription,
  switchMap,
  take,
  takeUntil,
} from 'rxjs';
import type {
  CoachNotification,
  CoachNotificationCategory,
  CoachNotificationFilter,
  NotificationDisplayOrder,
} from '#coaching/coach-notification.records';
import { CoachNotificationsService } from '#coaching/coach-notifications.service';
import { subjectOf } from '#coaching/conversation-rules';
import { MessagesService } from '#core/dialogs/messages.service';
import { Freshness } from '#core/http/freshness';
import { sameId } from '#core/ids';
import { Drafts } from '#core/session/drafts';
import { LocalstorageService } from '#core/session/localstorage.service';
import { noteInPortal, placeInPortal } from '#core/session/portal-notes';
import { conversationOf, notificationOf, withRowsThatStay } from './notification-rules';

export type Tab = CoachNotificationCategory | 'ALL';

/** How the coach left the page. */
interface Place {
  activeTab: Tab;
  filterByValue: CoachNotificationFilter;
  sortByValue: NotificationDisplayOrder;
  sortingChanged: boolean;
  searchText: string;
  conversationFilter: boolean;
  pageNo: number;
  /** The keys of the rows on each page before this one. */
  turned: string[][];
  rows: CoachNotification[];
  firstInView: number;
}

const NEW_VISIT: Place = {
  activeTab: 'ALL',
  filterByValue: 'UNREAD',
  sortByValue: 'OLDEST_FIRST',
  sortingChanged: false,
  searchText: '',
  conversationFilter: false,
  pageNo: 1,
  turned: [],
  rows: [],
  firstInView: 0,
};

interface Rows {
  rows: CoachNotification[];
  /** From the first of them to the end of the list. */
  left: number;
}

const keyOf = ({ notificationId }: CoachNotification) => String(notificationId);

/** The page of notifications on show, and the choices that lead to it. */
@Service({ autoProvided: false })
export class Inbox {
  private readonly service = inject(CoachNotificationsService);
  private readonly messages = inject(MessagesService);
  private readonly drafts = inject(Drafts);
  private readonly destroyRef = inject(DestroyRef);

  private readonly coachId = inject(LocalstorageService).coach().coachId;
  /** On the way back from an athlete, or after a reload. */
  readonly noted = placeInPortal<Place>('inbox', this.coachId) ?? NEW_VISIT;

  readonly pageSize = 50;
  readonly activeTab = signal<Tab>(this.noted.activeTab);
  readonly filterByValue = signal(this.noted.filterByValue);
  readonly sortByValue = signal(this.noted.sortByValue);
  readonly searchText = signal(this.noted.searchText);
  readonly conversationFilter = signal(this.noted.conversationFilter);
  readonly pageNo = signal(this.noted.pageNo);

  /** Nothing until the first answer. */
  readonly coachNotifications = signal<CoachNotification[] | undefined>(undefined);
  readonly totalItems = signal(0);
  readonly activeNotification = signal<CoachNotification | undefined>(undefined);
  readonly loading = signal(false);
  readonly loadStarted = new Subject<void>();
  /** What was read in the background is about to be shown. */
  readonly renewed = new Subject<void>();

  private sortingChanged = this.noted.sortingChanged;
  /** What stood on each page that was turned to get here. */
  private turned = this.noted.turned;
  /** The rows on show belong to earlier choices. */
  private isOutdated = false;
  private request?: Subscription;
  /** What is being read may not know of it. */
  private readonly changedHere = new Subject<void>();

  constructor() {
    inject(Freshness)
      .renew((reason) => (reason === 'seen again' ? this.readAgain() : undefined))
      .pipe(takeUntilDestroyed())
      .subscribe((answer) => {
        if (!answer.rows.length && this.pageNo() > 1) return;
        const shown = this.coachNotifications()!;
        this.renewed.next();
        this.show(answer, shown, (row) => this.isInUse(row));
      });
    effect(() => {
      const rows = [...this.service.halfAnswered, ...(this.coachNotifications() ?? [])];
      const bySubject = rows
        .filter((row) => this.hasDraft(row))
        .map((row) => [subjectOf(conversationOf(row)), row] as const);
      this.service.halfAnswered = [...new Map(bySubject).values()];
    });
  }

  setFilter(filter: CoachNotificationFilter): void {
    this.filterByValue.set(filter);
    if (filter === 'FLAGGED' && this.sortingChanged) return;
    this.sortByValue.set(filter === 'UNREAD' ? 'OLDEST_FIRST' : 'NEWEST_FIRST');
  }

  setOrder(order: NotificationDisplayOrder): void {
    this.sortingChanged = true;
    this.sortByValue.set(order);
  }

  /** Another choice has another list, of which nothing was seen yet. */
  startAgain(pageNo = 1): void {
    this.pageNo.set(pageNo);
    this.turned = [];
    this.isOutdated = true;
    this.getNotifications();
  }

  /** Quietly where nobody has asked for them. */
  getNotifications(pageNo = this.pageNo(), isQuiet = false): void {
    if (this.destroyRef.destroyed) return;
    this.request?.unsubscribe();
    this.loadStarted.next();
    this.loading.set(true);
    const turned = this.turnedBefore(pageNo);
    this.request = this.read(pageNo, turned)
      .pipe(
        finalize(() => this.loading.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: (answer) => {
          // The list has become shorter than the pages before this one.
          if (!answer.rows.length && pageNo > 1) return this.getNotifications(1);
          const isSameList = pageNo === this.pageNo() && !this.isOutdated;
          const former = isSameList ? (this.coachNotifications() ?? this.noted.rows) : [];
          this.pageNo.set(pageNo);
          const shown = former.length ? former : [...this.halfAnswered(), ...answer.rows.slice(0, this.pageSize)];
          this.turned = turned;
          this.show(answer, shown, (row) => this.hasDraft(row));
        },
        error: () => isQuiet || this.messages.defaultErrorModalMessage('Fetch Coach Notifications Failed'),
      });
  }

  /** Once all of a page were read, the rows that follow have moved up into their place. */
  onPaginationChange(page: number): void {
    const hasGone = page > this.pageNo() && !this.keysOnShow().length;
    this.getNotifications(hasGone ? this.pageNo() : page);
  }

  toggleConversationFilter(): void {
    this.conversationFilter.update((on) => !on);
    this.startAgain(this.pageNo());
  }

  markAsRead(row: CoachNotification): void {
    this.change(row, { notificationStatus: 'READ' });
  }

  /** Under "Unread", a row that was read stays until the next one is chosen. */
  removeRead(): void {
    if (this.filterByValue() !== 'UNREAD') return;
    const stays = (row: CoachNotification) => row.notificationStatus !== 'READ' || this.isInUse(row);
    this.coachNotifications.update((rows) => rows?.filter(stays));
  }

  change({ notificationId }: Pick<CoachNotification, 'notificationId'>, changes: Partial<CoachNotification>): void {
    this.coachNotifications.update((rows) =>
      rows?.map((row) => (sameId(row.notificationId, notificationId) ? { ...row, ...changes } : row)),
    );
    this.changedHere.next();
  }

  /** Open, or the way back to a half-written answer. */
  private isInUse(row: CoachNotification): boolean {
    const open = this.activeNotification();
    if (sameId(row.notificationId, open?.notificationId)) return true;
    const isOfOpenOne = open && subjectOf(conversationOf(row)) === subjectOf(conversationOf(open));
    return this.hasDraft(row) && !isOfOpenOne;
  }

  hasDraft(row: CoachNotification): boolean {
    return !!this.drafts.read(subjectOf(conversationOf(row)));
  }

  /** Which of them stand above the unread ones, where nothing else is asked for. */
  private halfAnswered(): CoachNotification[] {
    const isAskedFor = this.filterByValue() === 'UNREAD' && !this.searchText() && !this.conversationFilter();
    if (!isAskedFor || this.pageNo() > 1) return [];
    const tab = this.activeTab();
    return this.service.halfAnswered.filter(
      (row) => !this.isListed(row) && (tab === 'ALL' || row.notificationCategory === tab),
    );
  }

  notePlace(firstInView: number): void {
    const shown = this.coachNotifications();
    if (!shown || this.loading()) return;
    // Those still in the list come with it again.
    const rows = shown.map((row) =>
      this.isListed(row) ? ({ notificationId: row.notificationId } as CoachNotification) : row,
    );
    const place: Place = {
      activeTab: this.activeTab(),
      filterByValue: this.filterByValue(),
      sortByValue: this.sortByValue(),
      sortingChanged: this.sortingChanged,
      searchText: this.searchText(),
      conversationFilter: this.conversationFilter(),
      pageNo: this.pageNo(),
      turned: this.turned,
      rows,
      firstInView,
    };
    noteInPortal({ page: 'inbox', coachId: this.coachId, place });
  }

  /** Where the first row in view has gone, as it was read, the next one has its place. */
  placeNoted(): number {
    const { rows, firstInView } = this.noted;
    if (firstInView <= 0) return 0;
    const keys = this.coachNotifications()!.map(keyOf);
    const next = rows.slice(firstInView).find((row) => keys.includes(keyOf(row)));
    return next ? keys.indexOf(keyOf(next)) : 0;
  }

  private show({ rows, left }: Rows, shown: CoachNotification[], stays: (row: CoachNotification) => boolean): void {
    this.isOutdated = false;
    const listed = rows.slice(0, this.pageSize).map(notificationOf);
    this.coachNotifications.set(withRowsThatStay(listed, shown, stays));
    this.totalItems.set(rows.length ? (this.pageNo() - 1) * this.pageSize + left : 0);
  }

  private keysOnShow(): string[] {
    if (this.isOutdated) return [];
    return (this.coachNotifications() ?? []).filter((row) => this.isListed(row)).map(keyOf);
  }

  /** It has left the list once it was read or unflagged here. */
  private isListed({ notificationStatus, notificationFlagged }: CoachNotification): boolean {
    return { ALL: true, READ: true, UNREAD: notificationStatus === 'UNREAD', FLAGGED: notificationFlagged }[
      this.filterByValue()
    ];
  }

  private turnedBefore(pageNo: number): string[][] {
    if (pageNo === 1) return [];
    if (pageNo < this.pageNo()) return this.turned.slice(0, -1);
    return pageNo > this.pageNo() ? [...this.turned, this.keysOnShow()] : this.turned;
  }

  private readAgain(): Observable<Rows> | undefined {
    if (this.loading() || !this.coachNotifications()) return undefined;
    return this.changedHere.pipe(
      startWith(undefined),
      switchMap(() => this.read(this.pageNo(), this.turned)),
      take(1),
      takeUntil(this.loadStarted),
    );
  }

  private read(pageNo: number, turned: string[][]): Observable<Rows> {
    const seen = new Set(turned.flat());
    return seen.size ? this.readOn(pageNo - 1, seen) : this.readPage(pageNo);
  }

  /**
   * The service knows a page by its number alone, but its list changes while it is read: rows that were read leave it,
   * and new ones come. So it is read from a page with rows that were seen, until there is a page's worth of others.
   */
  private readOn(pageNo: number, seen: Set<string>, found?: CoachNotification[]): Observable<Rows> {
    return this.readPage(pageNo).pipe(
      switchMap(({ rows, left }) => {
        const unseen = rows.filter((row) => !seen.has(keyOf(row)));
        if (!found && pageNo > 1 && unseen.length === rows.length) return this.readOn(pageNo - 1, seen);
        const all = [...(found ?? []), ...unseen];
        const following = left - rows.length;
        if (all.length >= this.pageSize || !following) return of({ rows: all, left: all.length + following });
        return this.readOn(pageNo + 1, new Set([...seen, ...unseen.map(keyOf)]), all);
      }),
    );
  }

  private readPage(pageNo: number): Observable<Rows> {
    return this.service
      .getCoachNotifications(
        this.filterByValue(),
        this.searchText(),
        pageNo - 1,
        this.pageSize,
        this.activeTab(),
        this.sortByValue(),
        this.conversationFilter(),
      )
      .pipe(
        map((page) => {
          const rows = page?.result ?? [];
          const before = (pageNo - 1) * this.pageSize;
          return { rows, left: rows.length && Math.max(rows.length, Number(page.totalElements) - before) };
        }),
      );
  }
}
