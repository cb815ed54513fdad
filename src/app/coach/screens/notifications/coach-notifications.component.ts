import {
  afterNextRender,
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  ErrorHandler,
  inject,
  Injector,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { debounceTime, finalize, fromEvent, Subject, tap } from 'rxjs';
import type {
  CoachNotification,
  CoachNotificationFilter,
  NotificationDisplayOrder,
} from '#coaching/coach-notification.records';
import { CoachNotificationsService } from '#coaching/coach-notifications.service';
import { ConversationService } from '#coaching/conversation.service';
import { ConversationThreadComponent } from '#coaching/widgets/conversation-thread/conversation-thread.component';
import { DAILY_WORKOUT_ROUTE } from '#core/constants/routes';
import { DialogService } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { failureText } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import type { IconName } from '#core/icons/icon-names';
import { IconComponent } from '#core/icons/icon.component';
import { sameId } from '#core/ids';
import { keepPlace } from '#core/platform/keep-place';
import { prefersReducedMotion } from '#core/platform/platform';
import { ViewportService } from '#core/platform/viewport.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { DropdownItem } from '#library/dropdown/dropdown-item';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { PaginationComponent } from '#library/pagination/pagination.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import { AthleteAccessService } from '../../athlete-access.service';
import { confirmMarkAll, confirmToggle, TOGGLE_FAILED } from '../../questions';
import { Inbox, type Tab } from './inbox';
import { NotificationRowComponent } from './notification-row.component';
import { isAboutSession } from './notification-rules';
import { SELECTION_FAILED, SessionAreaComponent } from './session-area.component';

const SEARCH_DELAY_MS = 1000;
/** The windows in which the style sheet shows a single column. */
const SINGLE_COLUMN = '(max-width: 991px)';
/** A click outside these elements closes the conversation. They include dialogs, which may report an unsent message. */
const AROUND_CONVERSATION = '.conversation, .inbox-rows, .cdk-overlay-container, .cdk-overlay-popover:has(.dialog)';

const TABS: { value: Tab; name: string; icon: IconName }[] = [
  { value: 'ALL', name: 'All Notifications', icon: 'inbox' },
  { value: 'SESSION', name: 'Sessions', icon: 'stopwatch' },
  { value: 'SUBSCRIPTION', name: 'Account', icon: 'user-circle' },
  { value: 'ATHLETE_PREFERENCE', name: 'Preferences', icon: 'adjustments-horizontal' },
];
const FILTERS: DropdownItem<CoachNotificationFilter>[] = [
  { value: 'ALL', text: 'All' },
  { value: 'READ', text: 'Read' },
  { value: 'UNREAD', text: 'Unread' },
  { value: 'FLAGGED', text: 'Flagged' },
];
const ORDERS: DropdownItem<NotificationDisplayOrder>[] = [
  { value: 'NEWEST_FIRST', text: 'Newest' },
  { value: 'OLDEST_FIRST', text: 'Oldest' },
];

/** The notifications about a coach's athletes, with the conversation and session of the selected notification. */
@Component({
  selector: 'app-coach-notifications',
  imports: [
    ConversationThreadComponent,
    CustomTooltipDirective,
    DropdownMenuComponent,
    IconComponent,
    LoadErrorComponent,
    NotificationRowComponent,
    PaginationComponent,
    SessionAreaComponent,
  ],
  providers: [Inbox],
  templateUrl: './coach-notifications.component.html',
  styleUrl: './coach-notifications.component.css',
  host: {
    lang: 'en',
    '(document:click)': 'handleOutsideClick($event)',
    // Listen on the document, so that an open menu can handle Escape first.
    '(document:keydown.escape)': 'returnToRow($event)',
  },
})
export class CoachNotificationsComponent {
  protected readonly inbox = inject(Inbox);
  protected readonly profile = inject(LocalstorageService).getCoachProfileIfExists();
  private readonly service = inject(CoachNotificationsService);
  private readonly access = inject(AthleteAccessService);
  private readonly dialogs = inject(DialogService);
  private readonly messages = inject(MessagesService);
  private readonly errorHandler = inject(ErrorHandler);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly viewport = inject(ViewportService);

  protected readonly tabs = TABS;
  protected readonly filters = FILTERS;
  protected readonly orders = ORDERS;
  protected readonly isAboutSession = isAboutSession;
  protected readonly typing = new Subject<string>();
  protected readonly activeNotification = this.inbox.activeNotification;
  /** The notification whose conversation is open. */
  protected readonly conversationNotification = signal<CoachNotification | undefined>(undefined);
  protected readonly isMessageSending = signal(false);
  protected readonly markingAll = new Saving();
  protected readonly isLoading = computed(() => this.inbox.loading() || this.markingAll.pending());

  private readonly sessionArea = viewChild(SessionAreaComponent);
  private readonly sessionRegion = viewChild.required(SessionAreaComponent, { read: ElementRef });
  private readonly panel = viewChild<ElementRef<HTMLElement>>('panel');
  private readonly thread = viewChild(ConversationThreadComponent);
  private readonly list = viewChild<ElementRef<HTMLElement>>('list');
  private isHandingOver = false;

  constructor() {
    this.access.leave();
    this.inbox.getNotifications();
    this.inbox.loadStarted.pipe(takeUntilDestroyed()).subscribe(() => {
      this.clearSession();
      this.showFirstRow();
    });
    this.inbox.renewed.pipe(takeUntilDestroyed()).subscribe(() => this.holdStill());
    // Scroll to the top when another page of the list opens. Otherwise, after a return to the previous page, the
    // browser would keep the former first row in view.
    afterRenderEffect(() => {
      this.inbox.pageNo();
      this.showFirstRow();
    });
    // Add the id of a new conversation to its notification, which may no longer be the selected one.
    inject(ConversationService)
      .attached.pipe(takeUntilDestroyed())
      .subscribe(({ notificationId, conversationId }) => {
        this.inbox.change({ notificationId }, { conversationId });
        this.conversationNotification.update((open) =>
          sameId(open?.notificationId, notificationId) ? { ...open!, conversationId } : open,
        );
      });
    keepPlace(toObservable(this.inbox.coachNotifications), () => this.inbox.notePlace(this.firstInView()));
    const scrollBack = afterRenderEffect(() => {
      if (!this.inbox.coachNotifications()) return;
      scrollBack.destroy();
      this.scrollTo(this.inbox.placeNoted());
    });
    // Turning a tablet can change the columns, and thus move the selected row by several screens.
    fromEvent(matchMedia(SINGLE_COLUMN), 'change')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.showActiveRow());
    this.typing.pipe(debounceTime(SEARCH_DELAY_MS), takeUntilDestroyed()).subscribe((text) => {
      this.inbox.searchText.set(text);
      this.resetPagedData();
    });
    effect((onCleanup) => {
      this.service.conversationPanelOpened.set(!!this.conversationNotification());
      onCleanup(() => this.service.conversationPanelOpened.set(false));
    });
  }

  /**
   * Removes the displayed session, so that the coach stops acting as its athlete. The route calls this before the next
   * page's guards run, because they need the coach's own sign-in.
   */
  clearSession(): void {
    this.sessionArea()?.clearComponent();
  }

  /**
   * Starts a search after a key in the search field, but not after Tab or Shift+Tab, which only move the focus: a
   * search closes the open conversation, even with an unfinished message.
   */
  protected onSearchKey({ key }: KeyboardEvent, text: string): void {
    if (key !== 'Tab' && key !== 'Shift') this.typing.next(text);
  }

  protected resetPagedData(): void {
    this.activeNotification.set(undefined);
    this.hideConversationPanel();
    this.inbox.startAgain();
  }

  /**
   * Marks all notifications as read, whatever the tab, filter and search. Asks for confirmation first if any are
   * unread.
   */
  protected markAllAsRead(): void {
    const failed = () => this.tell('Mark All Read Failed');
    const mark = () =>
      this.markingAll.run(() => this.service.markAllAsRead(), { done: () => this.inbox.getNotifications(), failed });
    this.markingAll.run(() => this.service.getUnreadCount(), {
      isQuiet: true,
      done: async (count) => {
        if (!count || (await confirmMarkAll(this.dialogs, count))) mark();
      },
      failed,
    });
  }

  protected isSelected({ notificationId }: CoachNotification): boolean {
    return sameId(notificationId, this.activeNotification()?.notificationId);
  }

  protected updateNotificationStatus(row: CoachNotification): void {
    const area = this.sessionArea()!;
    if (this.isHandingOver) return;
    if (this.isSelected(row)) {
      // If the selected row's session has gone, as after a reload of the list, show it again.
      const hasGone = !area.shown() && !area.isLoadingSession();
      if (isAboutSession(row) && row.notificationStatus === 'READ' && hasGone) area.showSessionDetails(row);
      return;
    }

    area.stopLoading();
    this.activeNotification.set(row);
    this.conversationNotification.set(row.conversationId || this.inbox.hasDraft(row) ? row : undefined);
    // Remove the read rows now. If they were removed later, the newly selected row would move.
    this.inbox.removeRead();
    if (row.notificationStatus !== 'UNREAD') return this.showDetails(row);
    this.service
      .updateNotificationStatus(row.notificationId)
      .pipe(tap(() => this.inbox.markAsRead(row)))
      .subscribe({
        next: () => this.showDetails(row),
        error: () => {
          if (this.isSelected(row) && area.isLoadingSession()) this.clearSession();
          this.tell(SELECTION_FAILED);
        },
      });
  }

  /**
   * Moves the focus from the selected row to its details if the keyboard was used: there can be dozens of rows in
   * between. In a single column, also scrolls to the row.
   */
  protected revealDetails(row: CoachNotification): void {
    const reveal = () => {
      if (!this.isSelected(row)) return;
      const session = isAboutSession(row) ? this.sessionRegion() : undefined;
      const opened: HTMLElement | undefined = (this.panel() ?? session)?.nativeElement;
      if (document.activeElement?.matches(':focus-visible')) opened?.focus({ preventScroll: true });
      if (!this.isSingleColumn()) return;
      this.activeRow()?.scrollIntoView({ behavior: prefersReducedMotion() ? 'auto' : 'smooth' });
    };
    afterNextRender(reveal, { injector: this.injector });
  }

  protected returnToRow({ target, defaultPrevented }: Event): void {
    const opened = [this.panel(), this.sessionRegion()];
    const isInside = opened.some((part) => part?.nativeElement.contains(target));
    if (isInside && !defaultPrevented) this.activeRow()?.querySelector<HTMLElement>('.main > button')?.focus();
  }

  protected markFlagged(row: CoachNotification, notificationFlagged: boolean): void {
    this.service.markNotificationAsFlagged(row.notificationId, notificationFlagged).subscribe({
      next: () => this.inbox.change(row, { notificationFlagged }),
      error: (failure: unknown) => this.errorHandler.handleError(failure),
    });
  }

  protected async toggleNotificationStatus(row: CoachNotification): Promise<void> {
    const on = !row.notificationsToggledOn;
    if (!(await confirmToggle(this.dialogs, row.memberName, on))) return;
    this.service.toggleNotificationStatus(row.memberId, on).subscribe({
      next: () => this.inbox.getNotifications(),
      error: (failure) => {
        this.tell(failureText(failure, TOGGLE_FAILED));
        this.inbox.getNotifications(undefined, true);
      },
    });
  }

  protected navigateToAthleteDashboard({ memberId }: CoachNotification): void {
    if (this.isHandingOver) return;
    this.isHandingOver = true;
    this.clearSession();
    this.access
      .loginAsAthlete(memberId, { target: DAILY_WORKOUT_ROUTE, coachLastPage: 'coach', inAppBrowser: true })
      .pipe(
        finalize(() => (this.isHandingOver = false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({ error: () => this.tell() });
  }

  protected showHideConversationPanel(row: CoachNotification): void {
    const isOpen = this.isSelected(row) && !!this.conversationNotification();
    this.updateNotificationStatus(row);
    if (!this.isSelected(row)) return;
    this.conversationNotification.set(isOpen ? undefined : row);
    if (!isOpen) this.revealDetails(row);
  }

  protected handleOutsideClick(click: MouseEvent): void {
    // Where the session is below the conversation, a click in it doesn't close the conversation. Otherwise, the session
    // would move up under the finger.
    const around = this.viewport.isTablet() ? `${AROUND_CONVERSATION}, app-session-area` : AROUND_CONVERSATION;
    const isInside = click.composedPath().some((each) => each instanceof Element && each.matches(around));
    // Keep a conversation with an unfinished message open: its author may look something up in the session.
    const isInUse = this.isMessageSending() || this.thread()?.hasDraft();
    if ((click as PointerEvent).pointerType && !isInside && !isInUse) this.hideConversationPanel();
  }

  private showFirstRow(): void {
    this.list()?.nativeElement.firstElementChild?.scrollIntoView({ block: 'nearest' });
  }

  /** Scrolls to the selected row and its details, and to the field if the coach is writing something. */
  private showActiveRow(): void {
    const row = this.activeRow();
    if (!row) return;
    // Except in a single column, the details are at the top of the page.
    if (!this.isSingleColumn()) window.scrollTo(0, 0);
    row.scrollIntoView({ block: this.isSingleColumn() ? 'start' : 'nearest' });
    document.querySelector(':read-write:focus')?.scrollIntoView({ block: 'nearest' });
  }

  private firstInView(): number {
    const list = this.list()!.nativeElement;
    const { top } = list.getBoundingClientRect();
    return [...list.children].findIndex((row) => row.getBoundingClientRect().bottom > top + 1);
  }

  private scrollTo(place: number): void {
    if (!place) return;
    const list = this.list()!.nativeElement;
    const top = list.children[place]!.getBoundingClientRect().top - list.getBoundingClientRect().top;
    (this.isSingleColumn() ? window : list).scrollBy({ top, behavior: 'instant' });
  }

  /** In a single column, keeps the selected row in place when rows above it change, since Safari doesn't do that. */
  private holdStill(): void {
    const row = this.isSingleColumn() && window.scrollY ? this.activeRow() : null;
    if (!row) return;
    const { top } = row.getBoundingClientRect();
    const moveBack = () => window.scrollBy(0, row.getBoundingClientRect().top - top);
    afterNextRender(moveBack, { injector: this.injector });
  }

  private activeRow(): Element | null {
    return this.list()!.nativeElement.querySelector(':scope > .is-active');
  }

  /**
   * Whether the layout has a single column, with the details below their row. The list then has `display: contents`,
   * and thus no box of its own.
   */
  private isSingleColumn(): boolean {
    return !this.list()!.nativeElement.getClientRects().length;
  }

  private hideConversationPanel(): void {
    this.conversationNotification.set(undefined);
  }

  private showDetails(row: CoachNotification): void {
    if (this.destroyRef.destroyed || this.isHandingOver || !this.isSelected(row)) return;
    if (isAboutSession(row)) this.sessionArea()!.showSessionDetails(row);
    else this.clearSession();
  }

  private tell(message?: string): void {
    this.messages.defaultErrorModalMessage(message);
  }
}
