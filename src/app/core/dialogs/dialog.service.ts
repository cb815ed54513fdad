import { Dialog, type DialogRef } from '@angular/cdk/dialog';
import {
  afterNextRender,
  ErrorHandler,
  inject,
  Injector,
  type InputSignalWithTransform,
  reflectComponentType,
  Service,
  type Type,
} from '@angular/core';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import {
  catchError,
  concatMap,
  EMPTY,
  filter,
  first,
  map,
  type Observable,
  pairwise,
  Subject,
  takeUntil,
  timer,
} from 'rxjs';
import { Freshness } from '../http/freshness';
import { TranslateHolder } from '../language/translate-holder';
import { pathOf } from '../path-of';
import { ConfirmationModalComponent } from './confirmation-modal.component';
import { addLayer } from './layers';
import { onPullDown } from './pull-down';
import { WrittenTexts } from './written-texts';

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- the type read is invariant: with unknown no input would match
type AnyInput<Written = any> = InputSignalWithTransform<any, Written>;

/** The pause before a dialog opens by itself: longer than that between an action's progress dialog and its result. */
const CALM_MS = 250;

export type Inputs<C> = {
  [K in keyof C as C[K] extends AnyInput ? K : never]?: C[K] extends AnyInput<infer Written> ? Written : never;
};

export interface DialogOptions<C> {
  inputs?: Inputs<C>;
  /** Set on the component's host beside "dialog" or "sheet": "dialog-lg", "is-full" and the like. */
  panelClass?: string | string[];
  /** "static": a press beside the dialog does not close it. */
  backdrop?: true | 'static';
  /** False: the page behind it is not darkened. */
  dimsPage?: boolean;
  /** False: Escape does not close it. */
  keyboard?: boolean;
  /** Whether only the dialog's own buttons can close it, as during a save. */
  isBusy?: (instance: C) => boolean;
  /** Whether closing the dialog loses entries that take long to make again. By default, these are edited long texts. */
  holdsEntries?: (instance: C) => boolean;
  animated?: boolean;
  /** A drawer opens at the side of the window. */
  kind?: 'dialog' | 'sheet' | 'drawer';
  /** Whether the dialog stays open when another page opens. A change of the query alone isn't another page. */
  outlivesPage?: boolean;
  /** For a dialog that needs what its screen provides. */
  injector?: Injector;
}

export class DialogHandle<C = unknown> {
  readonly instance: C;
  /** Emits once, however the dialog closes. */
  readonly hidden: Observable<void>;

  constructor(private readonly ref: DialogRef<void, C>) {
    this.instance = ref.componentInstance!;
    this.hidden = ref.closed.pipe(map(() => undefined));
  }

  update(inputs: Inputs<C>): void {
    for (const [name, value] of Object.entries(inputs)) this.ref.componentRef?.setInput(name, value);
  }

  hide(): void {
    this.ref.close();
  }
}

/** What a dialog takes as its input `displayModal`. */
export type DisplayModal = Pick<DialogHandle, 'hide'>;

/** Opens dialogs and sheets: inputs in, outputs on `instance`, and a handle that hides. */
@Service()
export class DialogService {
  private readonly dialog = inject(Dialog);
  private readonly router = inject(Router);
  private readonly freshness = inject(Freshness);
  private readonly injector = inject(Injector);
  private readonly waiting = new Subject<() => unknown>();
  private firstOpener: Element | null = null;
  /** Whether the code of a dialog that the member has asked for is loading. */
  isAwaited = false;

  constructor() {
    const errors = inject(ErrorHandler);
    const openWhenFree = (open: () => unknown) =>
      this.whenFree().pipe(
        concatMap(async () => open()),
        catchError((failure: unknown) => {
          errors.handleError(failure);
          return EMPTY;
        }),
      );
    this.waiting.pipe(concatMap(openWhenFree)).subscribe();
  }

  /**
   * Opens a dialog that the member hasn't asked for, once no other dialog is open and no page is loading. The next one
   * waits until `open` has settled. Load the dialog's code beforehand, or another dialog could open meanwhile.
   */
  inTurn(open: () => unknown): void {
    this.waiting.next(open);
  }

  open<C>(component: Type<C>, options: DialogOptions<C> = {}): DialogHandle<C> {
    const { inputs, panelClass = [], backdrop = true, keyboard = true, animated = true, kind = 'dialog' } = options;
    const opener = document.activeElement;
    if (!this.dialog.openDialogs.length) this.firstOpener = opener;
    const ref = this.dialog.open<void, unknown, C>(component, {
      panelClass: animated ? ['dialog-pane', 'is-animated'] : 'dialog-pane',
      backdropClass: options.dimsPage === false ? 'cdk-overlay-transparent-backdrop' : 'dialog-backdrop',
      disableAnimations: !animated,
      ariaModal: true,
      injector: options.injector,
      // A field takes the focus only when it asks to: on a phone it would raise the keyboard.
      autoFocus: 'dialog',
      // Done below, as the CDK would scroll to the element that gets the focus back.
      restoreFocus: false,
      // The CDK can only disable Escape and the backdrop together, so both are handled below.
      disableClose: true,
      closeOnNavigation: false,
    });
    const host: HTMLElement = ref.componentRef!.location.nativeElement;
    host.classList.add(kind, ...[panelClass].flat());

    const handle = new DialogHandle(ref);
    const takesHandle = reflectComponentType(component)?.inputs.some(
      ({ templateName }) => templateName === 'displayModal',
    );
    handle.update({ ...inputs, ...(takesHandle && { displayModal: handle }) } as Inputs<C>);

    const texts = new WrittenTexts(host, () => !!host.querySelector('[aria-busy=true]'));
    const dismiss = async () => {
      if (options.isBusy?.(handle.instance)) return;
      const isAtRisk = options.holdsEntries?.(handle.instance) ?? texts.areAtRisk();
      if (!isAtRisk || (await this.mayDiscard(handle.hidden))) handle.hide();
    };
    if (backdrop === true) ref.backdropClick.subscribe(dismiss);
    if (backdrop === true && kind === 'sheet') onPullDown(host, dismiss);
    if (keyboard)
      ref.keydownEvents.subscribe((event) => event.key === 'Escape' && !event.defaultPrevented && void dismiss());
    handle.hidden.subscribe(() => {
      focusUnlessTaken(opener);
      setTimeout(() => focusUnlessTaken(this.placeOfFocus()));
    });
    if (!options.outlivesPage) {
      this.hideWithPage(handle);
      handle.hidden.subscribe(addLayer(dismiss));
      handle.hidden.subscribe(this.freshness.hold());
    }
    afterNextRender(() => introduce(host, ref.id), { injector: this.injector });
    return handle;
  }

  /** Asks whether to discard what was entered. The question closes by itself when `settled` emits. */
  mayDiscard(settled: Observable<unknown> = EMPTY): Promise<boolean> {
    const message = TranslateHolder.instant('dialog.discard');
    const question = this.open(ConfirmationModalComponent, { inputs: { message }, animated: false });
    settled.pipe(takeUntil(question.hidden)).subscribe(() => question.hide());
    return new Promise((resolve) => {
      question.instance.confirmation.subscribe(resolve);
      question.hidden.subscribe(() => resolve(false));
    });
  }

  private whenFree(): Observable<unknown> {
    const isFree = () => !this.isAwaited && !this.dialog.openDialogs.length && !this.router.currentNavigation();
    return timer(0, CALM_MS).pipe(
      map(isFree),
      pairwise(),
      first(([before, now]) => before && now),
    );
  }

  /** Returns what to focus if a dialog's opener is gone: the dialog beneath, the first dialog's opener or the page. */
  private placeOfFocus(): Element | null {
    const top = this.dialog.openDialogs.at(-1);
    if (top) return document.getElementById(top.id);
    return this.firstOpener?.isConnected ? this.firstOpener : document.querySelector('main');
  }

  /** Closes the dialog with its page, and at any step in the history: that may lead to another day of the same page. */
  private hideWithPage<C>(handle: DialogHandle<C>): void {
    const page = pathOf(this.router.url);
    this.router.events
      .pipe(
        filter((event) =>
          event instanceof NavigationStart
            ? event.navigationTrigger === 'popstate'
            : event instanceof NavigationEnd && pathOf(event.urlAfterRedirects) !== page,
        ),
        takeUntil(handle.hidden),
      )
      .subscribe(() => handle.hide());
  }
}

/** Restores the focus after a dialog has closed, without scrolling to the element, which may be far away. */
function focusUnlessTaken(target: Element | null): void {
  if (document.activeElement === document.body && target instanceof HTMLElement) target.focus({ preventScroll: true });
}

/** Names the dialog after its first heading, and moves the focus to what is marked `cdkFocusInitial`. */
function introduce(host: HTMLElement, id: string): void {
  const heading = host.querySelector('h1, h2, h3');
  if (heading) host.parentElement?.setAttribute('aria-labelledby', (heading.id ||= `${id}-title`));
  host.querySelector<HTMLElement>('[cdkFocusInitial]')?.focus();
}
