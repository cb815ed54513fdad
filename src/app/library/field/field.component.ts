import { _IdGenerator } from '@angular/cdk/a11y';
import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  contentChildren,
  ElementRef,
  forwardRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { FORM_FIELD } from '@angular/forms/signals';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { FieldFrame } from './field-frame';
import { MousePress } from './mouse-press';
import { messageOf } from './rules';

const PLAIN = 'input, textarea, select';
/**
 * The controls that a click on the label focuses. Radio buttons and checkboxes aren't among them, since the click would
 * also tick them.
 */
const LABELLED = 'input:not([type=radio], [type=checkbox]), textarea, select, button.input';

/**
 * Shows a label, a hint and an error around the control that has `[formField]`, and links them to it. A native `input`,
 * `textarea` or `select` is put into the design kit's box, together with a `.suffix` or `.btn-icon` beside it.
 */
@Component({
  selector: 'lib-field',
  imports: [IconComponent],
  providers: [{ provide: FieldFrame, useExisting: forwardRef(() => FieldComponent) }],
  host: { class: 'field', '[class.has-error]': 'showsError()', '(beforeinput)': 'stopTyping($event)' },
  template: `
    @if (label()) {
      <label [id]="id + '-label'" [attr.for]="controlId()" [class.visually-hidden]="hideLabel()">{{ label() }}</label>
    }
    <div class="input box">
      <ng-content select="input, textarea, select, .suffix, .btn-icon" />
      <svg class="arrow" appIcon="chevron-down" />
    </div>
    <ng-content />
    @if (hint()) {
      <span class="hint" [id]="id + '-hint'">{{ hint() }}</span>
    }
    <span class="error" aria-live="polite" [id]="id + '-error'" [class.visually-hidden]="!showsError()">{{
      shownError()
    }}</span>
  `,
  styles: `
    :host {
      position: relative;
      align-content: start;
    }
    .box:has(> .arrow:only-child),
    .arrow {
      display: none;
    }
    :host ::ng-deep .box > select + .arrow {
      display: block;
    }
  `,
})
export class FieldComponent implements FieldFrame {
  /**
   * The name of the field. Like the hint, it must already be translated. Omit it only around a checkbox, which has its
   * own label.
   */
  readonly label = input('');
  /** Whether the label is only for screen readers. */
  readonly hideLabel = input(false, { transform: booleanAttribute });
  readonly hint = input<string>();
  /** An error that the form doesn't know of, as a string or a message key. It is shown immediately. */
  readonly error = input<string | false | null>();
  /**
   * When to show the form's errors: "leaving" waits until the member has left the field, "typing" shows them from the
   * first change on.
   */
  readonly errorsOn = input<'leaving' | 'typing' | 'never'>('leaving');

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly translation = inject(TranslationService);
  private readonly controls = contentChildren(FORM_FIELD, { descendants: true });

  protected readonly id = inject(_IdGenerator).getId('field-');
  protected readonly controlId = signal<string | null>(null);
  protected readonly shownError = inject(MousePress).steady(() => this.errorText());

  readonly showsError = computed(() => !!this.shownError());
  readonly labelledBy = computed(() => (this.label() ? `${this.id}-label` : null));
  readonly describedBy = computed(
    () => [this.hint() && `${this.id}-hint`, this.showsError() && `${this.id}-error`].filter(Boolean).join(' ') || null,
  );

  constructor() {
    afterRenderEffect(() => {
      this.tiePlainControls();
      const control = this.host.querySelector(LABELLED);
      this.controlId.set(control && (control.id ||= `${this.id}-control`));
    });
  }

  /** Stops typing at the maximum length. A longer text that is pasted or dictated stays, and shows an error. */
  protected stopTyping(event: InputEvent): void {
    const { type, value, selectionStart, selectionEnd } = event.target as HTMLInputElement;
    const control = this.controls().find(({ element }) => element.contains(event.target as Node));
    // In a single line, Enter also announces a line break. There it sends the form.
    const isKey = event.data?.length === 1 || (event.inputType === 'insertLineBreak' && type === 'textarea');
    const isFull = value?.length >= (control?.state().maxLength?.() ?? Infinity);
    if (isKey && isFull && selectionStart !== null && selectionStart === selectionEnd) event.preventDefault();
  }

  private errorText(): string {
    const given = this.error();
    if (given) return this.translation.instant(given);
    if (this.errorsOn() === 'never') return '';
    const [error] = this.controls()
      .map((control) => control.state())
      .filter((field) => field.touched() || (this.errorsOn() === 'typing' && field.dirty()))
      .flatMap((field) => field.errorSummary())
      // Text that can't be parsed leaves the value empty. Show the parse error then, not "required".
      .sort((one, other) => Number(other.kind === 'parse') - Number(one.kind === 'parse'));
    return error ? this.translation.instant(messageOf(error), { ...error }) : '';
  }

  /** Links native controls to the hint and the error. The library's widgets use `FieldFrame` for this. */
  private tiePlainControls(): void {
    const attributes = { 'aria-describedby': this.describedBy(), 'aria-invalid': this.showsError() ? 'true' : null };
    const bound = this.controls().map(({ element }) => element);
    for (const control of [...bound, ...this.host.querySelectorAll(':scope > .box > *')]) {
      if (!control.matches(PLAIN)) continue;
      // This attribute, which `maxLength()` sets, would cut a pasted text off without a word.
      control.removeAttribute('maxlength');
      for (const [name, value] of Object.entries(attributes))
        if (value) control.setAttribute(name, value);
        else control.removeAttribute(name);
    }
  }
}
