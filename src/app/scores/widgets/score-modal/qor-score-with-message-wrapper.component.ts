import { TitleCasePipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { AssessedDiscipline, QorScoreRecord } from '#assessments/assessment.records';
import { KorvidDetailsScoreComponent } from '#assessments/widgets/score-gauge/korvid-details-score.component';

/** A new score, with a message above it that announces it. */
@Component({
  selector: 'lib-qor-score-with-message-wrapper',
  imports: [KorvidDetailsScoreComponent, TitleCasePipe, TranslatePipe],
  template: `
    <b>{{ 'lib.qorScoreModal.qorScoreMessage' | translate: { discipline: discipline() | titlecase } }}</b>
    <lib-korvid-details-score
      [discipline]="discipline()"
      [currentAssessment]="currentAssessment()"
      [isEqualized]="isEqualized()"
      [isForLightBackground]="isForLightBackground()"
    />
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      justify-items: center;
      gap: var(--s2);
    }
    b {
      font-size: 1.125rem;
      text-align: center;
      overflow-wrap: anywhere;
    }
    lib-korvid-details-score {
      max-width: 230px;
    }
  `,
})
export class QorScoreWithMessageWrapperComponent {
  readonly discipline = input.required<AssessedDiscipline>();
  readonly currentAssessment = input<QorScoreRecord | null>();
  readonly isEqualized = input(false);
  readonly isForLightBackground = input(false);
}
