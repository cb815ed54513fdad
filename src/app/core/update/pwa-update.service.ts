import type { OverlayRef } from '@angular/cdk/overlay';
import { ComponentPortal } from '@angular/cdk/portal';
import { inject, Injector, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { SwUpdate } from '@angular/service-worker';
import { filter, switchMap, tap, timer } from 'rxjs';
import { overlayAtBottom } from '../toast/overlay-at-bottom';
import { UpdateAppModalComponent } from './update-app-modal.component';

const OFFER_MS = 60_000;

/** Offers a reload when the service worker has a new version ready. The phone app has no service worker. */
@Service()
export class PwaUpdateService {
  private readonly worker = inject(SwUpdate, { optional: true });
  private readonly injector = inject(Injector);
  private overlay?: OverlayRef;

  constructor() {
    this.worker?.versionUpdates
      .pipe(
        filter(({ type }) => type === 'VERSION_READY'),
        tap(() => this.offerReload()),
        switchMap(() => timer(OFFER_MS)),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.overlay?.detach());
  }

  checkForUpdate(): void {
    if (!this.worker?.isEnabled) return;
    this.worker.checkForUpdate().then(
      () => console.log('Checking for Update'),
      (failure) => console.warn(String(failure)),
    );
  }

  private offerReload(): void {
    console.log('Update available');
    this.overlay ??= overlayAtBottom(this.injector, 'update-notification');
    if (!this.overlay.hasAttached()) this.overlay.attach(new ComponentPortal(UpdateAppModalComponent));
  }
}
