import { Dialog, type DialogRef } from '@angular/cdk/dialog';
import {
  afterNextRender,
  effect,
  ErrorHandler,
  inject,
  Injector,
  type InputSignalWithTransform,
  reflectComponentType,
  Service,
  type Type,
  untracked,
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
import { isWriting } from '../http/running-writes';
import { TranslateHolder } from '../language/translate-holder';
import { pathOf } from '../path-of';
import { browserWindow } from '../platform/browser-window';
import { ToastService } from '../toast/toast.service';
import { ConfirmationModalComponent } from './confirmation-modal.component';
import { addLayer, wouldLoseEntries } from './layers';
import { onPullDown } from './pull-down';
import { WrittenTexts } from './written-texts';

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- the type read is invariant: with unknown no input would match
type AnyInput<Written = any> = InputSignalWithTransform<any, Written>;

/**
 * How long the page must be without a dialog before one opens by itself. Longer than the gap between an action's
 * progress dialog and the dialog with its result.
 */
const CALM_MS = 250;

export type Inputs<C> = {
  [K in keyof C as C[K] extends AnyInput ? K : never]?: C[K] extends AnyInput<infer Written> ? Written : never;
};

export interface DialogOptions<C> {
  inputs?: Inputs<C>;
  /** CSS classes for the component's host element, such as "dialog-lg" or "is-full". The `kind` is added to them. */
  panelClass?: string | string[];
  /** "static" means that a click outside the dialog doesn't close it. */
  backdrop?: true | 'static';
  /** Whether the page behind the dialog is darkened. True by default. */
  dimsPage?: boolean;
  /** Whether Escape closes the dialog. True by default. */
  keyboard?: boolean;
  /** Whether the member can close the dialog only with its own buttons, as during a save. */
  isBusy?: (instance: C) => boolean;
  /**
   * Whether closing the dialog would lose entries, so that the member is asked first. By default, only edited long
   * texts count.
   */
  holdsEntries?: (instance: C) => boolean;
  /**
   * Whether the dialog only reports something, so that the page beneath is still kept up to date. False by default,
   * since a change from elsewhere must not mix with what the member is entering.
   */
  onlyReports?: boolean;
  animated?: boolean;
  /** A drawer opens at the side of the window. */
  kind?: 'dialog' | 'sheet' | 'drawer';
  /** Whether the dialog stays open when another page opens. A change of the query alone isn't another page. */
  outlivesPage?: boolean;
  /** The injector of the screen, for a dialog that needs services which only this screen provides. */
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

  /**
   * Closes the dialog as soon as `isOver`, which reads signals, becomes true. For a report of something that may end by
   * itself, such as missing data. Does nothing if `isOver` is true already.
   */
  hideWhen(isOver: () => boolean): void {
    const injector = this.ref.componentRef?.injector;
    if (injector && !untracked(isOver)) effect(() => isOver() && untracked(() => this.hide()), { injector });
  }
}

/** A dialog that reports a failed reading, and may close once the reading has worked. */
export type FailureReport = Pick<DialogHandle, 'hideWhen'>;

/** The type of the input `displayModal`, through which a dialog gets its own handle, so that it can close itself. */
export type DisplayModal = Pick<DialogHandle, 'hide'>;

/** Opens dialogs, sheets and drawers. The returned handle closes the dialog, and has its component as `instance`. */
@Service()
export class DialogService {
  private readonly dialog = inject(Dialog);
  private readonly router = inject(Router);
  private readonly freshness = inject(Freshness);
  private readonly toasts = inject(ToastService);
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
   * Opens a dialog that the member hasn't asked for: calls `open` once no other dialog is open and no page is loading.
   * The next call waits until the promise that `open` returns has settled. Load the dialog's code beforehand, or
   * another dialog could open meanwhile.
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
      // Focus the dialog, not its first field, which would open the keyboard on a phone. `introduce` focuses a marked
      // field.
      autoFocus: 'dialog',
      // The focus is restored below, since the CDK would scroll to the element that gets it.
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
    const holdsEntries = () => options.holdsEntries?.(handle.instance) ?? texts.areAtRisk();
    const dismiss = async () => {
      if (options.isBusy?.(handle.instance)) return;
      if (!holdsEntries() || (await this.mayDiscard(handle.hidden))) handle.hide();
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
      handle.hidden.subscribe(addLayer(dismiss, holdsEntries));
      if (!options.onlyReports) handle.hidden.subscribe(this.freshness.hold());
    }
    afterNextRender(() => introduce(host, ref.id), { injector: this.injector });
    return handle;
  }

  /** Asks whether to discard what was entered. The question closes by itself when `settled` emits. */
  mayDiscard(settled?: Observable<unknown>): Promise<boolean> {
    return this.confirm(['dialog.discard', 'dialog.discardEntries', 'dialog.keepEditing'], settled);
  }

  /**
   * Reloads the application, at `url` if it is given. Asks first whether to cut off a running save or upload, and
   * whether to discard what was entered, as a step back does.
   */
  async reloadPage(url?: string): Promise<void> {
    if (isWriting()) {
      // On a phone, the toast about a slow save would cover the question.
      if (this.toasts.shown()?.kind === 'waiting') this.toasts.hide();
      if (!(await this.confirm(['dialog.cutOff', 'newPage.loadAnew', 'dialog.notNow']))) return;
    }
    if (wouldLoseEntries() && !(await this.mayDiscard())) return;
    if (url) browserWindow.load(url);
    else browserWindow.reload();
  }

  /** Returns the page's focused element. While dialogs are open, this is the one to which the focus will return. */
  focusOnPage(): Element | null {
    return this.dialog.openDialogs.length ? this.firstOpener : document.activeElement;
  }

  /** Asks a question. `keys` are the message keys of the question, of the button that confirms, and of the other one. */
  private confirm(keys: [string, string, string], settled: Observable<unknown> = EMPTY): Promise<boolean> {
    const [message, successBtnTxt, cancelBtnTxt] = keys.map((key) => TranslateHolder.instant(key));
    const inputs = { message, successBtnTxt, cancelBtnTxt };
    const question = this.open(ConfirmationModalComponent, { inputs, animated: false });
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

  /**
   * Closes the dialog when another page opens, and at any step back or forward in the history. Such a step may lead to
   * another day of the same page, where only the query of the address differs.
   */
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

/** Labels the dialog with its first heading for screen readers, and focuses the element marked `cdkFocusInitial`. */
function introduce(host: HTMLElement, id: string): void {
  const heading = host.querySelector('h1, h2, h3');
  if (heading) host.parentElement?.setAttribute('aria-labelledby', (heading.id ||= `${id}-title`));
  host.querySelector<HTMLElement>('[cdkFocusInitial]')?.focus();
}
