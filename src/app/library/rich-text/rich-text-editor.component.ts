import { Component, computed, effect, input, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { TextboxControlValueAccessorDirective } from '../field/textbox-control-value-accessor.directive';
import { WritingSurfaceComponent } from './writing-surface.component';

/**
 * A field for formatted text. Its value is markup, or an empty string if it contains only spaces. The editor is loaded
 * when the field comes into view, and after 3 seconds at the latest, for members who reach it by keyboard.
 */
@Component({
  selector: 'lib-rich-text-editor',
  imports: [TranslatePipe, WritingSurfaceComponent],
  template: `
    @defer (on viewport; on timer(3s)) {
      <lib-writing-surface [control]="control" [aria]="aria()" [placeholder]="placeholder()" [resting]="resting()" />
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
  host: { class: 'input', '(focusin)': 'resting.set(false)' },
})
export class RichTextEditorComponent extends TextboxControlValueAccessorDirective<string> {
  /** The field's name for screen readers, outside a `<lib-field>`. */
  readonly label = input<string>();
  readonly placeholder = input('');

  /** Exchanges the text with the editor library, through Angular's reactive forms. */
  protected readonly control = new FormControl('', { nonNullable: true });
  /**
   * Whether the editor is still a single line without a toolbar. It expands when it is focused or gets text. It doesn't
   * collapse again, since that would move what the member is about to press.
   */
  protected readonly resting = signal(true);
  protected readonly aria = computed(() => ({
    'aria-label': this.label() ?? this.ariaLabel(),
    'aria-labelledby': this.label() ? null : this.labelId(),
    'aria-describedby': this.descriptionIds(),
    'aria-invalid': this.looksWrong() ? 'true' : null,
    'aria-required': this.required() ? 'true' : null,
  }));

  constructor() {
    super();
    this.control.valueChanges.pipe(takeUntilDestroyed()).subscribe((html) => {
      // Ignore an unchanged text: the control emits it again when the editor library has started.
      if (html !== (this.current() ?? '')) this.report(html);
    });
    effect(() => {
      const html = this.current() ?? '';
      const disabled = this.disabled();
      untracked(() => this.show(html, disabled));
    });
  }

  private show(html: string, disabled: boolean): void {
    if (html) this.resting.set(false);
    if (html !== this.control.value) this.control.setValue(html, { emitEvent: false });
    if (disabled !== this.control.disabled) this.control[disabled ? 'disable' : 'enable']({ emitEvent: false });
  }
}
