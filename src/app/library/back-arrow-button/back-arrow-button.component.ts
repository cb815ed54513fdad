import { Component, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';

/** A back button in the top left corner of the nearest positioned element, usually a dialog. */
@Component({
  selector: 'lib-back-arrow-button',
  imports: [IconComponent, TranslatePipe],
  template: `
    <button
      type="button"
      class="btn btn-icon"
      [attr.aria-label]="'action.back' | translate"
      (mousedown)="onMouseDown($event)"
      (click)="onClick($event)"
    >
      <svg appIcon="arrow-left" />
    </button>
  `,
  styles: ':host { position: absolute; top: var(--s3); left: var(--s3); }',
})
export class BackArrowButtonComponent {
  readonly onBack = output();

  /**
   * Emits as soon as the mouse button is pressed. The press takes the focus from a field, so the layout may change and
   * move this button away before the mouse button is released.
   */
  protected onMouseDown({ button }: MouseEvent): void {
    if (button === 0) this.onBack.emit();
  }

  /** Handles only clicks without a `mousedown`, such as from the keyboard. Their `detail` is 0. */
  protected onClick({ detail }: MouseEvent): void {
    if (detail === 0) this.onBack.emit();
  }
}
