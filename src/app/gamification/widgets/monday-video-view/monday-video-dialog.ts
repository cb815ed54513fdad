import { inject, Service } from '@angular/core';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import type { DialogOptions, Inputs } from '#core/dialogs/dialog.service';
import type { MondayVideoViewComponent } from './monday-video-view.component';

/** Opens the week's video. The code of the player is loaded when it is first needed. */
@Service()
export class MondayVideoDialog {
  private readonly loader = inject(DialogLoader);

  open(inputs: Inputs<MondayVideoViewComponent>, options?: DialogOptions<MondayVideoViewComponent>): void {
    const code = import('./monday-video-view.component').then((m) => m.MondayVideoViewComponent);
    void this.loader.open(code, { ...options, inputs });
  }
}
