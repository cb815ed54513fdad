import { inject, Service } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { DialogService, type DisplayModal, type FailureReport } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { TranslationService } from '#core/language/translation.service';
import { PopUpComponent } from './pop-up.component';

/** Shows the messages that several preference screens share. A text can be a message key or the message itself. */
@Service()
export class Notices {
  private readonly dialogs = inject(DialogService);
  private readonly messages = inject(MessagesService);
  private readonly texts = inject(TranslationService);

  beingOptimized(text = ''): void {
    this.dialogs.open(PopUpComponent, { inputs: { popUpText: this.texts.instant(text) } });
  }

  showsNextWeek(): DisplayModal {
    return this.dialogs.open(PopUpComponent, { inputs: { showScheduleText: true } });
  }

  longDaysFirst(text: string): void {
    const inputs = {
      heading: this.texts.instant('preferences.schedule.advancedFeature'),
      popUpText: this.texts.instant(text),
      okButtonText: this.texts.instant('preferences.schedule.iUnderstand'),
      isShowCancel: true,
    };
    this.dialogs.open(PopUpComponent, { inputs });
  }

  /** Sends a request that saves something. If it fails, shows a message and returns false. */
  async reporting(write: Observable<unknown>, textFor: (failure: unknown) => string | undefined): Promise<boolean> {
    try {
      await firstValueFrom(write);
      return true;
    } catch (failure) {
      this.failure(textFor(failure));
      return false;
    }
  }

  /** Reports a failure, with a general message if `text` is empty. */
  failure(text = ''): FailureReport | undefined {
    return this.messages.defaultErrorModalMessage(this.texts.instant(text));
  }
}
