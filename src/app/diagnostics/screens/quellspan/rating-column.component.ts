import { Component, computed, type ElementRef, input, output, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import type { QuellspanRatings, RatingKey } from '../../quellspan/quellspan.records';
import { labelOf, ratingInForce } from '../../quellspan/ratings';

/**
 * One rating as a bar. An acting coach can raise or lower it, and sees a warning sign if it differs from Korvid's
 * default.
 */
@Component({
  selector: 'app-rating-column',
  imports: [IconComponent, TranslatePipe],
  template: `
    @let name = sport() + ' ' + label();
    <span class="label name">
      {{ label() }}
      @if (showsMark() && value() !== ownValue()) {
        @let note = 'Korvid Default: ' + ownValue();
        <button
          type="button"
          #mark
          class="mark"
          lang="en"
          [attr.aria-label]="note"
          (pointerenter)="onHover($event, true)"
          (pointerleave)="onHover($event, false)"
          (click)="isNoteOpen.set(!isNoteOpen())"
        >
          <svg class="icon-sm" appIcon="alert-triangle" />
          @if (isNoteOpen()) {
            <span class="tooltip">{{ note }}</span>
          }
        </button>
      }
    </span>
    <div
      class="track"
      role="meter"
      aria-valuemin="0"
      aria-valuemax="10"
      [attr.aria-valuenow]="value()"
      [attr.aria-label]="name"
    >
      <i [style.height.%]="10 * value()"></i>
    </div>
    <div class="value">
      @if (isEditing()) {
        <button
          type="button"
          class="btn btn-default btn-icon"
          [attr.aria-label]="'lib.quellspan.lower' | translate: { name }"
          [disabled]="isSaving()"
          (click)="step.emit(false)"
        >
          <svg class="icon-sm" appIcon="minus" />
        </button>
      }
      <b aria-live="polite">{{ value() }}</b>
      @if (isEditing()) {
        <button
          type="button"
          class="btn btn-default btn-icon"
          [attr.aria-label]="'lib.quellspan.raise' | translate: { name }"
          [disabled]="isSaving()"
          (click)="step.emit(true)"
        >
          <svg class="icon-sm" appIcon="plus" />
        </button>
      }
    </div>
  `,
  styleUrl: './rating-column.component.css',
  host: { '(document:click)': 'closeUnlessOnMark($event)' },
})
export class RatingColumnComponent {
  private readonly mark = viewChild<ElementRef<HTMLElement>>('mark');

  readonly ratings = input.required<QuellspanRatings>();
  readonly key = input.required<RatingKey>();
  /** The discipline's name, for screen readers. */
  readonly sport = input.required<string>();
  readonly showsMark = input(false);
  readonly isEditing = input(false);
  readonly isSaving = input(false);
  /** Emits true to raise the rating, and false to lower it. */
  readonly step = output<boolean>();

  protected readonly label = computed(() => labelOf(this.key()));
  protected readonly value = computed(() => ratingInForce(this.ratings(), this.key()));
  protected readonly ownValue = computed(() => Number(this.ratings()[this.key()]) || 0);
  protected readonly isNoteOpen = signal(false);

  /**
   * Shows the note while the mouse is over its button. Ignores a finger: its "pointerenter" would open the note, and
   * the click that follows would close it again.
   */
  protected onHover({ pointerType }: PointerEvent, isOver: boolean): void {
    if (pointerType === 'mouse') this.isNoteOpen.set(isOver);
  }

  protected closeUnlessOnMark({ target }: Event): void {
    if (!this.mark()?.nativeElement.contains(target as Node)) this.isNoteOpen.set(false);
  }
}
