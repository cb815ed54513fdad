import { Service } from '@angular/core';
import { helpDesk } from './help-desk';

@Service()
export class SupportUtils {
  /** Shows or hides the button that opens the help desk, even if the button only loads later. */
  showOrhideSupportButton(show: boolean): void {
    helpDesk.showLauncher(show);
  }
}
