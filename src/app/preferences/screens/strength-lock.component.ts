import { Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { answerOf } from '#core/http/answer-of';
import { retriedResource } from '#core/http/retried-resource';
import { LocalstorageService } from '#core/session/localstorage.service';
import { PerksService } from '#gamification/perks.service';
import { OverlayComponent } from '#library/overlay/overlay.component';

/** Covers the choice of strength sessions while their perk is locked, with a button that opens the perks page. */
@Component({
  selector: 'app-strength-lock',
  imports: [OverlayComponent],
  template: `
    <lib-overlay
      [attr.lang]="isStrengthUnlocked() ? null : 'en'"
      [visible]="!isStrengthUnlocked()"
      [isUnlockBtn]="true"
      [label]="label()"
      (unlockClick)="unlockStrength()"
    >
      <ng-content />
    </lib-overlay>
  `,
})
export class StrengthLockComponent {
  private readonly perks = inject(PerksService);
  private readonly session = inject(LocalstorageService);
  private readonly router = inject(Router);

  /** The button's label, in English. */
  readonly label = input.required<string>();

  private readonly perk = answerOf(
    retriedResource({ stream: () => this.perks.getPerks(this.session.getMemberId(), 'STRENGTH_SESSIONS') }),
  );
  /**
   * Whether strength sessions can be chosen. Only the perk status "LOCKED" prevents it: for other statuses, such as
   * "LOCKED_BY_LEVEL", the back end checks the choice when the profile is saved.
   */
  protected readonly isStrengthUnlocked = computed(() => this.perk()?.memberFeaturePerkStatus !== 'LOCKED');

  protected unlockStrength(): void {
    void this.router.navigate(['/perks']);
  }
}
