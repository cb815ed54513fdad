import { signal } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import { firstValueFrom, type Observable } from 'rxjs';
import { isTrue } from '#core/flag';
import type { Bike, BikeCdaMatrix } from '#core/profile/profile.records';
import { typedNumber } from '#core/text';
import { DRAG_FIELDS, type DragField } from '../../bike-tables';
import { type DragTexts, dragTextsOf } from './bike-draft';

/**
 * The field for the drag area at 0° in the standard position. If the athlete types a value in it, all others are scaled
 * to it.
 */
export const HEAD_ON: DragField = 'standardCdaYaw0';

/** Fills the editor's ten drag fields with the back end's calculations. Only the latest calculation counts. */
export class DragCalculation {
  readonly calculating = signal(false);
  readonly hasFailed = signal(false);
  manuallyUpdated = false;
  baseCda: number | null = null;

  private turn = 0;
  private latest = Promise.resolve();

  constructor(
    private readonly fields: FieldTree<DragTexts>,
    private readonly ask: (cda: number | null) => Observable<BikeCdaMatrix>,
  ) {}

  startFrom(bike: Partial<Bike>): void {
    this.manuallyUpdated = isTrue(bike.manuallyUpdated);
    this.baseCda = bike.manualMatrix?.baseCda ?? null;
  }

  /** Calculates all ten values again: from the equipment or, if `manual`, scaled to the typed value at 0°. */
  calculate(manual = false): void {
    this.manuallyUpdated = manual;
    this.latest = this.request(manual ? this.valueOf(HEAD_ON) : null, []);
  }

  /** Brings the values up to date for a save. Returns false if the calculation has failed. */
  async settle(): Promise<boolean> {
    if (this.manuallyUpdated) {
      await this.idle();
      this.completeTypedValues();
    } else {
      this.calculate();
    }
    await this.idle();
    return !this.hasFailed();
  }

  private completeTypedValues(): void {
    // After a failure, only typed values are kept. The others belong to an earlier state of the form.
    const kept = DRAG_FIELDS.filter((field) => (this.hasFailed() ? this.fields[field]().dirty() : this.valueOf(field)));
    if (kept.length === DRAG_FIELDS.length && this.baseCda && !this.hasFailed()) return;
    this.latest = this.request(kept.includes(HEAD_ON) ? this.valueOf(HEAD_ON) : null, kept);
  }

  private async idle(): Promise<void> {
    while (this.calculating()) await this.latest;
  }

  private async request(cda: number | null, kept: DragField[]): Promise<void> {
    const turn = ++this.turn;
    const before = this.fields().value();
    this.calculating.set(true);
    this.hasFailed.set(false);
    const matrix = await firstValueFrom(this.ask(cda)).catch(() => undefined);
    if (turn !== this.turn) return;

    this.calculating.set(false);
    this.hasFailed.set(!matrix);
    const typedMeanwhile = DRAG_FIELDS.filter((field) => this.fields[field]().value() !== before[field]);
    if (matrix) this.setCalculations(matrix, [...kept, ...typedMeanwhile]);
  }

  private setCalculations(matrix: BikeCdaMatrix, kept: DragField[]): void {
    const texts = dragTextsOf(matrix);
    this.baseCda = matrix.baseCda ?? null;
    for (const field of DRAG_FIELDS.filter((each) => !kept.includes(each))) {
      const state = this.fields[field]();
      // Leave an invalid field marked as edited. Only edited fields are validated, and its new value may be invalid
      // too.
      if (state.invalid()) state.value.set(texts[field]);
      else state.reset(texts[field]);
    }
  }

  private valueOf(field: DragField): number | null {
    return typedNumber(this.fields[field]().value());
  }
}
