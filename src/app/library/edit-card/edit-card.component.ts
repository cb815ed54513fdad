import {
  afterNextRender,
  afterRenderEffect,
  Component,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  model,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { keepWrittenTexts } from '#core/dialogs/keep-written-texts';
import { Freshness } from '#core/http/freshness';
import type { Saving } from '#core/http/saving';
import { BusyButtonComponent } from '../field/busy-button.component';
import { SaveErrorComponent } from '../field/save-error.component';

/**
 * A card of settings with Edit, Cancel and Save buttons. If saving fails, the card shows why. The parent component
 * fills the form on `edit`, saves it on `save`, and sets `editing` to false once that has worked.
 */
@Component({
  selector: 'form[libEditCard]',
  imports: [BusyButtonComponent, SaveErrorComponent, TranslatePipe],
  template: `
    <header #head class="head">
      <h2 #title tabindex="-1">{{ heading() }}</h2>
      <div class="row push">
        @if (editing()) {
          <button type="button" class="btn" [disabled]="saving().pending() || locked()" (click)="cancel()">
            {{ 'action.cancel' | translate }}
          </button>
          <button class="btn btn-success" [disabled]="saveDisabled() || locked()" [libBusy]="saving().pending()">
            {{ 'action.save' | translate }}
          </button>
        } @else {
          <button #editButton type="button" class="btn btn-default" [disabled]="locked()" (click)="begin()">
            {{ 'action.edit' | translate }}
          </button>
        }
      </div>
    </header>
    <lib-save-error [saving]="saving()" />
    <ng-content />
  `,
  styles: `
    /* The buttons take a line of their own where they leave too little room for the heading's longest word. */
    .head {
      flex-wrap: wrap;
    }
    .head > h2 {
      flex-basis: min-content;
      outline: 0;
      overflow-wrap: break-word;
    }
    .row {
      gap: var(--s2);
    }
    lib-save-error {
      margin: var(--s4) 0 var(--s1);
    }
    /* In a narrow window, a field's name is above the field, and scrolls into view with it. */
    :host ::ng-deep :is(input, select, textarea) {
      scroll-margin-top: 1.75rem;
    }
  `,
  host: {
    class: 'card settings',
    novalidate: '',
    '[class.is-editing]': 'editing()',
    '[attr.aria-label]': 'heading()',
    '(submit)': 'onSubmit($event)',
  },
})
export class EditCardComponent {
  readonly heading = input.required<string>();
  readonly saving = input.required<Saving>();
  readonly editing = model(false);
  readonly saveDisabled = input(false);
  /** Whether all buttons are disabled, for example while the record hasn't been read or another write is running. */
  readonly locked = input(false);

  readonly edit = output();
  readonly cancelled = output();
  readonly save = output();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly head = viewChild.required<ElementRef<HTMLElement>>('head');
  private readonly title = viewChild.required<ElementRef<HTMLElement>>('title');
  private readonly editButton = viewChild<ElementRef<HTMLElement>>('editButton');

  constructor() {
    const freshness = inject(Freshness);
    keepWrittenTexts(
      this.editing,
      () => this.saving().pending(),
      () => this.cancel(),
    );
    effect((onCleanup) => {
      if (this.editing()) onCleanup(untracked(() => freshness.hold()));
    });
    afterRenderEffect((onCleanup) => {
      if (this.editing()) onCleanup(this.followHeight());
    });
    effect(() => {
      this.editing();
      if (this.host.contains(document.activeElement)) this.keepFocus();
    });
  }

  protected begin(): void {
    this.edit.emit();
    this.editing.set(true);
  }

  protected cancel(): void {
    this.saving().clear();
    this.editing.set(false);
    this.cancelled.emit();
  }

  protected onSubmit(event: Event): void {
    event.preventDefault();
    if (this.editing()) this.save.emit();
  }

  /** Tells the kit's styles how much of the page the head covers, which stays on top during an edit. */
  private followHeight(): () => void {
    const head = this.head().nativeElement;
    const { style } = document.documentElement;
    const sizes = new ResizeObserver(() => style.setProperty('--edit-head', `${head.offsetHeight}px`));
    sizes.observe(head);
    return () => sizes.disconnect();
  }

  /** Keeps the focus in the card: the focused button or field disappears when editing starts or ends. */
  private keepFocus(): void {
    const focus = () => (this.editButton() ?? this.title()).nativeElement.focus({ preventScroll: true });
    afterNextRender(focus, { injector: this.injector });
  }
}
