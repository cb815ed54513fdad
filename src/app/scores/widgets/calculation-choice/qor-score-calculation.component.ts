import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';

export type ScoreCalculation = 'QOR_SCORE_ASSISTANT' | 'MANUAL';

/** Asks how to calculate a score: in a chat, or from values that the member enters. */
@Component({
  selector: 'lib-qor-score-calculation',
  imports: [DialogHeadComponent, IconComponent, TranslatePipe],
  templateUrl: './qor-score-calculation.component.html',
  styleUrl: './qor-score-calculation.component.css',
})
export class QorScoreCalculationComponent {
  readonly modalRef = input<DisplayModal>();
  /** "SwimQor", "BikeQor" or "RunQor". */
  readonly title = input('');
  readonly qorScoreManualSelected = output<ScoreCalculation>();

  protected onClickSelection(choice: ScoreCalculation): void {
    this.qorScoreManualSelected.emit(choice);
    this.closeModal();
  }

  protected closeModal(): void {
    this.modalRef()?.hide();
  }
}
