import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { formatNumber } from '#core/language/localized-number.pipe';
import { TranslationService } from '#core/language/translation.service';
import type { Reading } from '../measures';

/** The figures of a recording have the language's decimal mark, and none for thousands. */
export const withDecimalMark = (text: string, language: string): string =>
  text.replace(/(\d)\.(?=\d)/g, `$1${formatNumber(0, language, 1).charAt(1)}`);

/** A value with its unit, or "No Data". */
@Component({
  selector: 'app-reading',
  imports: [TranslatePipe],
  template: `
    @let unit = value().unit;
    @if (!text()) {
      <span class="muted">{{ 'sessionStats.noData' | translate }}</span>
    } @else if (!unit || unit === '°') {
      <ng-container>{{ text() }}{{ unit }}</ng-container>
    } @else {
      <ng-container>{{ text() }}&ngsp;</ng-container><span class="unit">{{ unit }}</span>
    }
  `,
  styles: `
    :host {
      white-space: nowrap;
    }
    .unit {
      margin: 0;
    }
    .muted {
      font: var(--type-small);
    }
  `,
})
export class ReadingComponent {
  private readonly language = inject(TranslationService).language;

  readonly value = input.required<Reading>();

  protected readonly text = computed(() => withDecimalMark(this.value().text, this.language()));
}
