import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';

/** The message dialog of the preference screens. By default, it says that the training plan will be updated. */
@Component({
  selector: 'app-pop-up',
  imports: [DialogHeadComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="displayModal().hide()">
      @if (heading()) {
        <h2 [attr.lang]="language()">{{ heading() }}</h2>
      } @else {
        <h2 class="visually-hidden">{{ 'preferences.schedule.title' | translate }}</h2>
      }
    </lib-dialog-head>
    @if (popUpText()) {
      <p [attr.lang]="language()">{{ popUpText() }}</p>
    } @else {
      <p class="framed">{{ (showScheduleText() ? 'preferences.popUpText2' : 'preferences.popUpText1') | translate }}</p>
    }
    @if (okButtonText()) {
      <footer>
        <button type="button" class="btn btn-primary" [attr.lang]="language()" (click)="onClose(true)">
          {{ okButtonText() }}
        </button>
      </footer>
    }
    @if (isShowCancel()) {
      <button type="button" class="btn btn-block" (click)="onClose(false)">
        <u>{{ 'action.cancel' | translate }}</u>
      </button>
    }
  `,
  styles: `
    lib-dialog-head {
      justify-content: flex-end;
      margin-bottom: 0;
    }
    h2 {
      text-transform: uppercase;
    }
    :host > .framed {
      padding: var(--s4);
      border: 1px solid var(--line);
      border-radius: var(--r2);
      color: var(--text);
      text-align: center;
    }
  `,
})
export class PopUpComponent {
  /** The next three texts must already be translated. */
  readonly heading = input('');
  readonly popUpText = input('');
  readonly okButtonText = input('');
  /** The language of the three texts above, such as "en", if it isn't that of the page. */
  readonly language = input<string>();
  readonly showScheduleText = input(false);
  readonly isShowCancel = input(false);
  readonly displayModal = input.required<DisplayModal>();
  readonly decision = output<boolean>();

  protected onClose(decision: boolean): void {
    this.decision.emit(decision);
    this.displayModal().hide();
  }
}
