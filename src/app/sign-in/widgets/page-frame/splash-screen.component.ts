import { Component, computed, inject, input, untracked } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { debounceTime } from 'rxjs';
import { DEBOUNCE_MS } from '#core/constants/app-constants';
import { ViewportService } from '#core/platform/viewport.service';
import type { SpecialCoachSettings } from '../../onboarding.records';
import { artwork } from './artwork';
import { teamOf } from './teams';

/** The workout that is drawn if there is no video: the zone of each step and, below, its minutes. */
const ZONES = [1, 2, 2, 3, 4, 1, 2, 3, 4, 5, 1, 2, 3, 4, 5, 6, 1, 2, 3, 4, 5, 1, 2, 3, 4, 2, 1];
const MINUTES = [8, 7, 3, 5, 4, 3, 3, 4, 4, 3, 3, 3, 4, 3, 3, 2.5, 3, 3, 4, 4, 3, 3, 3, 5, 4, 7, 8];

/** The background of an `.entry` page, as its last child: a team's picture, a video, or else a drawn workout. */
@Component({
  selector: 'app-splash-screen',
  template: `
    @if (specialBackgroundImg(); as picture) {
      <div class="backdrop"><img alt="" [src]="picture" /></div>
    } @else if (video(); as file) {
      <!-- A player does not look at its sources again: other files get another player. -->
      @for (name of [file]; track name) {
        <div class="backdrop">
          <video autoplay loop playsinline preload="auto" [muted]="true">
            <source type="video/webm" [src]="name + '.webm'" />
            <source type="video/mp4" [src]="name + '.mp4'" />
          </video>
        </div>
      }
    } @else {
      <div class="profile">
        @for (zone of zones; track $index) {
          <i [class]="'z' + zone" [style.flex-grow]="minutes[$index]"></i>
        }
      </div>
    }
  `,
  styles: `
    .profile {
      --unit: 2.6vh;
      min-height: 0;
      border: 0;
    }
    .backdrop {
      position: fixed;
      inset: 0;
      z-index: -1;
    }
    .backdrop::after {
      content: '';
      position: absolute;
      inset: 0;
      background: color-mix(in srgb, var(--ink) 70%, transparent);
      backdrop-filter: blur(10px);
    }
    img,
    video {
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
    @media (prefers-reduced-motion: reduce) {
      video {
        display: none;
      }
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class SplashScreenComponent {
  readonly specialCoachSettings = input<SpecialCoachSettings>();
  /** Not used: every edition has the same background. */
  readonly logoEditionType = input<string>();

  private readonly viewport = inject(ViewportService);
  private readonly isMobile = toSignal(toObservable(this.viewport.isMobile).pipe(debounceTime(DEBOUNCE_MS)), {
    initialValue: this.viewport.isMobile(),
  });

  protected readonly zones = ZONES;
  protected readonly minutes = MINUTES;
  protected readonly video = computed(() => artwork(`video/splash-screen${this.isMobile() ? '' : '-desktop'}`));
  /**
   * The URL of the team's picture, if there is one. Later changes to the settings are ignored, so that the page doesn't
   * flicker.
   */
  protected readonly specialBackgroundImg = computed(() => {
    const team = teamOf(untracked(this.specialCoachSettings));
    return team && artwork(`img/banners/${team.picture}`);
  });
}
