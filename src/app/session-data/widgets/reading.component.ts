import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { withDecimalMark } from '#core/language/decimal-mark.pipe';
import { TranslationService } from '#core/language/translation.service';
import type { Reading } from '../measures';

/** A value with its unit, or "No Data". With `isDashed`, a dash replaces that text, for tables with many values. */
@Component({
  selector: 'app-reading',
  imports: [TranslatePipe],
  template: `
    @let unit = value().unit;
    @if (!text()) {
      @if (isDashed()) {
        <span class="muted" aria-hidden="true">–</span>
      }
      <span [class]="isDashed() ? 'visually-hidden' : 'muted'">{{ 'sessionStats.noData' | translate }}</span>
    } @else if (!unit || unit === '°') {
      <ng-container>{{ text() }}{{ unit }}</ng-container>
    } @else {
      <ng-container>{{ text() }}&ngsp;</ng-container><span class="unit">{{ unit }}</span>
    }
  `,
  styles: `
    :host {
      position: relative;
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
  readonly isDashed = input(false, { transform: booleanAttribute });

  protected readonly text = computed(() => withDecimalMark(this.value().text, this.language()));
}
