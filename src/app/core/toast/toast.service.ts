import type { OverlayRef } from '@angular/cdk/overlay';
import { ComponentPortal } from '@angular/cdk/portal';
import { Component, DestroyRef, inject, Injector, Service, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../icons/icon.component';
import { LocalstorageService } from '../session/localstorage.service';
import { overlayAtBottom } from './overlay-at-bottom';

const TOAST_MS = 5000;

type ToastKind = 'success' | 'error' | 'waiting';

const ICONS = { success: 'circle-check', error: 'alert-triangle', waiting: 'clock' } as const;

/**
 * At most one toast, for five seconds: a new one replaces it, the same one is not shown twice. One of the kind
 * "waiting" stays until then.
 */
@Service()
export class ToastService {
  private readonly injector = inject(Injector);
  private readonly application = inject(DestroyRef);
  private readonly session = inject(LocalstorageService);
  private readonly current = signal<{ text: string; kind: ToastKind } | null>(null);
  private overlay?: OverlayRef;
  private timer?: ReturnType<typeof setTimeout>;

  readonly shown = this.current.asReadonly();

  show(text: string, kind: ToastKind = 'success'): void {
    // A write may outlive the application, or its member's sign-in, and then it concerns nobody how it goes.
    if (this.application.destroyed || this.session.hasAskerLeft() || this.current()?.text === text) return;
    this.current.set({ text, kind });
    this.overlay ??= overlayAtBottom(this.injector, 'inline');
    if (!this.overlay.hasAttached()) this.overlay.attach(new ComponentPortal(ToastComponent));
    clearTimeout(this.timer);
    if (kind !== 'waiting') this.timer = setTimeout(() => this.hide(), TOAST_MS);
  }

  hide(): void {
    clearTimeout(this.timer);
    this.current.set(null);
    this.overlay?.detach();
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
