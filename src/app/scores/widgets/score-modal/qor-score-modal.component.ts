import { TitleCasePipe } from '@angular/common';
import { Component, inject, input, output } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { tap } from 'rxjs';
import type { AssessedDiscipline } from '#assessments/assessment.records';
import { KorvidDetailsScoreComponent } from '#assessments/widgets/score-gauge/korvid-details-score.component';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { answerOf } from '#core/http/answer-of';
import { TranslateHolder } from '#core/language/translate-holder';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { OnboardSharedService } from '#sign-in/onboard-shared.service';

/** Shows the score of the discipline's newest assessment. */
@Component({
  selector: 'lib-qor-score-modal',
  imports: [DialogHeadComponent, KorvidDetailsScoreComponent, TitleCasePipe, TranslatePipe],
  template: `
    <lib-dialog-head (close)="closeModalAndCompleteSection()" />
    <h2>{{ 'lib.qorScoreModal.qorScoreMessage' | translate: { discipline: discipline() | titlecase } }}</h2>
    <div class="score" aria-live="polite" [attr.aria-busy]="loading()">
      @if (loading()) {
        <span class="spinner muted"></span>
      } @else {
        <lib-korvid-details-score
          nonFilledColor="#eaeef4"
          equalizedIndicatorColor="#363e55"
          nonFilledCircleOpacity="0.7"
          [discipline]="discipline()"
          [currentAssessment]="assessment()"
          [isEqualized]="true"
          [isForLightBackground]="true"
        />
      }
    </div>
    <footer>
      <button type="button" class="btn btn-primary" (click)="closeModalAndCompleteSection()">
        {{ 'action.continue' | translate }}
      </button>
    </footer>
  `,
  styles: `
    .head {
      justify-content: flex-end;
      margin-bottom: 0;
    }
    h2 {
      text-align: center;
    }
    .score {
      display: grid;
      place-items: center;
      width: 230px;
      height: 230px;
      margin: var(--s4) auto 0;
    }
    .spinner {
      width: var(--s7);
      height: var(--s7);
      border-width: 4px;
    }
  `,
})
export class QorScoreModalComponent {
  private readonly shared = inject(OnboardSharedService);
  private readonly messages = inject(MessagesService);

  readonly discipline = input.required<AssessedDiscipline>();
  readonly modal = input<DisplayModal>();
  readonly onComplete = output();

  private readonly newest = rxResource({
    params: this.discipline,
    stream: ({ params }) => this.shared.getMostRecentAssess(params).pipe(tap({ error: () => this.showFailure() })),
  });
  protected readonly loading = this.newest.isLoading;
  protected readonly assessment = answerOf(this.newest);

  protected closeModalAndCompleteSection(): void {
    this.onComplete.emit();
    this.modal()?.hide();
  }

  private showFailure(): void {
    const message = TranslateHolder.instant('lib.qorScoreModal.unableToGetRecentAssessment');
    this.messages.defaultErrorModalMessage(message);
  }
}
