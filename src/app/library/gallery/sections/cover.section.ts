/*
 * Shows an overlay that stays visible, one that can be unlocked, and a video fed from a text
 * field. The field passes its address on `change`, so the player doesn't get each half-typed one.
 */
import { Component, signal } from '@angular/core';
import { OverlayComponent } from '../../overlay/overlay.component';
import { KorvidVideoComponent } from '../../video/korvid-video.component';

@Component({
  selector: 'lib-cover-section',
  imports: [KorvidVideoComponent, OverlayComponent],
  template: `
    <lib-overlay labelPosition="bottom-right" [visible]="true">
      <p class="empty figure">72</p>
    </lib-overlay>
    <lib-overlay
      label="Unlock"
      descriptionText="Strength sessions are a perk"
      [isUnlockBtn]="true"
      [visible]="locked()"
      (unlockClick)="locked.set(false)"
    >
      <p class="empty"><button type="button" class="btn btn-default" (click)="locked.set(true)">Lock again</button></p>
    </lib-overlay>
    <label class="field">
      <b>Address of a video</b>
      <span class="input"><input #address type="url" (change)="url.set(address.value)" /></span>
    </label>
    <lib-korvid-video [url]="url()" />
  `,
  host: { class: 'halves' },
})
export class CoverSection {
  /**
   * Cleared by the overlay's unlock button and set again by the button that lies beneath the
   * overlay.
   */
  protected readonly locked = signal(true);
  protected readonly url = signal('');
}
