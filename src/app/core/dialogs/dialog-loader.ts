import { ErrorHandler, inject, type InputSignal, type OutputRef, Service, type Type } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { pathOf } from '../path-of';
import { type DialogHandle, type DialogOptions, DialogService, type Inputs } from './dialog.service';
import { MessagesService } from './messages.service';

/** Opens dialogs whose code is fetched when they are first needed. */
@Service()
export class DialogLoader {
  private readonly dialogs = inject(DialogService);
  private readonly messages = inject(MessagesService);
  private readonly router = inject(Router);
  private readonly errors = inject(ErrorHandler);
  private latest = 0;
  private isTelling = false;

  /** Opens a dialog once its code has loaded, unless another one was requested or another page opened meanwhile. */
  async open<C>(code: Type<C> | Promise<Type<C>>, options: DialogOptions<C>): Promise<DialogHandle<C> | undefined> {
    const wish = ++this.latest;
    this.dialogs.isAwaited = true;
    const page = pathOf(this.router.url);
    try {
      const component = await code;
      return wish === this.latest && pathOf(this.router.url) === page
        ? this.dialogs.open(component, options)
        : undefined;
    } catch (failure) {
      return this.tellMissingCode(failure);
    } finally {
      if (wish === this.latest) this.dialogs.isAwaited = false;
    }
  }

  /**
   * Offers to load the application anew after its code couldn't be loaded. Pass this to the `catch` of an import that a
   * press has started.
   */
  readonly tellMissingCode = (failure: unknown): undefined => {
    this.errors.handleError(failure);
    if (this.isTelling) return;
    this.isTelling = true;
    void this.messages.askToLoadAnew().then((isWanted) => {
      this.isTelling = false;
      if (isWanted && navigator.onLine) void this.dialogs.reloadPage();
    });
  };

  /**
   * Opens a dialog, closes it at its first answer and returns that answer. Returns undefined if the dialog closes
   * without one.
   */
  async ask<C, Answer>(
    code: Type<C> | Promise<Type<C>>,
    options: DialogOptions<C>,
    answerOf: (instance: C, dialog: DialogHandle<C>) => OutputRef<Answer>,
  ): Promise<Answer | undefined> {
    const dialog = await this.open(code, options);
    if (!dialog) return undefined;
    return new Promise((resolve) => {
      answerOf(dialog.instance, dialog).subscribe((answer) => {
        resolve(answer);
        // Close the dialog only after the code that emitted the answer has finished.
        queueMicrotask(() => dialog.hide());
      });
      dialog.hidden.subscribe(() => resolve(undefined));
    });
  }

  /**
   * Opens a dialog and saves its answer. The dialog stays open, with what was entered, until a save has worked. During
   * a save, the dialog's input `isSaving` is true, but the member can still close the dialog. Returns whether the
   * answer was saved.
   */
  async askUntilSaved<C extends { isSaving: InputSignal<boolean> }, Answer>(
    code: Type<C> | Promise<Type<C>>,
    options: DialogOptions<C>,
    answerOf: (instance: C) => OutputRef<Answer>,
    save: (answer: Answer) => Promise<{ ok: boolean }>,
  ): Promise<boolean> {
    const dialog = await this.open(code, options);
    if (!dialog) return false;
    let saving: Promise<boolean> | undefined;
    const tell = (isSaving: boolean) => dialog.update({ isSaving } as unknown as Inputs<C>);
    answerOf(dialog.instance).subscribe((answer) => {
      if (saving) return;
      tell(true);
      saving = save(answer).then(({ ok }) => {
        if (ok) dialog.hide();
        else saving = undefined;
        tell(false);
        return ok;
      });
    });
    await firstValueFrom(dialog.hidden);
    return saving ?? false;
  }
}
