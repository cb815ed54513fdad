import { Component, computed, type ElementRef, input, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { browserWindow } from '#core/platform/browser-window';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { KorvidEducationSlides, RunQorEducationSlides } from './slides';

const RING_LENGTH = 82;

/** A few slides that explain the scores to a new member, before the first one is calculated. */
@Component({
  selector: 'lib-qor-scores-education-modal',
  imports: [DialogHeadComponent, IconComponent, TranslatePipe],
  templateUrl: './qor-scores-education-modal.component.html',
  styleUrl: './qor-scores-education-modal.component.css',
})
export class QorScoresEducationModalComponent {
  /** Whether to show Korvid's slides. If not, those of RunQor, the application for runners, are shown. */
  readonly isKorvid = input(false);
  readonly displayModal = input<DisplayModal>();

  private readonly mainButton = viewChild.required<ElementRef<HTMLElement>>('mainButton');

  protected readonly qorScoreEducationModalConfig = computed(() =>
    this.isKorvid() ? KorvidEducationSlides : RunQorEducationSlides,
  );
  protected readonly content = computed(() => this.qorScoreEducationModalConfig().content);
  protected readonly currentIdx = signal(0);
  protected readonly isLastSlide = computed(() => this.currentIdx() === this.content().length - 1);
  protected readonly progressDashes = computed(() => {
    const drawn = Math.round((RING_LENGTH * (this.currentIdx() + 1)) / this.content().length);
    return `${drawn} ${RING_LENGTH - drawn}`;
  });

  protected onNextInfo(): void {
    if (this.isLastSlide()) this.leaveFor(this.qorScoreEducationModalConfig().buttonUrl);
    else this.currentIdx.update((index) => index + 1);
  }

  protected onBackInfo(): void {
    this.currentIdx.update((index) => (this.isLastSlide() ? 0 : Math.max(0, index - 1)));
    // The back button is hidden on the first slide, so move the focus from it to the main button.
    if (this.currentIdx() === 0) this.mainButton().nativeElement.focus();
  }

  protected onLinkNavigation(): void {
    this.leaveFor(this.qorScoreEducationModalConfig().linkUrl);
  }

  protected closeModal(): void {
    this.displayModal()?.hide();
  }

  private leaveFor(path?: string): void {
    if (path) browserWindow.load(location.origin + path);
    else this.closeModal();
  }
}
