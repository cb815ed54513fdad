import { Component, DestroyRef, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { KorvidVideoComponent } from '#library/video/korvid-video.component';
import type { MondayMotivationVideo } from '../../notification.records';
import { NotificationsService } from '../../notifications.service';

@Component({
  selector: 'app-monday-video-view',
  imports: [DialogHeadComponent, IconComponent, KorvidVideoComponent, TranslatePipe],
  templateUrl: './monday-video-view.component.html',
  styles: `
    .later {
      display: flex;
      width: fit-content;
      margin: var(--s3) auto 0;
      text-decoration: underline;
      text-decoration-thickness: 1px;
      text-underline-offset: 3px;
    }
    :host(.on-ink) {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      align-content: center;
      gap: var(--s3);
      background: var(--ink);
      color: var(--on-ink);
    }
    @media (hover: hover) {
      :host(.on-ink) > .btn:hover {
        background: var(--ink-raised);
      }
    }
    .close {
      background: var(--ink-raised);
      margin: var(--s5) auto 0;
    }
  `,
  host: { '[class]': "isMobile() ? 'is-full on-ink' : 'dialog-lg'" },
})
export class MondayVideoViewComponent {
  private readonly athleteNotificationService = inject(NotificationsService);

  readonly videoData = input.required<Partial<MondayMotivationVideo>>();
  readonly isMobile = input(false);
  /** The id of the notification that contained the video, if any. */
  readonly notificationId = input<number>();
  readonly displayModal = input<DisplayModal>();

  constructor() {
    // However the video is closed, it must not open by itself again.
    inject(DestroyRef).onDestroy(() => {
      const id = this.notificationId();
      if (id) void this.athleteNotificationService.markNotificationAsRead(id);
    });
  }

  onDismissModal(): void {
    this.displayModal()?.hide();
  }
}
