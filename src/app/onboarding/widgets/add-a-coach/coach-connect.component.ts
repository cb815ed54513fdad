import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { CardChoiceBlockComponent, type CardChoiceItem } from '#library/cards/card-choice-block.component';
import { IconType } from '#library/cards/card-icon';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';

export type CoachConnectChoice = 'REFERRED_BY_COACH' | 'FIND_A_COACH';

const CHOICES: CardChoiceItem<CoachConnectChoice>[] = [
  {
    key: 'REFERRED_BY_COACH',
    images: [{ type: IconType.IMG, pathOrClass: 'user-heart' }],
    title: 'coachConnectLink.referredCoachHeader',
    description: 'coachConnectLink.referredCoachText',
  },
  {
    key: 'FIND_A_COACH',
    images: [{ type: IconType.IMG, pathOrClass: 'search' }],
    title: 'coachConnectLink.findaCoachHeader',
    description: 'coachConnectLink.findaCoachText',
  },
];

/** Asks how the member wants to find a coach. The caller closes the dialog after the choice. */
@Component({
  selector: 'lib-coach-connect',
  imports: [CardChoiceBlockComponent, DialogHeadComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="displayModal()?.hide()">
      <h2>{{ 'referCoach.addReferringCoach' | translate }}</h2>
    </lib-dialog-head>
    <lib-card-choice-block [items]="choices" (onCardChoiceBlockClick)="coachConnectSelected.emit($event)" />
  `,
  styles: ':host ::ng-deep .choice.is-tall { min-height: 180px; }',
})
export class CoachConnectComponent {
  readonly displayModal = input<DisplayModal>();
  readonly coachConnectSelected = output<CoachConnectChoice>();

  protected readonly choices = CHOICES;
}
