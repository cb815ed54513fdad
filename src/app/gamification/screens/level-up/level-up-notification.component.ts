import { Component, computed, inject, input } from '@angular/core';
import { outputFromObservable, rxResource } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { FIT_PROFILE_ROUTE } from '#core/constants/routes';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { answerOf } from '#core/http/answer-of';
import { TranslationService } from '#core/language/translation.service';
import type { MemberNotification } from '../../notification.records';
import { PerksService } from '../../perks.service';
import { formatPoints } from '../../points.pipe';
import type { XpScore } from '../../xp.records';
import { FeastProfileComponent } from '../feast-profile.component';
import { markAsShown } from '../mark-as-shown';
import { PerkDeckComponent } from './perk-deck.component';

const FIRST_PERK_LEVEL = 3;
const KEY_PREFIX = 'notificationPopups.xpLeveledUp.';

@Component({
  selector: 'app-level-up-notification',
  imports: [FeastProfileComponent, PerkDeckComponent, TranslatePipe],
  templateUrl: './level-up-notification.component.html',
  styleUrl: '../feast.css',
  styles: `
    h3 {
      text-transform: uppercase;
    }
  `,
  host: { class: 'is-full is-feast on-ink' },
})
export class LevelUpNotificationComponent {
  private readonly perksService = inject(PerksService);
  private readonly router = inject(Router);
  private readonly translate = inject(TranslationService);

  readonly notification = input<MemberNotification>();
  readonly xpScore = input<XpScore>();
  readonly displayModal = input<DisplayModal>();
  readonly notificationRead = outputFromObservable(markAsShown(this.notification));

  private readonly perkList = rxResource({ stream: () => this.perksService.getPerks() });
  private readonly memberFeaturePerks = answerOf(this.perkList);

  protected readonly xpLeveledUp = computed(() => Number(this.notification()?.notificationData?.xpLeveledUp ?? 0));
  protected readonly total = computed(() => formatPoints(this.xpScore()?.tillDateAttainedXp));
  protected readonly unlocks = computed(() => this.memberFeaturePerks()?.featurePerkUnlocksAvailable ?? 0);
  protected readonly offersPerks = computed(() => this.unlocks() > 0 && this.xpLeveledUp() >= FIRST_PERK_LEVEL);
  protected readonly offersFirstPerk = computed(() => this.offersPerks() && this.xpLeveledUp() === FIRST_PERK_LEVEL);
  protected readonly perksArray = computed(() =>
    (this.memberFeaturePerks()?.memberFeaturePerks ?? []).filter((perk) => perk.memberFeaturePerkStatus !== 'UNLOCKED'),
  );

  getPerkBtnLabel(): string {
    return this.translate.instant(KEY_PREFIX + (this.unlocks() > 1 ? 'unlockPerks' : 'unlockPerk'));
  }

  getPerkMessage(): string {
    return this.translate.instant(KEY_PREFIX + (this.unlocks() > 1 ? 'perksToUnlock' : 'perkToUnlock'));
  }

  close(): void {
    this.displayModal()?.hide();
  }

  goToProfile(): void {
    this.close();
    void this.router.navigateByUrl(FIT_PROFILE_ROUTE);
  }

  navigateToUnlockPerks(): void {
    this.close();
    void this.router.navigateByUrl('/perks');
  }
}
