import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationService } from '#core/language/translation.service';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import { EditCardComponent } from '#library/edit-card/edit-card.component';
import type { Topic } from './info/explanations';
import { InfoButtonComponent } from './info/info-button.component';

/** A row of an edit card with a choice between Yes and No. */
@Component({
  selector: 'app-yes-no-setting',
  imports: [HorizontalSwitchComponent, InfoButtonComponent, TranslatePipe],
  template: `
    <span>{{ label() }}<app-info [topic]="topic()" /></span>
    @if (card.editing()) {
      <lib-horizontal-switch
        [ariaLabel]="label()"
        [options]="options()"
        [selectedOption]="isOn()"
        (selectedOptionChange)="choose.emit($event)"
      />
    } @else {
      <b>{{ (isOn() ? 'yes' : 'no') | translate }}</b>
    }
  `,
  host: { class: 'setting' },
})
export class YesNoSettingComponent {
  private readonly texts = inject(TranslationService);
  protected readonly card = inject(EditCardComponent);

  /** The row's label, already translated. */
  readonly label = input.required<string>();
  readonly topic = input.required<Topic>();
  readonly isOn = input.required<boolean>();
  readonly choose = output<boolean>();

  protected readonly options = computed(() => [
    { value: true, displayValue: this.texts.instant('yes') },
    { value: false, displayValue: this.texts.instant('no') },
  ]);
}
