import { afterNextRender, Component, computed, type ElementRef, inject, input, output, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LocalstorageService } from '#core/session/localstorage.service';
import { openPartnerPage, partnerAppNamed } from '../../partner-pages';
import { PartnerExplanationComponent } from '../partner-app/partner-explanation.component';

/**
 * Explains how to connect the chosen partner app. Replaces the device tiles in the dialog `ConnectADeviceComponent`.
 */
@Component({
  selector: 'lib-connect-from-third-party-app',
  imports: [PartnerExplanationComponent, TranslatePipe],
  template: `
    <app-partner-explanation [app]="app()" />
    <footer>
      <button type="button" class="btn btn-default" (click)="hideConnectThirdPartyBlock.emit()">
        {{ 'action.goBack' | translate }}
      </button>
      <button #main type="button" class="btn btn-primary" (click)="connectDevice()">
        {{ 'connectADevice.connectDevice' | translate }}
      </button>
    </footer>
  `,
  styles: `
    footer {
      display: flex;
      gap: var(--s3);
      margin-top: var(--s5);
    }
    .btn {
      flex: 1;
      text-transform: uppercase;
      letter-spacing: 0.03em;
    }
  `,
})
export class ConnectFromThirdPartyAppComponent {
  readonly deviceName = input.required<string>();
  readonly hideConnectThirdPartyBlock = output();

  private readonly session = inject(LocalstorageService);
  private readonly main = viewChild.required<ElementRef<HTMLElement>>('main');
  protected readonly app = computed(() => partnerAppNamed(this.deviceName()));

  constructor() {
    // Move the focus to the main button, since the button that had it has just been removed.
    afterNextRender(() => this.main().nativeElement.focus());
  }

  protected connectDevice(): void {
    openPartnerPage(this.app(), this.session);
  }
}
