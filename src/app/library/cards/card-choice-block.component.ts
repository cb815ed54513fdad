import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { type CardIcon, drawingOf } from './card-icon';

export interface CardChoiceItem<Key = unknown> {
  images: readonly CardIcon[];
  /** `title` and `description` are message keys. */
  title: string;
  description: string;
  key: Key;
}

/** A column of large cards. It emits the key of each card that is pressed, and keeps no selection. */
@Component({
  selector: 'lib-card-choice-block',
  imports: [IconComponent, TranslatePipe],
  template: `
    @for (item of items(); track $index) {
      <button
        type="button"
        class="choice is-tall"
        [class]="cardCSSClass()"
        (click)="onCardChoiceBlockClick.emit(item.key)"
      >
        <span class="row">
          @for (image of item.images; track $index) {
            @if (drawingOf(image); as icon) {
              <span class="disc"><svg [appIcon]="icon" /></span>
            }
          }
        </span>
        <span class="main">
          <b>{{ item.title | translate }}</b>
          {{ item.description | translate }}
        </span>
      </button>
    }
  `,
  styles: `
    .row:empty {
      display: none;
    }
    .disc {
      width: var(--s7);
      height: var(--s7);
    }
  `,
  host: { class: 'stack', '[class]': 'layoutCSSClass()' },
})
export class CardChoiceBlockComponent<Key> {
  readonly items = input<readonly CardChoiceItem<Key>[]>();
  readonly layoutCSSClass = input('');
  readonly cardCSSClass = input('');
  readonly onCardChoiceBlockClick = output<Key>();

  protected readonly drawingOf = drawingOf;
}
