import {
  Component,
  type ComponentRef,
  computed,
  DestroyRef,
  inject,
  input,
  signal,
  viewChild,
  ViewContainerRef,
} from '@angular/core';
import { catchError, defer, EMPTY, forkJoin, type Subscription, switchMap } from 'rxjs';
import type { CoachNotification } from '#coaching/coach-notification.records';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import { MessagesService } from '#core/dialogs/messages.service';
import { isRefusal } from '#core/http/failures';
import { IconComponent } from '#core/icons/icon.component';
import { sameId } from '#core/ids';
import type { DailyWorkoutMobileComponent } from '#daily-workout/widgets/daily-workout/daily-workout-mobile.component';
import { FillingLogoComponent } from '#library/loaders/filling-logo.component';
import { AthleteAccessService } from '../../athlete-access.service';
import { isAboutSession } from './notification-rules';

export const SELECTION_FAILED = 'Notification Status Update Failed';

const dayScreenCode = () => import('#daily-workout/widgets/daily-workout/daily-workout-mobile.component');

/** Shows the session that a notification is about. Meanwhile, the coach acts as the athlete whose session it is. */
@Component({
  selector: 'app-session-area',
  imports: [FillingLogoComponent, IconComponent],
  template: `
    @if (isLoadingSession()) {
      <div class="card empty" role="status" aria-label="Loading the session"><lib-filling-logo /></div>
    }
    <div [hidden]="isLoadingSession() || !shown()"><ng-container #host /></div>
    @if (!isLoadingSession() && !shown() && hasRows()) {
      <div class="card empty">
        <svg appIcon="file-text" />
        <p>{{ placeholder() }}</p>
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      align-self: stretch;
      border-radius: var(--r3);
    }
    /* Below a row: room for the row to move to the top of the window before its session has arrived. */
    @media (max-width: 991px) {
      :host(.has-session) {
        align-content: start;
        min-height: 100dvh;
      }
    }
    .empty {
      align-content: center;
    }
    .empty > .icon {
      width: 40px;
      height: 40px;
      stroke-width: 1.25;
      color: var(--text-muted);
    }
  `,
  host: { '[class.has-session]': 'hasSession()' },
})
export class SessionAreaComponent {
  private readonly access = inject(AthleteAccessService);
  private readonly loader = inject(DialogLoader);
  private readonly messages = inject(MessagesService);

  readonly selected = input<CoachNotification>();
  readonly hasRows = input(false);
  readonly isLoadingSession = signal(false);
  readonly shown = signal<CoachNotification | undefined>(undefined);

  protected readonly hasSession = computed(() => !!this.selected() && isAboutSession(this.selected()!));
  protected readonly placeholder = computed(() =>
    this.selected()?.notificationCategory === 'SUBSCRIPTION' && this.selected()?.notificationType === 'ATHLETE_ASSIGNED'
      ? 'Congratulations! A new athlete has been assigned to you.'
      : 'When session notifications are selected, session details will be displayed here.',
  );

  private readonly host = viewChild.required('host', { read: ViewContainerRef });
  private dayScreen?: ComponentRef<DailyWorkoutMobileComponent>;
  private preparing?: Subscription;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.clearComponent());
  }

  showSessionDetails(notification: CoachNotification): void {
    // The day screen reads an athlete's preferences only once, so another athlete needs a new screen.
    if (!sameId(notification.memberId, this.shown()?.memberId)) this.clearComponent();
    this.stopLoading();
    this.isLoadingSession.set(true);
    const loading = defer(dayScreenCode).pipe(
      catchError((failure: unknown) => {
        this.clearComponent();
        this.loader.tellMissingCode(failure);
        return EMPTY;
      }),
    );
    this.preparing = forkJoin([loading, this.access.preview(notification.memberId)])
      .pipe(
        switchMap(async ([code]) => {
          const existing = this.dayScreen;
          this.dayScreen ??= this.host().createComponent(code.DailyWorkoutMobileComponent);
          this.dayScreen.setInput('coachNotificationSessionId', notification.notificationTypeUniqueId);
          this.dayScreen.setInput('coachNotificationDay', notification.notificationDateTime);
          this.shown.set(notification);
          await existing?.instance.getDay(notification.notificationDateTime, notification.notificationTypeUniqueId);
        }),
      )
      .subscribe({
        complete: () => this.isLoadingSession.set(false),
        error: (failure: unknown) => {
          this.clearComponent();
          this.messages.defaultErrorModalMessage(isRefusal(failure) ? undefined : SELECTION_FAILED);
        },
      });
  }

  /** Cancels the loading of a session. The spinner stays, since another row's details are about to load. */
  stopLoading(): void {
    this.preparing?.unsubscribe();
  }

  clearComponent(): void {
    this.stopLoading();
    this.dayScreen?.destroy();
    this.dayScreen = undefined;
    this.shown.set(undefined);
    this.isLoadingSession.set(false);
    this.access.endPreview();
  }
}
