import { _IdGenerator, ListKeyManager } from '@angular/cdk/a11y';
import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { IconName } from '#core/icons/icon-names';
import { IconComponent } from '#core/icons/icon.component';

export interface OptionRow {
  text: string;
  /** Shown after the text in a lighter colour. */
  detail?: string;
  /** A label at the row's end that says what a press does. */
  pill?: string;
  icon?: IconName;
  /** The URL of a picture that replaces the icon. */
  image?: string;
  /** A heading to show above this row. */
  heading?: string;
  /** Whether a line is shown above this row. */
  startsGroup?: boolean;
}

/** The list of a dropdown. The focus stays in the field, which passes its key events to `handleKey`. */
@Component({
  selector: 'lib-option-list',
  imports: [IconComponent, TranslatePipe],
  host: {
    role: 'listbox',
    '[id]': 'id',
    '(mousedown)': '$event.preventDefault()',
    // Inside a label, the click would otherwise also reach the field and open the list again.
    '(click)': '$event.preventDefault()',
  },
  template: `
    @for (row of rows(); track $index) {
      @if (row.startsGroup) {
        <hr aria-hidden="true" />
      }
      @if (row.heading) {
        <p class="label" aria-hidden="true">{{ row.heading }}</p>
      }
      <button
        type="button"
        role="option"
        tabindex="-1"
        class="menu-item"
        [id]="id + '-' + $index"
        [class.is-active]="$index === chosenIndex()"
        [class.active]="$index === highlighted()"
        [attr.aria-selected]="$index === highlighted()"
        (mousemove)="highlighted.set($index)"
        (click)="pick.emit($index)"
      >
        @if (row.image) {
          <img class="icon" alt="" [src]="row.image" />
        } @else if (row.icon) {
          <svg [appIcon]="row.icon" />
        }
        <span
          >{{ row.text }} <span class="muted">{{ row.detail }}</span></span
        >
        @if (row.pill) {
          <span class="pill push">{{ row.pill }}</span>
        }
      </button>
    } @empty {
      <button type="button" role="option" class="menu-item" aria-selected="false" disabled>
        {{ 'lib.thereAreNoItems' | translate }}
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
      max-height: min(320px, 45dvh);
      overflow-y: auto;
      overscroll-behavior: contain;
    }
    .menu-item {
      padding-block: var(--s1);
      overflow-wrap: anywhere;
    }
    .pill {
      flex: none;
    }
    :host(.has-keys) .active {
      outline: 2px solid var(--text);
      outline-offset: -2px;
    }
    .label {
      padding: var(--s3) var(--s3) var(--s1);
    }
  `,
})
export class OptionListComponent {
  readonly rows = input<readonly OptionRow[]>([]);
  readonly chosenIndex = input(-1);
  /** The row at which the down arrow starts, and which Enter chooses while no row is highlighted. */
  readonly firstIndex = input(0);
  readonly pick = output<number>();

  readonly id = inject(_IdGenerator).getId('options-');
  readonly highlightedId = computed(() => (this.highlighted() < 0 ? null : `${this.id}-${this.highlighted()}`));

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly labels = computed(() => this.rows().map(({ text }) => ({ getLabel: () => text })));
  private readonly keys = new ListKeyManager(this.labels, inject(Injector))
    .withWrap()
    .withHomeAndEnd()
    .withTypeAhead(100);

  protected readonly highlighted = linkedSignal({ source: this.rows, computation: () => this.chosenIndex() });

  constructor() {
    this.keys.change.subscribe((index) => this.highlighted.set(index));
    inject(DestroyRef).onDestroy(() => this.keys.destroy());
    afterRenderEffect(() => {
      const id = this.highlightedId();
      if (id) document.getElementById(id)?.scrollIntoView?.({ block: 'nearest' });
    });
  }

  /**
   * Handles a key that was pressed in the field. Letters, Space, Home and End control the list only from a button: a
   * text field needs them itself.
   */
  handleKey(event: KeyboardEvent): void {
    const fromText = event.target instanceof HTMLInputElement;
    const highlighted = this.highlighted();
    const current = highlighted < 0 ? this.firstIndex() : highlighted;

    if (event.key === 'Enter' || (event.key === ' ' && !fromText && !this.keys.isTyping())) {
      event.preventDefault();
      if (this.rows()[current]) this.pick.emit(current);
    } else if (!fromText || event.key === 'ArrowDown' || event.key === 'ArrowUp') {
      this.host.classList.add('has-keys');
      const startsAtEnd = highlighted < 0 && event.key === 'ArrowUp';
      this.keys.updateActiveItem(startsAtEnd ? 0 : highlighted < 0 ? current - 1 : highlighted);
      this.keys.onKeydown(event);
      if (event.defaultPrevented) this.highlighted.set(this.keys.activeItemIndex ?? -1);
    }
  }
}
