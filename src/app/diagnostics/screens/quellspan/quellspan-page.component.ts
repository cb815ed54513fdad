import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogService } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { ViewportService } from '#core/platform/viewport.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { QuellspanModalComponent } from './quellspan-modal.component';
import { type ChangesStatus, QuellspanComponent } from './quellspan.component';
import './i18n/texts';

@Component({
  selector: 'app-quellspan',
  imports: [BusyButtonComponent, IconComponent, QuellspanComponent, QuellspanModalComponent, TranslatePipe],
  templateUrl: './quellspan-page.component.html',
  styles: `
    :host {
      display: block;
    }
    .bar {
      min-height: var(--control);
      margin-inline: 0;
    }
    /* Twelve blocks are a long way to scroll. */
    .bar.is-editing {
      position: sticky;
      top: 0;
      z-index: 1;
      padding-block: var(--s1);
      background: var(--page);
    }
    .more {
      margin-top: var(--s4);
      text-align: center;
    }
    .btn-link {
      font-style: italic;
    }
    @media (max-width: 575px) {
      .bar.is-editing {
        display: flex;
        flex-wrap: wrap;
      }
      .bar.is-editing > :last-child {
        margin-left: auto;
      }
    }
  `,
  // This page also opens without the frame, which would otherwise provide its margins.
  host: { class: 'page' },
})
export class QuellspanPageComponent {
  private readonly dialogs = inject(DialogService);
  private readonly viewport = inject(ViewportService);
  private readonly session = inject(LocalstorageService);

  protected readonly isCoachAccess = computed(() => this.session.actsAsAthlete());
  protected readonly editMode = signal(false);
  protected readonly changesStatus = signal<ChangesStatus>(undefined);
  protected readonly savingChanges = signal(false);
  protected readonly showInfo = signal(false);

  protected learnMore(): void {
    if (!this.viewport.isMobile())
      return void this.dialogs.open(QuellspanModalComponent, { panelClass: ['dialog-lg', 'custom-modal'] });
    this.showInfo.set(true);
    scrollTo(0, 0);
  }
}
