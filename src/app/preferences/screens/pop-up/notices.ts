import { inject, Service } from '@angular/core';
import { CommonUtils } from '#core/common-utils';
import { DialogService, type DisplayModal } from '#core/dialogs/dialog.service';
import { TranslationService } from '#core/language/translation.service';
import { PopUpComponent } from './pop-up.component';

/** What several preference screens have to say. Texts are given as message keys or as they stand. */
@Service()
export class Notices {
  private readonly dialogs = inject(DialogService);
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

  /** Without a text, the general one. */
  failure(text = ''): void {
    CommonUtils.defaultErrorModalMessage(this.dialogs, this.texts.instant(text));
  }
}
