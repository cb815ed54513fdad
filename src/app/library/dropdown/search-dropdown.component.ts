import { _IdGenerator } from '@angular/cdk/a11y';
import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationService } from '#core/language/translation.service';
import type { ClassList } from '../field/field.directive';
import { TextboxControlValueAccessorDirective } from '../field/textbox-control-value-accessor.directive';
import { COMBOBOX_PARTS } from '../popup/combobox-parts';
import { OptionListComponent } from '../popup/option-list.component';
import { type DropdownItem, itemsContaining } from './dropdown-item';

/** A button that opens a long list with a search field above it. The texts of its options may be message keys. */
@Component({
  selector: 'lib-search-dropdown',
  imports: [COMBOBOX_PARTS, TranslatePipe],
  host: { class: 'dropdown', '[class.is-open]': 'isDropDownOpen()' },
  template: `
    <button
      #button
      type="button"
      role="combobox"
      class="input"
      aria-haspopup="listbox"
      [class]="customClass()"
      [libFieldControl]="this"
      [fallbackName]="defaultLabel() | translate"
      [attr.aria-expanded]="isDropDownOpen()"
      [attr.aria-controls]="panelId"
      [disabled]="disabled()"
      (click)="isDropDownOpen.set(!isDropDownOpen())"
    >
      <span class="text" [class.placeholder]="!chosenOption()">{{
        chosenOption()?.text ?? defaultLabel() | translate
      }}</span>
      <svg appIcon="chevron-down" />
    </button>
    <ng-template [libPopup]="button" [(open)]="isDropDownOpen">
      <div class="menu" [id]="panelId">
        <label class="input">
          <svg class="muted" appIcon="search" />
          <input
            #search
            type="text"
            autocomplete="off"
            aria-autocomplete="list"
            [libCombobox]="list()"
            [attr.aria-label]="'action.search' | translate"
            [placeholder]="'action.search' | translate"
            [value]="searchText()"
            (input)="searchText.set(search.value); filter.set(search.value)"
            (keydown.escape)="button.focus()"
            (keydown.tab)="close()"
          />
        </label>
        @if (loading()) {
          <span class="spinner" role="status" [attr.aria-label]="'dialog.pleaseWait' | translate"></span>
        } @else {
          <lib-option-list
            [attr.aria-label]="ariaLabel() ?? (defaultLabel() | translate)"
            [rows]="rows()"
            [chosenIndex]="chosenIndex()"
            (pick)="choose(filteredDropDownOptions()[$event]!)"
          />
        }
      </div>
    </ng-template>
  `,
  styleUrl: './dropdown.css',
  styles: `
    .menu > .input {
      margin-bottom: var(--s1);
    }
    .spinner {
      margin: var(--s4) auto;
    }
  `,
})
export class SearchDropdownComponent<Value> extends TextboxControlValueAccessorDirective<Value> {
  readonly dropDownOptions = input<readonly DropdownItem<Value>[]>([]);
  readonly dropDownValue = input<Value | null>();
  readonly customClass = input<ClassList>('');
  readonly defaultLabel = input('action.select');
  readonly loading = input(false);
  readonly dropDownValueChange = output<Value>();

  private readonly translation = inject(TranslationService);
  private readonly button = viewChild.required<ElementRef<HTMLElement>>('button');
  private readonly search = viewChild<ElementRef<HTMLElement>>('search');

  protected readonly panelId = inject(_IdGenerator).getId('search-dropdown-');
  protected readonly list = viewChild(OptionListComponent);
  protected readonly isDropDownOpen = signal(false);
  protected readonly searchText = signal('');
  /**
   * The text that filters the options. When the parent component provides new options, all of them are listed until the
   * next keystroke.
   */
  protected readonly filter = linkedSignal({ source: this.dropDownOptions, computation: () => '' });
  protected readonly filteredDropDownOptions = computed(() => itemsContaining(this.dropDownOptions(), this.filter()));
  protected readonly rows = computed(() =>
    this.filteredDropDownOptions().map(({ text }) => ({ text: this.translation.instant(text) })),
  );
  protected readonly chosenOption = computed(() =>
    this.dropDownOptions().find(({ value }) => value === this.current()),
  );
  protected readonly chosenIndex = computed(() =>
    this.filteredDropDownOptions().findIndex((option) => option === this.chosenOption()),
  );

  constructor() {
    super();
    afterRenderEffect(() => this.search()?.nativeElement.focus({ preventScroll: true }));
  }

  protected override given() {
    return this.value() ?? this.dropDownValue();
  }

  protected choose({ value }: DropdownItem<Value>): void {
    this.close();
    this.report(value);
    this.dropDownValueChange.emit(value);
  }

  protected close(): void {
    this.button().nativeElement.focus();
    this.isDropDownOpen.set(false);
  }
}
