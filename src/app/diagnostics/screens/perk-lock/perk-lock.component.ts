import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { OverlayComponent } from '#library/overlay/overlay.component';
import type { Perk } from './perk';

/** Covers its content while a perk is locked, and offers a button that leads to the perks. */
@Component({
  selector: 'app-perk-lock',
  imports: [OverlayComponent, TranslatePipe],
  template: `
    <lib-overlay
      [visible]="perk().status() === 'LOCKED' || (locksMeanwhile() && !perk().request.hasValue())"
      [isUnlockBtn]="true"
      [label]="label() | translate"
      [descriptionText]="description() | translate"
      (unlockClick)="router.navigateByUrl('/perks')"
    >
      <ng-content />
    </lib-overlay>
  `,
  styles: `
    :host {
      display: block;
    }
    lib-overlay > ::ng-deep .cover {
      place-self: center;
      gap: var(--s4);
      max-width: 420px;
      margin: var(--s3);
      padding: var(--s6) var(--s4);
      border-radius: var(--r3);
      background: var(--surface);
      box-shadow: var(--shadow-float);
    }
  `,
})
export class PerkLockComponent {
  protected readonly router = inject(Router);

  readonly perk = input.required<Perk>();
  /** Whether the lock is also visible while the perk's status is unknown. */
  readonly locksMeanwhile = input(false);
  /** `label` and `description` are message keys. */
  readonly label = input('diagnotics.swimform.unlockperk');
  readonly description = input.required<string>();
}
