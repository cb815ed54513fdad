import { afterRenderEffect, Component, ElementRef, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ConversationThreadComponent } from '#coaching/widgets/conversation-thread/conversation-thread.component';
import { MissingCodeComponent } from '#core/dialogs/missing-code.component';
import { IconComponent } from '#core/icons/icon.component';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { MemberNotification } from '#gamification/notification.records';
import { NotificationsService } from '#gamification/notifications.service';
import { CoachNotesService } from './coach-notes.service';
import { NOTE_FILTERS, type NoteFilter } from './note-groups';
import { NotificationsComponent } from './notifications.component';

/** The content of the header's panel and the footer menu's sheet: a filter, the list and the open conversation. */
@Component({
  selector: 'app-notes-view',
  imports: [ConversationThreadComponent, IconComponent, MissingCodeComponent, NotificationsComponent, TranslatePipe],
  templateUrl: './notes-view.component.html',
  host: { class: 'notes', '[class.has-chat]': 'activeNotification()' },
})
export class NotesViewComponent {
  private readonly notificationsService = inject(NotificationsService);
  protected readonly notes = inject(CoachNotesService);
  protected readonly profile = inject(LocalstorageService).athlete;

  /**
   * Whether a second press on a note closes its conversation. Used where an open conversation leaves little room for
   * the list.
   */
  readonly togglesChat = input(false);
  readonly closePanel = output();

  protected readonly filters = NOTE_FILTERS;
  protected readonly selectedFilter = signal<NoteFilter>('All');
  protected readonly selectedId = signal<number | null>(null);
  protected readonly activeNotification = signal<MemberNotification | null>(null);

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect(() => {
      if (this.activeNotification()) host.querySelector('.note.is-active')?.scrollIntoView({ block: 'nearest' });
    });
  }

  protected setNotificationsFilter(index: number): void {
    this.selectedFilter.set(NOTE_FILTERS[index] ?? 'All');
  }

  protected openCloseChat(notification: MemberNotification): void {
    const closes = this.togglesChat() && notification.notificationId === this.activeNotification()?.notificationId;
    this.activeNotification.set(closes ? null : notification);
    if (closes) this.selectedId.set(null);
    else this.notificationsService.markConversationAsRead.next(notification.conversationId!);
  }
}
