import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../icons/icon.component';
import type { DisplayModal } from './dialog.service';

/** A dialog that reports an error. Its message is plain text, so a message from the server needn't be escaped. */
@Component({
  selector: 'lib-confirmation-modal-v2',
  imports: [IconComponent, TranslatePipe],
  template: `
    <header class="head">
      <h2>{{ title() }}</h2>
      <button type="button" class="btn btn-icon" [attr.aria-label]="'action.close' | translate" (click)="onClose()">
        <svg appIcon="x" />
      </button>
    </header>
    <p>{{ message() }}</p>
    @if (showSupportButton()) {
      <footer>
        <button type="button" class="btn btn-danger" (click)="onContactSupport()">
          {{ 'lib.confirmationModalV2.contactSupport' | translate }}
        </button>
      </footer>
    }
  `,
  styles: 'p { overflow-wrap: anywhere; white-space: pre-line; }',
  host: { '[class]': '"is-" + type()' },
})
export class ConfirmationModalV2Component {
  readonly displayModal = input<DisplayModal>();
  readonly type = input('error');
  readonly title = input<string>();
  readonly message = input<string>();
  readonly close = output();
  readonly contactSupport = output();

  protected readonly showSupportButton = computed(() => this.type() === 'error');

  onClose(): void {
    this.close.emit();
    this.displayModal()?.hide();
  }

  onContactSupport(): void {
    this.contactSupport.emit();
    this.displayModal()?.hide();
  }
}
