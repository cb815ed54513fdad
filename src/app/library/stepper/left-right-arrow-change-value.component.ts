import {
  afterNextRender,
  Component,
  computed,
  type ElementRef,
  inject,
  Injector,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { formatDuration } from '#core/time/format-duration';
import { FieldDirective } from '../field/field.directive';
import { TimeFormatPipe } from '../pipes/time-format.pipe';
import { TimeFormatMaskDirective } from '../time-format-mask/time-format-mask.directive';
import { CustomTooltipDirective } from '../tooltip/custom-tooltip.directive';

/** Formats seconds as hours and minutes, such as "01:30". Returns undefined for NaN. */
export const hhmmOf = (seconds: number): string | undefined =>
  Number.isFinite(seconds) ? formatDuration(seconds, 'HH:mm') : undefined;

/**
 * A stepper: a value between two buttons. It only emits events: the value, the steps and the limits are up to the
 * parent component.
 */
@Component({
  selector: 'lib-left-right-arrow-change-value',
  imports: [CustomTooltipDirective, IconComponent, TimeFormatMaskDirective, TimeFormatPipe, TranslatePipe],
  templateUrl: './left-right-arrow-change-value.component.html',
  styleUrl: './left-right-arrow-change-value.component.css',
  host: {
    class: 'input',
    role: 'group',
    '[class.error]': 'looksWrong()',
    '[attr.aria-label]': 'ariaLabel()',
    '[attr.aria-labelledby]': 'labelId()',
    '[attr.aria-describedby]': 'descriptionIds()',
  },
})
export class LeftRightArrowChangeValueComponent extends FieldDirective {
  /** The value between the buttons. If `ctrlType` is "TIME", it is a number of seconds. */
  readonly displayValue = input<number | string | null>();
  readonly ctrlType = input<'NUMBER' | 'TIME'>('NUMBER');
  readonly isEnabledPreviousButton = input(true);
  readonly isEnableNextButton = input(true);
  readonly tooltip = input<string>();
  /** Whether to show the tooltip even if the member doesn't point at the value. */
  readonly isTooltipOpen = input<boolean>();
  readonly isEditable = input(true);
  /** What the buttons show: arrows, or a minus and a plus sign. */
  readonly buttons = input<'arrows' | 'signs'>('arrows');

  readonly onDecrementValue = output();
  readonly onIncrementValue = output();
  /** Emits the field's text at every change. */
  readonly onChangeInputValue = output<string>();
  /**
   * Emits when the member leaves the field or presses Enter. For a parent component that applies the text only then.
   */
  readonly editEnded = output();

  protected readonly editMode = signal(false);
  protected readonly clock = computed(() => hhmmOf(Number(this.displayValue() ?? NaN)));
  private readonly value = viewChild.required<ElementRef<HTMLElement>>('value');
  private readonly injector = inject(Injector);

  /**
   * Replaces the value with a text field, and fills that field only once: a value that the parent component derives
   * from half-typed text must not replace the text.
   */
  protected startEditing(): void {
    this.editMode.set(true);
    this.onceShown((element) => {
      const field = element as HTMLInputElement;
      field.value = this.ctrlType() === 'TIME' ? (this.clock() ?? '00:00') : String(this.displayValue() ?? '');
      field.focus();
      field.select();
    });
  }

  protected endEditing(): void {
    if (!this.editMode()) return;
    this.editMode.set(false);
    this.editEnded.emit();
  }

  protected confirm(enter: Event): void {
    enter.preventDefault();
    this.endEditing();
    this.onceShown((button) => button.focus());
  }

  private onceShown(use: (value: HTMLElement) => void): void {
    afterNextRender(() => use(this.value().nativeElement), { injector: this.injector });
  }
}
