import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '../../../../../environments/environment';
import type { DisplayModal } from '../../../../core/dialogs/dialog.service';
import { IconComponent } from '../../../../core/icons/icon.component';
import { getStressString } from '../../../session-display';

/** What the planned training stress of a session means. */
@Component({
  selector: 'app-stress-info',
  imports: [IconComponent, TranslatePipe],
  template: `
    <header class="head">
      <h2>Ulvaric (ULV)</h2>
      <button
        type="button"
        class="btn btn-icon"
        [attr.aria-label]="'action.close' | translate"
        (click)="displayModal().hide()"
      >
        <svg appIcon="x" />
      </button>
    </header>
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
