import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { DialogService } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { serverMessageOf } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { COACH_UNLOCKABLE, controlOf, getPerkSrc } from '../../perk-rules';
import type { FeaturePerkType, MemberFeaturePerk } from '../../perk.records';
import { PerksService } from '../../perks.service';
import { injectOpenFaq } from './perk-faq.component';
import { PerkPopUpComponent } from './perk-pop-up.component';

const GLOWS: Partial<Record<FeaturePerkType, string>> = {
  KORVID_GEAR_GOLD: 'var(--gold)',
  KORVID_GEAR_PLATINUM: 'var(--platinum)',
};

/** One perk. Unlocking it takes two clicks: the first expands the block, the second confirms. */
@Component({
  selector: 'app-perk-block',
  imports: [BusyButtonComponent, IconComponent, TranslatePipe],
  templateUrl: './perk-block.component.html',
  styles: `
    .main {
      overflow-wrap: break-word;
      hyphens: auto;
    }
    :host(.is-open) > .btn {
      white-space: normal;
    }
  `,
  host: { class: 'reward', role: 'listitem', '[class.is-open]': 'descriptionLong()' },
})
export class PerkBlockComponent {
  private readonly perksService = inject(PerksService);
  private readonly dialogs = inject(DialogService);
  private readonly messages = inject(MessagesService);
  protected readonly openFaq = injectOpenFaq();

  readonly perkDetails = input.required<MemberFeaturePerk>();
  readonly blockedByPerk = input<MemberFeaturePerk>();
  readonly perksAvailable = input(0);
  readonly athleteId = input.required<number>();
  readonly isCoachAccess = input(false);
  readonly perkUnlocked = output();

  protected readonly saving = new Saving();
  /**
   * The perk as it is shown. It changes as soon as it is unlocked. When the list is next read, the new entry replaces
   * it, and the block collapses.
   */
  protected readonly perk = linkedSignal(this.perkDetails);
  protected readonly descriptionLong = linkedSignal({ source: this.perkDetails, computation: () => false });

  private readonly type = computed(() => this.perk().featurePerkType);
  protected readonly titleId = computed(() => `perk-${this.type()}`);
  protected readonly picture = computed(() => getPerkSrc(this.type()));
  protected readonly glow = computed(() => GLOWS[this.type()]);
  protected readonly isDiscount = computed(() => this.type().includes('DISCOUNT'));
  protected readonly control = computed(() => controlOf(this.perk(), this.blockedByPerk(), this.isCoachAccess()));
  private readonly isCanBeCoachUnlocked = computed(
    () => this.isCoachAccess() && COACH_UNLOCKABLE.includes(this.type()),
  );
  protected readonly canPay = computed(() => this.perksAvailable() > 0 || this.isCanBeCoachUnlocked());
  protected readonly unlockLabel = computed(() => {
    if (!this.descriptionLong()) return 'preferences.schedule.unlock';
    return this.canPay() ? 'perks.confirmUnlock' : 'perks.perksAvailable';
  });

  protected changeStyle(): void {
    this.descriptionLong.update((isOpen) => !isOpen);
  }

  protected unlockPerk(): void {
    if (!this.descriptionLong()) return this.descriptionLong.set(true);
    const isUnlocked = () =>
      this.perksService
        .getPerks(this.athleteId(), this.type())
        .pipe(map((perk) => perk.memberFeaturePerkStatus === 'UNLOCKED' || undefined));
    const request = this.perksService.unlockPerk(this.athleteId(), this.type());
    this.saving.run(() => this.saving.once.send<unknown>(this.type(), request, isUnlocked), {
      done: () => {
        this.openPerkPopUp();
        this.perk.update((perk) => ({ ...perk, memberFeaturePerkStatus: 'UNLOCKED' }));
        this.perkUnlocked.emit();
      },
      failed: (_text, cause) => this.messages.defaultErrorModalMessage(serverMessageOf(cause)),
    });
  }

  protected openPerkPopUp(): void {
    this.dialogs.open(PerkPopUpComponent, { inputs: { perk: this.perk() } });
  }
}
