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

/** The state of the notifications page when the coach left it. Restored if the coach returns to it or reloads it. */
interface Place {
  activeTab: Tab;
  filterByValue: CoachNotificationFilter;
  sortByValue: NotificationDisplayOrder;
  sortingChanged: boolean;
  searchText: string;
  conversationFilter: boolean;
  pageNo: number;
  /** For each earlier page of the list, the ids of the rows that the coach saw there. */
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
  /** The number of rows from the first one in `rows` to the end of the whole list. */
  left: number;
}

const keyOf = ({ notificationId }: CoachNotification) => String(notificationId);

/** The displayed page of notifications, and the tab, filters, order and search that select it. */
@Service({ autoProvided: false })
export class Inbox {
  private readonly service = inject(CoachNotificationsService);
  private readonly messages = inject(MessagesService);
  private readonly drafts = inject(Drafts);
  private readonly destroyRef = inject(DestroyRef);

  private readonly coachId = inject(LocalstorageService).coach().coachId;
  /** The page's state at the start: restored after a return or a reload, otherwise that of a new visit. */
  readonly noted = placeInPortal<Place>('inbox', this.coachId) ?? NEW_VISIT;

  readonly pageSize = 50;
  readonly activeTab = signal<Tab>(this.noted.activeTab);
  readonly filterByValue = signal(this.noted.filterByValue);
  readonly sortByValue = signal(this.noted.sortByValue);
  readonly searchText = signal(this.noted.searchText);
  readonly conversationFilter = signal(this.noted.conversationFilter);
  readonly pageNo = signal(this.noted.pageNo);

  /** The displayed rows. Undefined until they have been loaded for the first time. */
  readonly coachNotifications = signal<CoachNotification[] | undefined>(undefined);
  readonly totalItems = signal(0);
  readonly activeNotification = signal<CoachNotification | undefined>(undefined);
  readonly loading = signal(false);
  readonly loadStarted = new Subject<void>();
  /** Emits just before the rows from a background reload are displayed. */
  readonly renewed = new Subject<void>();

  private sortingChanged = this.noted.sortingChanged;
  /** For each earlier page of the list, the ids of the rows that the coach saw there. */
  private turned = this.noted.turned;
  /** Whether the displayed rows belong to an earlier tab, filter, order or search. */
  private isOutdated = false;
  private request?: Subscription;
  /** Emits when a row was changed here. A background reload then starts again, as its answer may lack the change. */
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

  /** Loads the list again after a change of tab, filter, order or search, and forgets which rows the coach has seen. */
  startAgain(pageNo = 1): void {
    this.pageNo.set(pageNo);
    this.turned = [];
    this.isOutdated = true;
    this.getNotifications();
  }

  /** Loads a page of the list. Set `isQuiet` to show no message if that fails, for example in an automatic retry. */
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
          // The list has become shorter and no longer has this page, so open the first one.
          if (!answer.rows.length && pageNo > 1) return this.getNotifications(1);
          const isSameList = pageNo === this.pageNo() && !this.isOutdated;
          const former = isSameList ? (this.coachNotifications() ?? this.noted.rows) : [];
          this.pageNo.set(pageNo);
          const shown = former.length ? former : [...this.halfAnswered(), ...answer.rows.slice(0, this.pageSize)];
          this.turned = turned;
          this.show(answer, shown, (row) => this.hasDraft(row));
        },
        error: () => {
          if (isQuiet) return;
          const report = this.messages.defaultErrorModalMessage('Fetch Coach Notifications Failed');
          report?.hideWhen(() => !!this.coachNotifications());
        },
      });
  }

  /**
   * Opens a page of the list. If no row of the current page matches the filter any more, going forward reloads the
   * current page instead: the next rows have moved up to it.
   */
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

  /**
   * Removes the read rows from the "Unread" list. Call this only when the coach selects another row: until then, they
   * stay.
   */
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

  /** Whether the row must stay, because it is open or leads to an unfinished reply. */
  private isInUse(row: CoachNotification): boolean {
    const open = this.activeNotification();
    if (sameId(row.notificationId, open?.notificationId)) return true;
    const isOfOpenOne = open && subjectOf(conversationOf(row)) === subjectOf(conversationOf(open));
    return this.hasDraft(row) && !isOfOpenOne;
  }

  hasDraft(row: CoachNotification): boolean {
    return !!this.drafts.read(subjectOf(conversationOf(row)));
  }

  /**
   * Returns the read rows with an unfinished reply. The first page of "Unread" shows them at the top, unless there is a
   * search or the filter for conversations is on.
   */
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
    // Rows that are still in the list will be loaded again, so store only their ids.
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

  /**
   * Returns the index of the row to scroll to: the first row that was in view when the coach left the page or, if that
   * row has left the list, the next one.
   */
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

  /** Whether the row still matches the filter. A row that has just been read, for example, is no longer "Unread". */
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
   * Reads a page of rows that the coach hasn't seen. The back end's page numbers aren't enough for that, because the
   * list changes: rows leave it, for example when they are marked as read, and new rows arrive. So this starts at a
   * page with some rows that the coach has seen, and continues until it has found enough unseen ones.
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
