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

/** "01:30"; nothing for NaN. */
export const hhmmOf = (seconds: number): string | undefined =>
  Number.isFinite(seconds) ? formatDuration(seconds, 'HH:mm') : undefined;

/** The stepper: a value between two buttons. It only reports; steps, bounds and the value are its host's. */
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
  /** Seconds when it shows a time. */
  readonly displayValue = input<number | string | null>();
  readonly ctrlType = input<'NUMBER' | 'TIME'>('NUMBER');
  readonly isEnabledPreviousButton = input(true);
  readonly isEnableNextButton = input(true);
  readonly tooltip = input<string>();
  /** Shows it to a member who does not point at the value. */
  readonly isTooltipOpen = input<boolean>();
  readonly isEditable = input(true);
  /** "signs" are minus and plus. */
  readonly buttons = input<'arrows' | 'signs'>('arrows');

  readonly onDecrementValue = output();
  readonly onIncrementValue = output();
  /** The text of the field, with every key. */
  readonly onChangeInputValue = output<string>();
  /** The field was left: a host that waits for more keys applies the text now. */
  readonly editEnded = output();

  protected readonly editMode = signal(false);
  protected readonly clock = computed(() => hhmmOf(Number(this.displayValue() ?? NaN)));
  private readonly value = viewChild.required<ElementRef<HTMLElement>>('value');
  private readonly injector = inject(Injector);

  /** The field is filled once, so that what the host makes of a half-typed text does not come back into it. */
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
