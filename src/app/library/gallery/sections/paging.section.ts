import { Component, signal } from '@angular/core';
import { BackArrowButtonComponent } from '../../back-arrow-button/back-arrow-button.component';
import { CopyToClipboardComponent } from '../../copy-to-clipboard/copy-to-clipboard.component';
import { PaginationComponent } from '../../pagination/pagination.component';

@Component({
  selector: 'lib-paging-section',
  imports: [BackArrowButtonComponent, CopyToClipboardComponent, PaginationComponent],
  template: `
    <lib-pagination [totalItems]="96" [itemsPerPage]="8" [currentPage]="page()" (pageChange)="page.set($event)" />
    <lib-pagination position="start" [totalItems]="3" [itemsPerPage]="8" [currentPage]="1" />
    <lib-copy-to-clipboard label="Calendar link" valueToCopy="webcal://korvid.example/calendar" />
    <div class="empty">
      <lib-back-arrow-button (onBack)="presses.set(presses() + 1)" />
      Steps back: {{ presses() }}
    </div>
  `,
  styles: '.empty { position: relative; background: var(--sunken); }',
  host: { class: 'stack' },
})
export class PagingSection {
  protected readonly page = signal(6);
  protected readonly presses = signal(0);
}
