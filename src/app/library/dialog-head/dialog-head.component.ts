import { Component, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';

/** The title row of a dialog or a sheet: the projected heading and a close button. */
@Component({
  selector: 'lib-dialog-head',
  imports: [IconComponent, TranslatePipe],
  template: `
    <ng-content />
    <button type="button" class="btn btn-icon" [attr.aria-label]="'action.close' | translate" (click)="close.emit()">
      <svg appIcon="x" />
    </button>
  `,
  styles: 'button { flex: none; }',
  host: { class: 'head' },
})
export class DialogHeadComponent {
  readonly close = output();
}
