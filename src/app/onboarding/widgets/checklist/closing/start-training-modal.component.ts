import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonUtils } from '#core/common-utils';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { browserWindow } from '#core/platform/browser-window';

interface StartTrainingModalConfig {
  title: string;
  description: string;
  buttonText: string;
  linkText: string;
  /** The path that the button opens. Without a path, the button or link only closes the dialog. */
  buttonUrl?: string;
  linkUrl?: string;
}

const PHONE: StartTrainingModalConfig = {
  title: 'startTraining.mobile.title',
  description: 'startTraining.mobile.description',
  buttonText: 'startTraining.mobile.buttonText',
  linkText: 'startTraining.mobile.linkText',
  linkUrl: '/',
};

const DESKTOP: StartTrainingModalConfig = {
  title: 'startTraining.desktop.title',
  description: 'startTraining.desktop.description',
  buttonText: 'startTraining.desktop.buttonText',
  buttonUrl: '/',
  linkText: 'startTraining.desktop.linkText',
  linkUrl: '/user/devices',
};

/** The last dialog of onboarding, which offers two ways to continue. */
@Component({
  selector: 'lib-start-training-modal',
  imports: [IconComponent, TranslatePipe],
  template: `
    <div class="lock muted"><svg appIcon="lock-open" /></div>
    <div class="picture"><svg appIcon="circle-check" class="is-done" /></div>
    <h2>{{ config.title | translate }}</h2>
    <p [innerHTML]="config.description | translate"></p>
    <div class="ways">
      <button type="button" class="btn btn-primary" (click)="follow(config.buttonUrl)">
        {{ config.buttonText | translate }}
      </button>
      <button type="button" class="btn link" (click)="follow(config.linkUrl)">{{ config.linkText | translate }}</button>
    </div>
  `,
  styleUrl: './closing.css',
  styles: `
    .ways {
      display: grid;
      gap: var(--s2);
      margin-top: var(--s5);
    }
    .link {
      text-decoration: underline;
    }
  `,
})
export class StartTrainingModalComponent {
  readonly displayModal = input<DisplayModal>();

  protected readonly config = CommonUtils.isMobile() ? PHONE : DESKTOP;

  protected follow(path?: string): void {
    if (path) browserWindow.load(location.origin + path);
    else this.displayModal()?.hide();
  }
}
