import { Component, computed, input } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { FieldComponent } from '#library/field/field.component';
import { InputWithSuffixComponent } from '#library/input-with-suffix/input-with-suffix.component';
import { HelpBubbleComponent } from '#library/speech-bubble/help-bubble.component';
import { FIELD_KINDS, type Question } from './entry-tables';

@Component({
  selector: 'lib-entry-question',
  imports: [FieldComponent, FormField, HelpBubbleComponent, InputWithSuffixComponent, TranslatePipe],
  template: `
    @let asked = question();
    <div class="title">
      <h3>{{ asked.title | translate }}</h3>
      @if (asked.help) {
        <lib-help-bubble [content]="asked.help | translate" />
      }
    </div>
    <p>{{ asked.description | translate: asked.parameters }}</p>
    <lib-field hideLabel errorsOn="typing" [label]="asked.title | translate">
      <lib-input-with-suffix
        rightJustifiedType="icon"
        [formField]="field()"
        [inputId]="asked.inputId"
        [type]="kind().type"
        [includeHour]="kind().includeHour"
        [textPlaceHolder]="kind().placeholder"
        [rightJustifiedValue]="kind().icon"
        [suffix]="asked.suffix"
        [showSuffixInPlaceholder]="false"
        (beforeinput)="refuseAllButDigits($event)"
        (keyup)="field()().markAsTouched()"
      />
    </lib-field>
  `,
  styles: `
    .title {
      display: flex;
      align-items: center;
    }
    h3 {
      font: var(--type-strong);
    }
    lib-help-bubble {
      margin-block: calc(-1 * var(--s3));
    }
    p {
      margin: var(--s1) 0 var(--s2);
      font: var(--type-small);
      color: var(--text-soft);
    }
  `,
})
export class EntryQuestionComponent {
  readonly question = input.required<Question>();
  readonly field = input.required<FieldTree<string>>();

  protected readonly kind = computed(() => FIELD_KINDS[this.question().kind]);

  /**
   * Rejects characters other than digits and colons in a time field, whose input mask only handles what is typed at the
   * end. The mask takes off the spaces around a pasted time.
   */
  protected refuseAllButDigits(edit: InputEvent): void {
    if (this.kind().type === 'time' && edit.data && !/^\s*[\d:]+\s*$/.test(edit.data)) edit.preventDefault();
  }
}
