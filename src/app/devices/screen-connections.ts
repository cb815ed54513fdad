import { computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, type ParamMap, Router } from '@angular/router';
import {
  catchError,
  distinctUntilChanged,
  EMPTY,
  filter,
  fromEvent,
  merge,
  type Observable,
  of,
  Subject,
  switchMap,
  take,
  tap,
} from 'rxjs';
import { isTrue } from '#core/flag';
import { phoneShell } from '#core/outside/phone-shell';
import { LocalstorageService } from '#core/session/localstorage.service';
import { type DeviceConnectionMap, DeviceConnectionService, type ReturnOptions } from './device-connection.service';
import { RETURN_PARAMETERS } from './exchange-returns';
import { PHONE_APP_MARKER } from './exchange-states';

const keysOf = (devices: DeviceConnectionMap) => Object.keys(devices).sort().join();

/**
 * The member's connections. Create an instance in a field of the screen or dialog that needs them. Reads the
 * connections, and completes a new one if a platform has sent the member back to the screen. When the screen is
 * destroyed, closes the last dialog that `DeviceConnectionService` opened.
 */
export class ScreenConnections {
  private readonly service = inject(DeviceConnectionService);
  private readonly session = inject(LocalstorageService);
  private readonly reads = new Subject<void>();
  private readonly answer = signal<DeviceConnectionMap | undefined>(undefined);
  private readonly failed = signal(false);
  private readonly hasEverFailed = signal(false);
  private inApp = phoneShell.isPresent;

  /** Empty until the connections have been read. A failed reading leaves them unchanged. */
  readonly devices = computed(() => this.answer() ?? {});
  readonly hasAny = computed(() => Object.keys(this.devices()).length > 0);
  readonly isRead = computed(() => !!this.answer());
  /** Whether the first reading has ended, successfully or not. */
  readonly isAnswered = computed(() => this.isRead() || this.hasEverFailed());
  /** Whether the last reading has failed and none has worked before. */
  readonly isUnreadable = computed(() => this.failed() && !this.isRead());
  /** Emits when the connections may have changed: after a new connection, or if another reading shows a difference. */
  readonly changed = new Subject<void>();

  constructor(options: ReturnOptions = {}) {
    inject(DestroyRef).onDestroy(() => this.service.hideAllModals());
    this.service.exchangeEnded.pipe(takeUntilDestroyed()).subscribe(() => this.changed.next());

    // Read the connections again when the member returns from the page of a partner app: it was open in another window,
    // or, in the phone's in-app browser, in place of this page.
    const returns = merge(
      fromEvent(window, 'focus'),
      fromEvent<PageTransitionEvent>(window, 'pageshow').pipe(filter(({ persisted }) => persisted)),
    );
    merge(of(null), this.reads, this.service.exchangeEnded, returns)
      .pipe(
        switchMap(() => this.read()),
        takeUntilDestroyed(),
      )
      .subscribe((devices) => this.take(devices ?? {}));

    // Wait until the page has opened. Only then can its URL be changed, and a dialog stay open.
    const router = inject(Router);
    const route = inject(ActivatedRoute);
    const hasArrived: Observable<unknown> = router.currentNavigation()
      ? router.events.pipe(
          filter((event) => event instanceof NavigationEnd),
          take(1),
        )
      : of(null);
    hasArrived
      .pipe(
        switchMap(() => route.queryParamMap),
        tap((query) => query.get('reload') && this.reload()),
        // Don't handle the platform's parameters again when the page changes other parameters of its URL.
        distinctUntilChanged((one, other) => RETURN_PARAMETERS.every((name) => one.get(name) === other.get(name))),
        takeUntilDestroyed(),
      )
      .subscribe((query) => this.follow(query, options));
  }

  /** Connects a vendor. `route` is the page to return to, by default the devices screen. */
  connect(name: string, state?: string, route?: string, inNewWindow?: boolean): void {
    void this.service.connectDevice(name, this.inApp, state, route, inNewWindow);
  }

  reload(): void {
    this.reads.next();
  }

  /** Takes a removed connection off the screen without waiting for the next reading. */
  forget(key: string): void {
    this.answer.set(Object.fromEntries(Object.entries(this.devices()).filter(([other]) => other !== key)));
    this.service.renewProfile();
  }

  private read() {
    this.failed.set(false);
    return this.service.getDevices().pipe(
      catchError(() => {
        this.failed.set(true);
        this.hasEverFailed.set(true);
        return EMPTY;
      }),
    );
  }

  private take(devices: DeviceConnectionMap): void {
    const before = this.answer();
    this.answer.set(devices);
    if (!before || keysOf(before) === keysOf(devices)) return;
    this.service.renewProfile();
    this.changed.next();
  }

  private follow(query: ParamMap, options: ReturnOptions): void {
    const state = query.get('state') ?? '';
    // Garmin and Wahoo may omit the phone app's marker, so the hand-over page has also stored a flag.
    const goesByFlag = query.has('oauth_verifier') || state.startsWith('wahooAdd');
    this.inApp ||= state.includes(PHONE_APP_MARKER) || (goesByFlag && isTrue(this.session.getItem('isFromAppShell')));
    void this.service.readReturn(query, options);
  }
}
