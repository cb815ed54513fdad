import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogService } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { EXPLANATIONS, type Topic } from './explanations';
import { InfoModalComponent } from './info-modal.component';

/** The button after a setting's name. It opens an explanation of the setting. */
@Component({
  selector: 'app-info',
  imports: [IconComponent, TranslatePipe],
  template: `
    <button
      type="button"
      class="btn btn-help"
      [attr.aria-label]="'preferences.about' | translate: { name: explanations[topic()].title | translate }"
      (click)="explain()"
    >
      <svg appIcon="info-circle" />
    </button>
  `,
  // The word joiner (U+2060) prevents a line break before the button.
  styles: `
    :host {
      white-space: nowrap;
    }
    :host::before {
      content: '\\2060' / '';
    }
  `,
})
export class InfoButtonComponent {
  private readonly dialogs = inject(DialogService);

  readonly topic = input.required<Topic>();

  protected readonly explanations = EXPLANATIONS;

  protected explain(): void {
    this.dialogs.open(InfoModalComponent, { inputs: { explanation: EXPLANATIONS[this.topic()] } });
  }
}
