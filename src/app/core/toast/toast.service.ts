import type { OverlayRef } from '@angular/cdk/overlay';
import { ComponentPortal } from '@angular/cdk/portal';
import { Component, DestroyRef, inject, Injector, Service, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../icons/icon.component';
import { LocalstorageService } from '../session/localstorage.service';
import { overlayAtBottom } from './overlay-at-bottom';

const TOAST_MS = 5000;

type ToastKind = 'success' | 'error' | 'unsaved' | 'waiting';

const ICONS = {
  success: 'circle-check',
  error: 'alert-triangle',
  unsaved: 'alert-triangle',
  waiting: 'clock',
} as const;

interface Toast {
  text: string;
  kind: ToastKind;
}

/**
 * Shows one toast at a time, for five seconds. A new toast replaces the visible one, unless both have the same text. A
 * toast of the kind "waiting" stays until it is replaced or hidden. One of the kind "unsaved" stays until the member
 * closes it: if another toast covers it, it comes back afterwards.
 */
@Service()
export class ToastService {
  private readonly injector = inject(Injector);
  private readonly application = inject(DestroyRef);
  private readonly session = inject(LocalstorageService);
  private readonly current = signal<Toast | null>(null);
  private covered: Toast | null = null;
  private overlay?: OverlayRef;
  private timer?: ReturnType<typeof setTimeout>;

  readonly shown = this.current.asReadonly();

  show(text: string, kind: ToastKind = 'success'): void {
    // A write may end after the application was closed or its member has signed out. Its result then concerns nobody.
    if (this.application.destroyed || this.session.hasAskerLeft() || this.current()?.text === text) return;
    if (this.current()?.kind === 'unsaved') this.covered = this.current();
    if (kind === 'unsaved') this.covered = null;
    this.current.set({ text, kind });
    this.overlay ??= overlayAtBottom(this.injector, 'inline');
    if (!this.overlay.hasAttached()) this.overlay.attach(new ComponentPortal(ToastComponent));
    clearTimeout(this.timer);
    if (kind === 'success' || kind === 'error') this.timer = setTimeout(() => this.hide(), TOAST_MS);
  }

  hide(): void {
    clearTimeout(this.timer);
    this.current.set(this.covered);
    this.covered = null;
    if (!this.current()) this.overlay?.detach();
  }

  /** Hides all toasts, for when somebody else signs in or a coach goes on to another athlete. */
  clear(): void {
    this.covered = null;
    this.hide();
  }
}

@Component({
  selector: 'app-toast',
  imports: [IconComponent, TranslatePipe],
  template: `
    @if (toasts.shown(); as toast) {
      <svg [appIcon]="icons[toast.kind]" />
      <span>{{ toast.text }}</span>
      <button type="button" class="btn btn-icon" [attr.aria-label]="'action.close' | translate" (click)="toasts.hide()">
        <svg appIcon="x" />
      </button>
    }
  `,
  host: { class: 'toast on-ink', role: 'alert' },
})
class ToastComponent {
  protected readonly toasts = inject(ToastService);
  protected readonly icons = ICONS;
}
