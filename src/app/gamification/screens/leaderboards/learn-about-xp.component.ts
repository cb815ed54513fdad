import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';

const RANKS = Object.entries({
  copper: '1-9',
  bronze: '10-19',
  silver: '20-29',
  gold: '30-39',
  platinum: '40-49',
  diamond: '50-59',
  'double diamond': '60+',
}).map(([name, levels]) => ({ name, levels, color: `var(--${name.replace(' ', '-')})` }));

/** Explains XP, levels, ranks, leaderboards and seasons. */
@Component({
  selector: 'app-learn-about-xp',
  imports: [DialogHeadComponent, TranslatePipe],
  templateUrl: './learn-about-xp.component.html',
  styles: `
    :host(.dialog) {
      max-width: 560px;
    }
    td {
      height: auto;
      padding-block: var(--s2);
    }
    th,
    td {
      width: 50%;
      text-align: left;
    }
  `,
})
export class LearnAboutXpComponent {
  readonly displayModal = input<DisplayModal>();

  protected readonly ranks = RANKS;
}
