import { computed, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { fromEvent, map } from 'rxjs';
import { MOBILE_BREAKPOINT, TABLET_BREAKPOINT } from '../constants/app-constants';

/** The window's width for templates. It includes the scroll bar, as in the style sheets' media queries. */
@Service()
export class ViewportService {
  readonly width = toSignal(fromEvent(window, 'resize').pipe(map(() => window.innerWidth)), {
    initialValue: window.innerWidth,
  });
  readonly isMobile = computed(() => this.width() < MOBILE_BREAKPOINT);
  /** Whether the window is as narrow as a phone's or a tablet's. */
  readonly isTablet = computed(() => this.width() < TABLET_BREAKPOINT);
}
