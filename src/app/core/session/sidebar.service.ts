import { inject, Service } from '@angular/core';
import { SIDEBAR_COLLAPSE_WIDTH } from '../constants/app-constants';
import { ViewportService } from '../platform/viewport.service';
import { LocalstorageService } from './localstorage.service';

const KEY = 'korvid.sidebar-toggled';

@Service()
export class SidebarService {
  private readonly storage = inject(LocalstorageService);
  private readonly viewport = inject(ViewportService);

  /** Whether the sidebar is collapsed: as the member chose, or else depending on the window's width. */
  get toggled(): boolean {
    const chosen = this.storage.getItem(KEY);
    return chosen === null ? this.viewport.width() < SIDEBAR_COLLAPSE_WIDTH : chosen === 'true';
  }

  set toggled(collapsed: boolean) {
    this.storage.setItem(KEY, String(collapsed));
  }

  toggle(): void {
    this.toggled = !this.toggled;
  }
}
