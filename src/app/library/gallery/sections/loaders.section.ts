import { Component, signal } from '@angular/core';
import { LoadErrorComponent } from '../../load-error/load-error.component';
import { AnimatedLoaderComponent } from '../../loaders/animated-loader.component';
import { BouncingDotsComponent } from '../../loaders/bouncing-dots.component';
import { LoadingMobileComponent } from '../../loaders/loading-mobile.component';
import { LoadingOverlayComponent } from '../../loaders/loading-overlay.component';

const KINDS = ['Page', 'Page, small', 'Veil', 'Veil, transparent'] as const;
const SHOWN_MS = 3500;

@Component({
  selector: 'lib-loaders-section',
  imports: [
    AnimatedLoaderComponent,
    BouncingDotsComponent,
    LoadErrorComponent,
    LoadingMobileComponent,
    LoadingOverlayComponent,
  ],
  template: `
    <div class="samples">
      <lib-bouncing-dots />
      <lib-bouncing-dots [dotCount]="3" customClass="bouncing-dots-small-additional-class" />
      <button type="button" class="btn btn-primary"><lib-animated-loader /></button>
      @for (kind of kinds; track kind) {
        <button type="button" class="btn btn-default" (click)="play(kind)">{{ kind }}</button>
      }
    </div>
    @switch (shown()) {
      @case ('Page') {
        <app-loading-overlay />
      }
      @case ('Page, small') {
        <app-loading-overlay small />
      }
      @case ('Veil') {
        <app-loading-mobile loadingText="Loading your session data..." />
      }
      @case ('Veil, transparent') {
        <app-loading-mobile loadingText="Loading next week..." transparent />
      }
    }
    <lib-load-error (retry)="play('Page, small')" />
  `,
  host: { class: 'stack' },
})
export class LoadersSection {
  protected readonly kinds = KINDS;
  protected readonly shown = signal<(typeof KINDS)[number] | null>(null);
  private timer?: ReturnType<typeof setTimeout>;

  protected play(kind: (typeof KINDS)[number]): void {
    this.shown.set(kind);
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.shown.set(null), SHOWN_MS);
  }
}
