import { Service } from '@angular/core';
import { helpDesk } from './help-desk';

@Service()
export class SupportUtils {
  /** The last call counts, also for a launcher that loads later. */
  showOrhideSupportButton(show: boolean): void {
    helpDesk.showLauncher(show);
  }
}
