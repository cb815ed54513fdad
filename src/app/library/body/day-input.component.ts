import { Component, computed, inject, input } from '@angular/core';
import { TranslationService } from '#core/language/translation.service';
import { dateOrderNamed } from '#core/time/date-order';
import { type Day, readDay, writeDay } from '#core/time/days';
import { MASKED_INPUT_PARTS, MaskedInputDirective } from './masked-input.directive';

/** A field for a date that is faster to type than to pick, such as a date of birth. */
@Component({
  selector: 'lib-day-input',
  imports: [MASKED_INPUT_PARTS],
  templateUrl: './masked-input.html',
  styleUrl: './masked-input.css',
})
export class DayInputComponent extends MaskedInputDirective<Day> {
  /** "MM/DD/YYYY" or "DD/MM/YYYY", as provided by `injectDatePattern()`. */
  readonly dateFormat = input.required<string>();

  private readonly translation = inject(TranslationService);
  private readonly order = computed(() => dateOrderNamed(this.dateFormat()));

  protected pattern(): string {
    return this.dateFormat();
  }

  protected mask(text: string): string {
    return this.masks.day(text);
  }

  protected read(text: string): Day | null {
    return /\/[12]\d{3}$/.test(text) ? readDay(text, this.order()) : null;
  }

  protected write(day: Day | null): string {
    const form = this.order();
    return day ? writeDay(day, form) : '';
  }

  protected override unreadable(): string {
    const lead = this.translation.instant('profile.validationMsg.formatError');
    return `${lead} ${this.dateFormat()}.`;
  }
}
