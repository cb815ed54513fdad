import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { IconName } from '../icons/icon-names';
import { IconComponent } from '../icons/icon.component';
import type { DisplayModal } from './dialog.service';

export type ModalType = 'warning' | 'error' | 'success' | 'info' | 'loading';

const LOOKS: Record<ModalType, { button: string; icon?: IconName; color?: string }> = {
  warning: { button: 'btn-warning', icon: 'alert-triangle', color: 'var(--warning)' },
  error: { button: 'btn-danger', icon: 'circle-x', color: 'var(--danger)' },
  success: { button: 'btn-success', icon: 'circle-check', color: 'var(--success)' },
  info: { button: 'btn-success' },
  loading: { button: 'btn-default' },
};

/** A dialog that asks a question, shows the progress of a request or reports its result. */
@Component({
  selector: 'app-confirmation-modal',
  imports: [IconComponent, TranslatePipe],
  template: `
    @if (look().icon; as icon) {
      <svg [appIcon]="icon" [style.color]="look().color" />
    } @else if (modalType() === 'loading') {
      <span class="spinner"></span>
    }
    <h2>{{ modalTitle() || ('action.confirm' | translate) }}</h2>
    @if (message()) {
      <p [innerHTML]="message()"></p>
    }
    <footer>
      @if (modalType() === 'warning') {
        <button type="button" class="btn btn-default" (click)="decision(false)">
          {{ cancelBtnTxt() || ('action.cancel' | translate) }}
        </button>
      } @else if (cancelBtnEnabled()) {
        <button type="button" class="btn btn-default" (click)="decision(false)">
          {{ 'action.dismiss' | translate }}
        </button>
      }
      @if (modalType() === 'loading') {
        <span class="btn" [class]="btnClass()" role="status" [attr.aria-label]="'dialog.pleaseWait' | translate">
          <span class="waiting"><i></i><i></i><i></i></span>
        </span>
      } @else if (successBtnTxt() !== 'noButton') {
        <button type="button" class="btn" [class]="btnClass()" (click)="decision(true)">
          {{ successBtnTxt() || ('action.confirm' | translate) }}
        </button>
      }
    </footer>
  `,
  styles: `
    p {
      overflow-wrap: anywhere;
    }
    :host > footer {
      flex-wrap: wrap;
    }
    :host > footer:empty {
      display: none;
    }
    :host > footer > .btn {
      min-width: fit-content;
    }
  `,
})
export class ConfirmationModalComponent {
  readonly displayModal = input<DisplayModal>();
  readonly modalType = input<ModalType>('warning');
  readonly modalTitle = input<string>();
  /** The message as HTML, which Angular sanitises. Pass text from members or the server through `escapeHtml` first. */
  readonly message = input<string>();
  /** The text of the confirm button. "noButton" removes the button. */
  readonly successBtnTxt = input<string>();
  readonly successBtnClass = input<string>();
  /** The text of a warning's cancel button. */
  readonly cancelBtnTxt = input<string>();
  readonly cancelBtnEnabled = input(false);
  /** Emits whether the member has confirmed. Emits nothing if a click outside the dialog or Escape closes it. */
  readonly confirmation = output<boolean>();

  protected readonly look = computed(() => LOOKS[this.modalType()]);
  protected readonly btnClass = computed(() => this.successBtnClass() || this.look().button);

  decision(confirmed: boolean): void {
    this.confirmation.emit(confirmed);
    this.closeModal();
  }

  closeModal(): void {
    this.displayModal()?.hide();
  }
}
