import { Component, forwardRef, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type ControlValueAccessor, FormControl, NG_VALUE_ACCESSOR } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { WritingSurfaceComponent } from './writing-surface.component';

/**
 * A form control for formatted text. Its value is markup, and the empty text while it holds nothing but blanks.
 * It is only a frame until it comes into view; the timer fills it for those who arrive by keyboard.
 */
@Component({
  selector: 'lib-rich-text-editor',
  imports: [TranslatePipe, WritingSurfaceComponent],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => RichTextEditorComponent), multi: true }],
  template: `
    @defer (on viewport; on timer(3s)) {
      <lib-writing-surface [control]="control" [label]="label()" [placeholder]="placeholder()" [resting]="resting()" />
    } @placeholder {
      <p class="muted">{{ placeholder() }}</p>
    } @error {
      <p role="alert">{{ 'lib.richText.notLoaded' | translate }}</p>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 0;
    }
    :host(:focus-within) {
      border-color: var(--text);
      box-shadow: 0 0 0 1px var(--text);
    }
    p {
      padding: 9px var(--s3);
    }
    .muted {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
  host: { class: 'input', '(focusin)': 'resting.set(false)', '(focusout)': 'onTouched?.()' },
})
export class RichTextEditorComponent implements ControlValueAccessor {
  /** The field's name for screen readers. */
  readonly label = input.required<string>();
  readonly placeholder = input('');

  protected readonly control = new FormControl('', { nonNullable: true });
  /** One line until it is first used. It does not fold again, which would move what the member is about to press. */
  protected readonly resting = signal(true);
  protected onTouched?: () => void;
  private onChange?: (html: string) => void;

  constructor() {
    this.control.valueChanges.pipe(takeUntilDestroyed()).subscribe((html) => this.onChange?.(html));
  }

  writeValue(html: string | null): void {
    if (html) this.resting.set(false);
    this.control.setValue(html ?? '', { emitEvent: false });
  }

  registerOnChange(onChange: (html: string) => void): void {
    this.onChange = onChange;
  }

  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }

  setDisabledState(disabled: boolean): void {
    this.control[disabled ? 'disable' : 'enable']({ emitEvent: false });
  }
}
