import { computed, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { fromEvent, map } from 'rxjs';
import { MOBILE_BREAKPOINT, TABLET_BREAKPOINT } from '../constants/app-constants';

/** The window's width for templates. It counts the scroll bar in, as the style sheets' media queries do. */
@Service()
export class ViewportService {
  readonly width = toSignal(fromEvent(window, 'resize').pipe(map(() => window.innerWidth)), {
    initialValue: window.innerWidth,
  });
  readonly isMobile = computed(() => this.width() < MOBILE_BREAKPOINT);
  /** A phone or a tablet. */
  readonly isTablet = computed(() => this.width() < TABLET_BREAKPOINT);
}
