import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { openPartnerPage, partnerAppNamed } from '../../partner-pages';
import { PartnerExplanationComponent } from './partner-explanation.component';

/** The dialog that opens a partner app's page. It stays open to explain what to do there. */
@Component({
  selector: 'app-connect-from-third-party-modal',
  imports: [PartnerExplanationComponent, TranslatePipe],
  template: `
    <h2>{{ 'connections.info.connectTo' | translate }} {{ title() }}</h2>
    <app-partner-explanation [app]="app()" />
    <footer>
      <button type="button" class="btn btn-default" (click)="cancel()">{{ 'action.cancel' | translate }}</button>
      <button type="button" class="btn btn-primary" (click)="connect()">{{ 'action.connect' | translate }}</button>
    </footer>
  `,
})
export class ConnectFromThirdPartyModalComponent {
  private readonly session = inject(LocalstorageService);

  readonly displayModal = input<DisplayModal>();
  readonly deviceName = input.required<string>();

  protected readonly app = computed(() => partnerAppNamed(this.deviceName()));
  protected readonly title = computed(() => (this.app().key === 'applewatch' ? 'Qor | Connect' : this.app().name));

  protected connect(): void {
    openPartnerPage(this.app(), this.session);
  }

  protected cancel(): void {
    this.displayModal()?.hide();
  }
}
