import { booleanAttribute, Component, computed, input } from '@angular/core';
import { feetAndInches, HEIGHT_RANGES, readFeetAndInches } from '#core/profile/body-measures';
import type { MeasurementSystem } from '#core/profile/profile.records';
import { MASKED_INPUT_PARTS, MaskedInputDirective } from './masked-input.directive';
import { maskNumber, readNumber } from './masks';

/** A field for a height or an arm span, in centimetres or in inches. By default, inches are typed as 5'09". */
@Component({
  selector: 'lib-height-input',
  imports: [MASKED_INPUT_PARTS],
  templateUrl: './masked-input.html',
  styleUrl: './masked-input.css',
})
export class HeightInputComponent extends MaskedInputDirective<number> {
  readonly system = input.required<MeasurementSystem>();
  /** Whether inches are typed as 69 rather than as 5'09". */
  readonly plainInches = input(false, { transform: booleanAttribute });
  /** The metric unit to show instead of "cm". */
  readonly metricUnit = input<string>(HEIGHT_RANGES.metric.unit);

  private readonly isMetric = computed(() => this.system() === 'metric');
  private readonly inFeet = computed(() => !this.isMetric() && !this.plainInches());

  protected pattern(): string {
    if (this.inFeet()) return `0'00"`;
    return `${this.isMetric() ? '000' : '00'} ${this.unit()}`;
  }

  protected mask(text: string): string {
    return this.inFeet() ? this.masks.feet(text) : maskNumber(text, this.isMetric() ? 3 : 2);
  }

  protected read(text: string): number | null {
    return this.inFeet() ? readFeetAndInches(text) : readNumber(text);
  }

  protected write(height: number | null): string {
    const inFeet = this.inFeet();
    if (height === null) return '';
    return inFeet ? feetAndInches(height) : String(height);
  }

  protected override unit(): string {
    if (this.inFeet()) return '';
    return this.isMetric() ? this.metricUnit() : HEIGHT_RANGES.standard.unit;
  }
}
