import { Service } from '@angular/core';
import { helpDesk } from './help-desk';

@Service()
export class SupportUtils {
  /** The last call holds, also for a launcher that has not loaded yet. */
  showOrhideSupportButton(show: boolean): void {
    helpDesk.showLauncher(show);
  }
}
