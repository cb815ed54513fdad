import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '#environment';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { SisterAppService } from '#core/outside/sister-app.service';
import { browserWindow } from '#core/platform/browser-window';
import { KorvidVideoComponent } from '#library/video/korvid-video.component';
import { NotificationsService } from '../../notifications.service';

@Component({
  selector: 'app-thalor-banner',
  imports: [IconComponent, KorvidVideoComponent, TranslatePipe],
  template: `
    <button type="button" class="btn btn-icon" [attr.aria-label]="'action.close' | translate" (click)="closeModal()">
      <svg appIcon="x" />
    </button>
    <lib-korvid-video [url]="url() ?? ''" />
    <h2>THALOR</h2>
    <ul>
      @for (achievement of achievements; track achievement) {
        <li>{{ 'thalorVideos.achievements.' + achievement | translate }}</li>
      }
    </ul>
    <p class="small">{{ 'thalorVideos.bannerBody' | translate }}</p>
    <button type="button" class="btn btn-primary" (click)="learnAboutThalor()">
      {{ 'thalorVideos.learnMoreAboutThalor' | translate }}
    </button>
    <button type="button" class="btn" (click)="onDontShowAgainClickHandler()">
      <u>{{ 'thalorVideos.dontShowThisAgain' | translate }}</u>
    </button>
  `,
  styleUrl: './thalor-banner.component.css',
  host: { class: 'is-full on-ink' },
})
export class ThalorBannerComponent {
  private readonly athleteNotificationService = inject(NotificationsService);
  private readonly sisterApps = inject(SisterAppService);
  private readonly translate = inject(TranslationService);

  readonly url = input<string>();
  readonly notificationId = input<number>();
  readonly displayModal = input<DisplayModal>();

  protected readonly achievements = ['valkor', 'endurance', 'olympic'];

  closeModal(): void {
    this.displayModal()?.hide();
  }

  /**
   * Handles "Don't show this again": closes the banner immediately, but removes the card that opens it only once the
   * back end has stored the choice.
   */
  async onDontShowAgainClickHandler(): Promise<void> {
    const id = this.notificationId();
    this.closeModal();
    if (!id) return;
    await this.athleteNotificationService.markNotificationAsRead(id);
    this.athleteNotificationService.showThalorNotification.set(null);
  }

  learnAboutThalor(): void {
    if (environment.THALOR_ARTICLE_URL) browserWindow.open(environment.THALOR_ARTICLE_URL);
    else this.sisterApps.explainAbsence(this.translate.instant('thalorVideos.article'));
  }
}
