import { booleanAttribute, Component, input } from '@angular/core';
import { WEIGHT_RANGES } from '#core/profile/body-measures';
import type { MeasurementSystem } from '#core/profile/profile.records';
import { MASKED_INPUT_PARTS, MaskedInputDirective } from './masked-input.directive';
import { maskNumber, readNumber } from './masks';

/** A field for a body weight, in kilograms or in pounds. */
@Component({
  selector: 'lib-weight-input',
  imports: [MASKED_INPUT_PARTS],
  templateUrl: './masked-input.html',
  styleUrl: './masked-input.css',
})
export class WeightInputComponent extends MaskedInputDirective<number> {
  readonly system = input.required<MeasurementSystem>();
  /** How many decimals can be typed. */
  readonly decimals = input(3);
  /** Whether to omit the unit after a number of pounds. */
  readonly plainPounds = input(false, { transform: booleanAttribute });

  protected pattern(): string {
    return `000 ${this.unitWord()}`;
  }

  protected mask(text: string): string {
    return maskNumber(text, 3, this.decimals());
  }

  protected read(text: string): number | null {
    return readNumber(text);
  }

  protected write(weight: number | null): string {
    return String(weight ?? '');
  }

  protected override unit(): string {
    return this.plainPounds() && this.system() !== 'metric' ? '' : this.unitWord();
  }

  protected override keyboard(): string {
    return this.decimals() ? 'decimal' : 'numeric';
  }

  private unitWord(): string {
    return WEIGHT_RANGES[this.system() === 'metric' ? 'metric' : 'standard'].unit;
  }
}
