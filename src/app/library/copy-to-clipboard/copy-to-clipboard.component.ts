import { Clipboard } from '@angular/cdk/clipboard';
import { Component, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { ToastService } from '#core/toast/toast.service';
import { CustomTooltipDirective } from '../tooltip/custom-tooltip.directive';

@Component({
  selector: 'lib-copy-to-clipboard',
  imports: [CustomTooltipDirective, IconComponent, TranslatePipe],
  template: `
    @let confirmation = copied() ? ('action.copiedToClipboard' | translate) : '';
    <span>{{ label() }}</span>
    <button
      type="button"
      class="btn btn-icon"
      [attr.aria-label]="'clipboard.copy' | translate: { label: label() }"
      [customTooltip]="confirmation"
      [isOpen]="copied()"
      (events)="$event === 'hidden' && copied.set(false)"
      (click)="copy()"
    >
      <svg appIcon="copy" />
    </button>
    <span class="visually-hidden" role="status">{{ confirmation }}</span>
  `,
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      gap: var(--s1);
    }
    .btn {
      flex: none;
    }
  `,
})
export class CopyToClipboardComponent {
  private readonly clipboard = inject(Clipboard);
  private readonly toasts = inject(ToastService);
  private readonly texts = inject(TranslationService);

  /** The text beside the button, already translated. */
  readonly label = input('');
  readonly valueToCopy = input.required<string>();
  /** The confirmation disappears this long after a press, even if the pointer stays on the button. */
  readonly confirmationMs = input<number>();

  protected readonly copied = signal(false);

  protected copy(): void {
    this.copied.set(this.clipboard.copy(this.valueToCopy()));
    if (!this.copied()) this.toasts.show(this.texts.instant('clipboard.failed'), 'error');
    else if (this.confirmationMs()) setTimeout(() => this.copied.set(false), this.confirmationMs());
  }
}
