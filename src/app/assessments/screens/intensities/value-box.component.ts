import { afterRenderEffect, Component, type ElementRef, input, model, output, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';

/** A named value that turns into a field when it is pressed. */
@Component({
  selector: 'app-value-box',
  imports: [IconComponent, TranslatePipe],
  template: `
    @if (isEditing()) {
      <label class="readout" [title]="'trainingIntensities.clickToEdit' | translate">
        {{ label() }} <i aria-hidden="true">|</i>
        <input
          #field
          type="text"
          autocomplete="off"
          enterkeyhint="done"
          [id]="fieldId()"
          [attr.inputmode]="takesMinus() ? null : 'numeric'"
          [attr.aria-invalid]="!!error()"
          [attr.aria-describedby]="fieldId() + '-error'"
          [value]="value()"
          [style.--length]="value().length"
          (beforeinput)="limit($event, field)"
          (input)="value.set(field.value)"
          (blur)="left.emit()"
          (keydown.enter)="field.blur()"
        />
        <b>{{ unit() }}</b>
      </label>
    } @else {
      <button type="button" class="readout" [attr.aria-describedby]="fieldId() + '-error'" (click)="edit.emit()">
        {{ label() }} <i aria-hidden="true">|</i>
        <b>{{ value() ? value() + unit() : '-' }}</b>
        <svg class="icon-sm" appIcon="pencil" />
      </button>
    }
    <p class="error" aria-live="polite" [id]="fieldId() + '-error'">{{ error() }}</p>
  `,
  styles: `
    input + b {
      white-space: pre;
    }
    .error:not(:empty) {
      padding: var(--s1) var(--s3);
      font: var(--type-small);
      color: var(--danger-strong);
    }
  `,
})
export class ValueBoxComponent {
  readonly label = input.required<string>();
  readonly fieldId = input.required<string>();
  readonly unit = input.required<string>();
  /** How many characters can be typed. */
  readonly length = input.required<number>();
  readonly takesMinus = input(false);
  readonly isEditing = input(false);
  readonly error = input<string>();
  readonly value = model.required<string>();
  readonly edit = output();
  readonly left = output();

  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');

  constructor() {
    afterRenderEffect(() => {
      this.field()?.nativeElement.focus();
      this.field()?.nativeElement.select();
    });
  }

  /** Limits typing to `length` characters. Unlike `maxlength`, this doesn't cut pasted text. */
  protected limit(event: InputEvent, { value, selectionStart, selectionEnd }: HTMLInputElement): void {
    const adds = event.inputType === 'insertText' && selectionStart === selectionEnd;
    if (adds && value.length >= this.length()) event.preventDefault();
  }
}
