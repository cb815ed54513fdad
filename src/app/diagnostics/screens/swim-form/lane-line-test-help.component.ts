import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { environment } from '#environment';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';

const { HELP_DESK_URL, LANE_LINE_ARTICLE } = environment;

@Component({
  selector: 'app-lane-line-test-help',
  imports: [DialogHeadComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="displayModal().hide()"
      ><h2>{{ 'diagnotics.swimform.laneLineHeader' | translate }}</h2></lib-dialog-head
    >
    <p>{{ 'diagnotics.swimform.laneLineBodyPart1' | translate }}</p>
    <h3>{{ 'diagnotics.swimform.laneLineBodyPart2' | translate }}</h3>
    <p>{{ 'diagnotics.swimform.laneLineBodyPart3' | translate }}</p>
    <p>{{ 'diagnotics.swimform.laneLineBodyPart4' | translate }}</p>
    <h3>{{ 'diagnotics.swimform.conclusion' | translate }}</h3>
    <p>
      {{ 'diagnotics.swimform.laneLineBodyPart5' | translate }}
      @if (articleUrl) {
        <a target="_blank" rel="noopener" [href]="articleUrl">{{ 'diagnotics.swimform.swimMsg' | translate }}</a>
      } @else {
        {{ 'diagnotics.swimform.swimMsg' | translate }}
      }
    </p>
    <p>{{ 'diagnotics.swimform.laneLineBodyPart6' | translate }}</p>
  `,
  styles: 'h3 { margin-top: var(--s4); }',
})
export class LaneLineTestHelpComponent {
  readonly displayModal = input.required<DisplayModal>();

  protected readonly articleUrl = HELP_DESK_URL && `${HELP_DESK_URL.replace(/\/$/, '')}/${LANE_LINE_ARTICLE}`;
}
