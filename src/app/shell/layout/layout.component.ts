import { Component, computed, inject, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, Router, RouterOutlet } from '@angular/router';
import { filter, map, startWith } from 'rxjs';
import { ViewportService } from '../../core/platform/viewport.service';
import { LocalstorageService } from '../../core/session/localstorage.service';
import { SidebarService } from '../../core/session/sidebar.service';
import { type Frame, frameFor, type RouteFlags, type Situation } from './frame';

@Component({
  selector: 'app-layout',
  imports: [RouterOutlet],
  template: `<main canvas="canvas-wrap" [class.page]="frame().navigation" [class.nosidebar]="!frame().navigation">
    <router-outlet />
  </main>`,
  styles: ':host { display: block; min-height: 100dvh; }',
  host: {
    '[class.shell]': 'frame().sidebar || frame().coachSidebar',
    '[class.toggled]': 'sidebar.toggled',
    '[class.started-mobile]': 'frame().mobileUx',
  },
})
export class LayoutComponent {
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly session = inject(LocalstorageService);
  private readonly viewport = inject(ViewportService);
  protected readonly sidebar = inject(SidebarService);

  private readonly page = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      startWith(null),
      map(() => ({
        path: this.router.url.split(/[?#]/)[0]!,
        flags: (this.route.snapshot.firstChild?.data ?? {}) as RouteFlags,
      })),
    ),
    { requireSync: true },
  );

  private readonly situation = computed<Situation>(() => ({
    ...this.page(),
    signedIn: this.session.hasUserSignedIn(),
    coach: this.session.isCoachLogin(),
    narrow: this.viewport.isMobile(),
  }));

  protected readonly frame = linkedSignal<Situation, Frame>({
    source: this.situation,
    computation: (situation, previous) => frameFor(situation, previous?.value.mobileUx),
  });
}
