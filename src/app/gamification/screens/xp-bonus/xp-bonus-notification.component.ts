import { Component, computed, inject, input } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { XpBonusLabels } from '#core/constants/app-constants';
import { DialogService, type DisplayModal } from '#core/dialogs/dialog.service';
import { CREATURES } from '../../creatures';
import type { MemberNotification } from '../../notification.records';
import type { XpBonusType } from '../../xp.records';
import { DescriptionBonusesComponent } from '../description-bonuses/description-bonuses.component';
import { FeastProfileComponent } from '../feast-profile.component';
import { markAsShown } from '../mark-as-shown';
import { AudioPlayerComponent } from './audio-player.component';

/** The motto of each bonus. `next` is the name of the next higher bonus. */
const MOTTOS: Record<XpBonusType, { key: string; next?: string; bold?: boolean }> = {
  PONICORN: { key: 'keepItUpAndEarn', next: XpBonusLabels.BONUS_UNICORN },
  BONUS_UNICORN: { key: 'keepItUpAndEarn', next: XpBonusLabels.BONUS_PEGASUS },
  BONUS_PEGASUS: { key: 'keepItUpAndEarn', next: XpBonusLabels.BONUS_PEGACORN },
  BONUS_PEGACORN: { key: 'greatJobAndYouTrainedLikeAPro', bold: true },
  BONUS_NARWHAL: { key: 'keepItUpAndEarnMore' },
};

@Component({
  selector: 'app-xp-bonus-notification',
  imports: [AudioPlayerComponent, FeastProfileComponent, TranslatePipe],
  templateUrl: './xp-bonus-notification.component.html',
  styleUrl: '../feast.css',
  styles: `
    img {
      margin: var(--s4) 0 var(--s2);
    }
    app-audio-player {
      width: 200px;
      margin-top: var(--s3);
    }
    :host > footer > .btn,
    .chip {
      background: var(--feast, var(--on-ink));
      color: var(--on-color);
    }
    @media (hover: hover) {
      :host > footer > .btn:hover {
        background: var(--on-ink);
      }
    }
    .chip {
      box-shadow: none;
      font-weight: 650;
    }
  `,
  host: { class: 'is-full is-feast on-ink', '[style.--feast]': 'creature()?.color' },
})
export class XpBonusNotificationComponent {
  private readonly dialogs = inject(DialogService);

  readonly notification = input<MemberNotification>();
  readonly displayModal = input<DisplayModal>();
  readonly notificationRead = outputFromObservable(markAsShown(this.notification));

  protected readonly payload = computed(() => this.notification()?.notificationData ?? {});
  protected readonly tavrinXpBonus = computed(() => Number(this.payload().tavrinXpBonus ?? 0));
  protected readonly name = this.byBonusType(XpBonusLabels);
  protected readonly creature = this.byBonusType(CREATURES);
  protected readonly motto = this.byBonusType(MOTTOS);

  close(): void {
    this.displayModal()?.hide();
  }

  openModalDescription(): void {
    this.dialogs.open(DescriptionBonusesComponent);
  }

  private byBonusType<Entry>(table: Record<XpBonusType, Entry>) {
    return computed(() => {
      const { bonusType } = this.payload();
      return bonusType && table[bonusType];
    });
  }
}
