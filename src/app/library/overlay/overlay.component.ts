import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** The CSS alignment for each position of the message: vertical first, then horizontal. */
const PLACES = {
  center: 'center',
  'top-center': 'start center',
  'bottom-center': 'end center',
  'left-center': 'center start',
  'right-center': 'center end',
  'top-left': 'start',
  'top-right': 'start end',
  'bottom-left': 'end start',
  'bottom-right': 'end',
};

export type OverlayPosition = keyof typeof PLACES;

/** Blurs its content and shows a message over it, for missing data or a feature that must be unlocked. */
@Component({
  selector: 'lib-overlay',
  imports: [TranslatePipe],
  template: `
    <div class="content" [inert]="visible()"><ng-content /></div>
    @if (visible()) {
      <div class="cover" [style.place-content]="place()" [style.place-items]="place()">
        @if (descriptionText()) {
          <b>{{ descriptionText() }}</b>
        }
        <button
          type="button"
          class="btn"
          [class]="isUnlockBtn() ? 'btn-primary' : 'btn-default'"
          (click)="unlockClick.emit($event)"
        >
          {{ label() ?? ('overlay.dataNotAvailable' | translate) }}
        </button>
      </div>
    }
  `,
  // The content and the message share one grid cell, so that short content becomes as high as the message.
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
    }
    .content,
    .cover {
      grid-area: 1 / 1;
    }
    .content[inert] {
      filter: blur(4px);
      opacity: 0.5;
    }
    .cover {
      position: relative;
      display: grid;
      gap: var(--s3);
      padding: var(--s3);
      text-align: center;
    }
    .btn {
      white-space: normal;
    }
  `,
})
export class OverlayComponent {
  readonly visible = input(false);
  /** The text on the button. Like `descriptionText`, it must already be translated. */
  readonly label = input<string>();
  readonly descriptionText = input('');
  readonly isUnlockBtn = input(false);
  readonly labelPosition = input<OverlayPosition>('center');
  readonly unlockClick = output<MouseEvent>();

  protected readonly place = computed(() => PLACES[this.labelPosition()]);
}
