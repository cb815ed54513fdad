import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { pageLinks } from './page-links';

/**
 * Buttons for the pages of a list. The parent component shows the page that `pageChange` emits. An arrow that leads
 * nowhere gets `aria-disabled`, not `disabled`, so that it keeps the focus.
 */
@Component({
  selector: 'lib-pagination',
  imports: [IconComponent, TranslatePipe],
  template: `
    <nav
      class="pager"
      [class.arrows-only]="arrowsOnly()"
      [style.justify-content]="position()"
      [attr.aria-label]="'pagination.pages' | translate"
    >
      <button
        type="button"
        class="btn btn-icon"
        [attr.aria-label]="'pagination.previous' | translate"
        [attr.aria-disabled]="currentPage() <= 1"
        (click)="askFor(currentPage() - 1)"
      >
        <svg appIcon="chevron-left" />
      </button>
      @for (link of links(); track link.page) {
        <button
          type="button"
          class="btn page-link"
          [attr.aria-label]="'pagination.page' | translate: link"
          [attr.aria-current]="link.page === currentPage() ? 'page' : null"
          (click)="askFor(link.page)"
        >
          {{ link.label }}
        </button>
      }
      <button
        type="button"
        class="btn btn-icon"
        [attr.aria-label]="'pagination.next' | translate"
        [attr.aria-disabled]="currentPage() >= pageCount()"
        (click)="askFor(currentPage() + 1)"
      >
        <svg appIcon="chevron-right" />
      </button>
    </nav>
  `,
  styles: `
    :host {
      display: block;
    }
    .page-link {
      padding: 0;
    }
    .page-link:not([aria-current]) {
      font-weight: 400;
    }
    .btn:is([aria-current], [aria-disabled='true']) {
      background: none;
      cursor: default;
    }
    [aria-disabled='true'] {
      color: var(--line-strong);
    }
    .arrows-only > [aria-disabled='true']:not(:focus-visible) {
      visibility: hidden;
    }
    @media (max-width: 576px) {
      .page-link:not([aria-current]) {
        display: none;
      }
    }
  `,
})
export class PaginationComponent {
  /** The number of the current page, counted from 1. */
  readonly currentPage = input.required<number>();
  readonly totalItems = input.required<number>();
  readonly itemsPerPage = input.required<number>();
  readonly position = input<'start' | 'center' | 'end'>('end');
  /** Whether to hide the page numbers, and any arrow that leads nowhere. */
  readonly arrowsOnly = input(false, { transform: booleanAttribute });
  readonly pageChange = output<number>();

  protected readonly pageCount = computed(() => Math.max(1, Math.ceil(this.totalItems() / this.itemsPerPage())));
  protected readonly links = computed(() => (this.arrowsOnly() ? [] : pageLinks(this.currentPage(), this.pageCount())));

  protected askFor(page: number): void {
    if (page >= 1 && page <= this.pageCount() && page !== this.currentPage()) this.pageChange.emit(page);
  }
}
