import { inject, Service } from '@angular/core';
import { firstValueFrom, from } from 'rxjs';
import { SLOW_WRITE_MS } from '../constants/app-constants';
import { TranslateHolder } from '../language/translate-holder';
import { helpDesk } from '../outside/help-desk';
import { displayName } from '../profile/person-name';
import { LocalstorageService } from '../session/localstorage.service';
import { escapeHtml } from '../text';
import { ConfirmationModalV2Component } from './confirmation-modal-v2.component';
import { ConfirmationModalComponent, type ModalType } from './confirmation-modal.component';
import { type DialogHandle, DialogService } from './dialog.service';

export interface ModalMessage {
  modalTitle: string;
  /** The message as HTML. Pass text from members or the server through `escapeHtml` first. */
  message: string;
  /** The member can't close a "loading" dialog until the request has proved slow. */
  modalType: ModalType;
  successBtnTxt?: string;
  cancelBtnEnabled?: boolean;
}

export interface ModalMessageHandle {
  status: boolean;
  modalRef: DialogHandle<ConfirmationModalComponent>;
  modalService: DialogService;
  /** A general error message, for a caller that has none of its own. */
  title: string;
}

/** Opens the dialogs that show a message or ask for confirmation. */
@Service()
export class MessagesService {
  private readonly dialogs = inject(DialogService);
  private readonly session = inject(LocalstorageService);

  /** Opens the dialog for progress, questions and results. */
  modalMessage(inputs: ModalMessage): ModalMessageHandle {
    const isProgress = inputs.modalType === 'loading';
    const modalRef = this.dialogs.open(ConfirmationModalComponent, {
      inputs,
      animated: false,
      isBusy: () => isProgress,
      onlyReports: ['success', 'error', 'info'].includes(inputs.modalType),
    });
    if (isProgress) offerToGoOn(modalRef, inputs.message);
    const title = TranslateHolder.instant('error.somethingWrongTryAgain');
    return { status: true, modalRef, modalService: this.dialogs, title };
  }

  /**
   * Asks a question, given as HTML. `answer` resolves to true only if the member confirms. If the page shows another
   * member by now, the title names the member whom the question is about, and the code that awaits the answer still
   * runs for that member.
   */
  ask(message: string, title = '', successBtnTxt?: string) {
    const { session } = this;
    const modalTitle = [session.isOvertaken() && displayName(session.athlete()), title].filter(Boolean).join(': ');
    const dialog = this.modalMessage({ modalTitle, message, modalType: 'warning', successBtnTxt }).modalRef;
    const closing = new Promise<boolean>((resolve) => {
      dialog.instance.confirmation.subscribe(resolve);
      dialog.hidden.subscribe(() => resolve(false));
    });
    return { dialog, answer: firstValueFrom(session.following(from(closing))) };
  }

  /**
   * Says that a page or dialog couldn't be opened, and asks whether to load the application anew. Usually, its code
   * couldn't load, because the device is offline or a new version has replaced the code.
   */
  askToLoadAnew(): Promise<boolean> {
    const [title, advice, loadAnew] = ['failed', 'advice', 'loadAnew'].map((key) =>
      TranslateHolder.instant(`newPage.${key}`),
    );
    return this.ask(advice!, title, loadAnew).answer;
  }

  /**
   * Reports a failed request in a dialog. `message` is plain text, usually from `serverMessageOf(failure)`. Opens no
   * dialog if the member who made the request has signed out, as the failure would concern nobody.
   */
  defaultErrorModalMessage(message?: string, title?: string): DialogHandle<ConfirmationModalV2Component> | undefined {
    if (this.session.hasAskerLeft()) return undefined;
    const dialog = this.dialogs.open(ConfirmationModalV2Component, {
      inputs: {
        title: title || TranslateHolder.instant('lib.confirmationModalV2.defaultErrorTitle'),
        message:
          message && message !== 'DEFAULT_ERROR_MESSAGE'
            ? message
            : TranslateHolder.instant('lib.confirmationModalV2.defaultErrorMessage'),
      },
      panelClass: 'confirmation-modal-v2-dialog',
      onlyReports: true,
      animated: false,
    });
    dialog.instance.contactSupport.subscribe(() => helpDesk.open());
    return dialog;
  }

  defaultSuccessModalMessage(message: string): DialogHandle<ConfirmationModalComponent> | undefined {
    if (this.session.hasAskerLeft()) return undefined;
    const modalTitle = TranslateHolder.instant('success').toUpperCase();
    const successBtnTxt = TranslateHolder.instant('action.dismiss').toUpperCase();
    return this.modalMessage({ modalTitle, message, modalType: 'success', successBtnTxt }).modalRef;
  }
}

/** Lets the member dismiss the progress dialog once the request has proved slow. The result will be reported anyway. */
function offerToGoOn(progress: DialogHandle<ConfirmationModalComponent>, message: string): void {
  const offer = setTimeout(() => {
    const hint = escapeHtml(TranslateHolder.instant('saving.stillRunning'));
    progress.update({ message: `${message}<br>${hint}`, cancelBtnEnabled: true });
  }, SLOW_WRITE_MS);
  progress.hidden.subscribe(() => clearTimeout(offer));
}
