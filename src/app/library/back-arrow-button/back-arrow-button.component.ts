import { Component, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';

/** In the top left corner of the nearest positioned block, as a rule a dialog. */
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

  /** On the press: the blur of a field can move the button away before the release. */
  protected onMouseDown({ button }: MouseEvent): void {
    if (button === 0) this.onBack.emit();
  }

  /** A click that no press came before is the keyboard's. */
  protected onClick({ detail }: MouseEvent): void {
    if (detail === 0) this.onBack.emit();
  }
}
