import { Component, input } from '@angular/core';
import { MASKED_INPUT_PARTS, MaskedInputDirective } from './masked-input.directive';
import { maskNumber } from './masks';

/** A field for the feet or the inches of a height that is entered in two fields. */
@Component({
  selector: 'lib-height-part-input',
  imports: [MASKED_INPUT_PARTS],
  templateUrl: './masked-input.html',
  styleUrl: './masked-input.css',
})
export class HeightPartInputComponent extends MaskedInputDirective<number> {
  readonly measuredIn = input.required<'ft' | 'in'>();

  protected pattern(): string {
    return `0 ${this.unit()}`;
  }

  protected mask(text: string): string {
    return maskNumber(text, this.unit() === 'ft' ? 1 : 2);
  }

  protected read(text: string): number | null {
    return /^\d+\.?$/.test(text) ? Number(text) : null;
  }

  protected write(part: number | null): string {
    return String(part ?? '');
  }

  protected override unit(): string {
    return this.measuredIn();
  }
}
