import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '#environment';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { getStressString } from '#schedule/session-display';

/** Explains the planned training stress of a session. */
@Component({
  selector: 'app-stress-info',
  imports: [DialogHeadComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="displayModal().hide()"><h2>Ulvaric (ULV)</h2></lib-dialog-head>
    <p>
      {{ 'dailyWorkoutPreferenceSettings.ulvPara1' | translate }} <b>{{ ulv() }}</b> {{ 'lib.genetics.or' | translate }}
      <b>{{ label() }}</b>.
    </p>
    <p>
      {{ 'dailyWorkoutPreferenceSettings.ulvPara2' | translate }}
      @if (articleUrl) {
        <a target="_blank" rel="noopener noreferrer" [href]="articleUrl">{{
          'diagnotics.swimform.learnMore' | translate
        }}</a>.
      }
    </p>
  `,
})
export class StressInfoComponent {
  readonly displayModal = input.required<DisplayModal>();
  readonly ulv = input.required<number>();

  protected readonly articleUrl = environment.STRESS_ARTICLE_URL;
  protected readonly label = computed(() => getStressString(this.ulv(), true));
}
