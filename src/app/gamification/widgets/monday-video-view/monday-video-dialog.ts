import { inject, Service } from '@angular/core';
import { type DialogOptions, DialogService, type Inputs } from '#core/dialogs/dialog.service';
import type { MondayVideoViewComponent } from './monday-video-view.component';

/** Opens the week's video. The code of the player is loaded when it is first needed. */
@Service()
export class MondayVideoDialog {
  private readonly dialogs = inject(DialogService);

  async open(
    inputs: Inputs<MondayVideoViewComponent>,
    options?: DialogOptions<MondayVideoViewComponent>,
  ): Promise<void> {
    const view = await import('./monday-video-view.component');
    this.dialogs.open(view.MondayVideoViewComponent, { ...options, inputs });
  }
}
