import { Component, computed, effect, inject, input, linkedSignal, signal } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { TranslatePipe } from '@ngx-translate/core';
import { videoHost } from '#core/outside/video-host';

const LOADER_MS = 500;

/**
 * Plays a video from `VIDEO_HOST` in that site's own player, inside a frame, and any other video in the browser's
 * player.
 */
@Component({
  selector: 'lib-korvid-video',
  imports: [TranslatePipe],
  template: `
    @if (sanitizedUrl(); as address) {
      <!-- A frame that is sent to another address adds a step to the browser's history; a new frame does not. -->
      @for (frame of [{ url: url(), address }]; track frame.url) {
        <iframe [src]="frame.address" [title]="'video.title' | translate" allowfullscreen></iframe>
      }
      @if (videoLoading()) {
        <span class="spinner"></span>
      }
    } @else if (failed()) {
      <p class="small" role="status">{{ 'video.unavailable' | translate }}</p>
    } @else {
      <video
        [src]="url()"
        [attr.aria-label]="'video.title' | translate"
        controls
        playsinline
        preload="metadata"
        (error)="failed.set(true)"
      ></video>
    }
  `,
  styles: `
    :host {
      position: relative;
      overflow: hidden;
    }
    iframe,
    video {
      position: absolute;
      width: 100%;
      height: 100%;
      border: 0;
      outline-color: var(--on-ink);
      outline-offset: -4px;
    }
    .spinner {
      position: relative;
      width: 30px;
      height: 30px;
    }
    p {
      padding: var(--s4);
      text-align: center;
    }
  `,
  host: { class: 'video' },
})
export class KorvidVideoComponent {
  private readonly sanitizer = inject(DomSanitizer);

  readonly url = input.required<string>();

  protected readonly sanitizedUrl = computed(() => {
    const address = videoHost.frameAddress(this.url());
    return address ? this.sanitizer.bypassSecurityTrustResourceUrl(address) : null;
  });
  protected readonly failed = linkedSignal(() => !this.url());
  protected readonly videoLoading = signal(true);

  constructor() {
    effect((onCleanup) => {
      if (!this.sanitizedUrl()) return;
      this.videoLoading.set(true);
      const timer = setTimeout(() => this.videoLoading.set(false), LOADER_MS);
      onCleanup(() => clearTimeout(timer));
    });
  }
}
