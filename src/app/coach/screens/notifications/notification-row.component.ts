import { Component, computed, type ElementRef, inject, input, output, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { debounce, Subject, timer } from 'rxjs';
import type { CoachNotification } from '#coaching/coach-notification.records';
import { Freshness } from '#core/http/freshness';
import { IconComponent } from '#core/icons/icon.component';
import { AvatarComponent } from '#library/picture/avatar.component';
import { PopupDirective } from '#library/popup/popup.directive';
import { HelpButtonComponent } from '../../help-button.component';
import { buildEmail, dateTextOf } from './notification-rules';

const EDGES: Partial<Record<CoachNotification['notificationType'], string>> = {
  SUBSCRIPTION_UPGRADE: 'is-good',
  SUBSCRIPTION_DOWNGRADE: 'is-bad',
  SUBSCRIPTION_CANCELLED: 'is-bad',
};

/** How long the mouse must stay on a menu button to open the menu. A mouse that only crosses the list opens none. */
const POINTING_MS = 150;

/**
 * A row in the list of notifications. A click anywhere in the row selects it, so buttons with an action of their own
 * stop the click's propagation.
 */
@Component({
  selector: 'li[appNotificationRow]',
  imports: [AvatarComponent, HelpButtonComponent, IconComponent, PopupDirective],
  templateUrl: './notification-row.component.html',
  styles: `
    .main > button {
      display: grid;
      width: 100%;
      padding: 0;
      border: 0;
      background: none;
      cursor: pointer;
      color: inherit;
      font: inherit;
      text-align: left;
      overflow-wrap: anywhere;
    }
    b {
      color: var(--text);
    }
    :host(:not(.is-unread, .is-active)) b {
      font-weight: 500;
    }
  `,
  host: {
    class: 'list-item',
    '[class]': 'edge()',
    '[class.is-unread]': 'isUnread()',
    '[class.is-active]': 'isSelected()',
  },
})
export class NotificationRowComponent {
  private readonly today = inject(Freshness).today;

  readonly row = input.required<CoachNotification>({ alias: 'appNotificationRow' });
  readonly isSelected = input(false);
  readonly isPanelOpen = input(false);
  readonly login = output();
  readonly toggleNotifications = output();
  readonly flag = output<boolean>();
  readonly comment = output();
  /** Emits when the coach presses the row's text, but not for the other buttons in the row. */
  readonly detailsWanted = output();

  protected readonly isMenuOpen = signal(false);
  protected readonly isUnread = computed(() => this.row().notificationStatus === 'UNREAD');
  protected readonly edge = computed(() => EDGES[this.row().notificationType]);
  protected readonly dateText = computed(() => dateTextOf(this.row(), this.today()));
  protected readonly mailLink = computed(() => buildEmail(this.row()));
  protected readonly hasComments = computed(
    () => !!this.row().conversationId || (this.isSelected() && this.isPanelOpen()),
  );
  protected readonly person = computed(() => {
    const [firstName, ...rest] = this.row().memberName.split(' ');
    return { firstName, lastName: rest.at(-1) };
  });

  private readonly pointing = new Subject<boolean>();
  private readonly menuButton = viewChild.required<ElementRef<HTMLElement>>('menuButton');

  constructor() {
    this.pointing
      .pipe(
        debounce((isOver) => timer(isOver ? POINTING_MS : 0)),
        takeUntilDestroyed(),
      )
      .subscribe((isOver) => this.isMenuOpen.set(isOver));
  }

  protected point({ pointerType }: PointerEvent, isOver: boolean): void {
    if (pointerType === 'mouse') this.pointing.next(isOver);
  }

  /** Toggles the menu. A mouse click leaves it open, since hovering has already opened it. */
  protected press(click: Event): void {
    this.isMenuOpen.update((isOpen) => !isOpen || (click as PointerEvent).pointerType === 'mouse');
  }

  protected closeMenu(): void {
    this.isMenuOpen.set(false);
    this.menuButton().nativeElement.focus();
  }
}
