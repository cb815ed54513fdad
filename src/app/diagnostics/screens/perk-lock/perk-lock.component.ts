import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { OverlayComponent } from '#library/overlay/overlay.component';
import type { Perk } from './perk';

/** Veils its content while a perk is locked, under a button that leads to the perks. */
@Component({
  selector: 'app-perk-lock',
  imports: [LoadErrorComponent, OverlayComponent, TranslatePipe],
  template: `
    @if (perk().request.error()) {
      <lib-load-error (retry)="perk().request.reload()" />
    }
    <!-- Hidden, not removed: a chart that starts outside the page finds neither its size nor its colours. -->
    <div [hidden]="perk().request.error()">
      <lib-overlay
        [visible]="perk().status() === 'LOCKED' || (locksMeanwhile() && perk().request.isLoading())"
        [isUnlockBtn]="true"
        [label]="label() | translate"
        [descriptionText]="description() | translate"
        (unlockClick)="router.navigateByUrl('/perks')"
      >
        <ng-content />
      </lib-overlay>
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
    div > lib-overlay > ::ng-deep .cover > b {
      max-width: 36em;
      padding: var(--s4);
      border-radius: var(--r3);
      background: var(--surface);
      box-shadow: var(--shadow-float);
    }
  `,
})
export class PerkLockComponent {
  protected readonly router = inject(Router);

  readonly perk = input.required<Perk>();
  /** The lock also shows until the perk's status is known. */
  readonly locksMeanwhile = input(false);
  /** Message keys. */
  readonly label = input('diagnotics.swimform.unlockperk');
  readonly description = input.required<string>();
}
