import { Component, computed, type ElementRef, input, type OnDestroy, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { CREATURES } from '../../creatures';

const SCHEMES: Record<string, string> = {
  ...Object.fromEntries(Object.entries(CREATURES).map(([type, { color }]) => [type.toLowerCase(), color])),
  swim: 'var(--swim)',
  bike: 'var(--bike)',
  run: 'var(--run)',
  light: 'var(--on-ink)',
};

/** Plays a short audio clip when its button is pressed. */
@Component({
  selector: 'app-audio-player',
  imports: [IconComponent, TranslatePipe],
  template: `
    <audio
      #audio
      preload="metadata"
      [attr.src]="audioSrc() || null"
      (playing)="playing.set(true)"
      (pause)="playing.set(false)"
      (error)="playing.set(false)"
      (durationchange)="audioLength.set(audio.duration)"
      (timeupdate)="audioProgress.set(audio.currentTime)"
    ></audio>
    <!-- Out of sight rather than gone while the bar stands in for it, so that it keeps the keyboard's focus. -->
    <button
      type="button"
      [class]="playing() && !showPlayButtonAlways() ? 'visually-hidden' : 'btn btn-icon'"
      [attr.aria-label]="(playing() ? 'audioPlayer.pause' : 'audioPlayer.play') | translate"
      (click)="playOrPause()"
    >
      <svg [appIcon]="playing() ? 'player-pause' : 'player-play'" />
    </button>
    @if (playing() || showPlayButtonAlways()) {
      <div
        class="progress"
        role="progressbar"
        [attr.aria-label]="'audioPlayer.position' | translate"
        [attr.aria-valuenow]="percentPlayed()"
      >
        <span [style.width.%]="percentPlayed()"></span>
      </div>
    }
  `,
  styles: `
    :host {
      justify-content: center;
      min-height: var(--control);
    }
    .btn {
      box-shadow: inset 0 0 0 2px var(--c);
      color: var(--c);
    }
    @media (hover: hover) {
      .btn:hover {
        background: var(--c);
        color: var(--on-color);
      }
    }
    .progress {
      background: color-mix(in srgb, var(--c) 25%, transparent);
    }
    .progress > span {
      transition: width var(--normal) linear;
    }
    .visually-hidden:focus-visible + .progress {
      outline: 2px solid;
      outline-offset: 2px;
    }
  `,
  host: { class: 'row', '[style.--c]': 'color()' },
})
export class AudioPlayerComponent implements OnDestroy {
  readonly audioSrc = input<string>();
  readonly colorSchemeType = input<string>();
  readonly showPlayButtonAlways = input(false);

  private readonly audio = viewChild.required<ElementRef<HTMLAudioElement>>('audio');
  protected readonly playing = signal(false);
  protected readonly audioProgress = signal(0);
  protected readonly audioLength = signal(0);
  protected readonly percentPlayed = computed(() => Math.round((100 * this.audioProgress()) / this.audioLength()) || 0);
  protected readonly color = computed(() => SCHEMES[this.colorSchemeType()?.toLowerCase() ?? ''] ?? 'var(--text-soft)');

  playOrPause(): void {
    if (!this.audioSrc()) return;
    const audio = this.audio().nativeElement;
    if (audio.paused) void audio.play();
    else audio.pause();
  }

  ngOnDestroy(): void {
    if (this.playing()) this.audio().nativeElement.pause();
  }
}
