import { ChangeDetectorRef, computed, DestroyRef, Directive, inject, input, linkedSignal, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, of } from 'rxjs';
import { environment } from '#environment';
import { DialogService } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { serverMessageOf } from '#core/http/failures';
import { TranslateHolder } from '#core/language/translate-holder';
import { ViewportService } from '#core/platform/viewport.service';
import type { AthleteProfile } from '#core/profile/profile.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { ToastService } from '#core/toast/toast.service';
import { SessionTimepickerComponent } from '#preferences/widgets/session-timepicker/session-timepicker.component';
import type { MapPoint } from '#schedule/schedule-request.records';
import type { ScheduledSession, SessionWeather } from '#schedule/schedule.records';
import { getScore, getSessionTime } from '#schedule/session-display';
import { disciplineOf } from '#schedule/session-rules';
import { writeSessionTime } from '#schedule/session-time';
import { WeeklyService } from '#schedule/weekly.service';
import { convertToHHMM, getLocationText } from './number-rules';

type Settings = Pick<ScheduledSession, 'sessionTime' | 'indoor' | 'location'>;

/** The base class of both panels with a session's key numbers. Their texts are always in English. */
@Directive({ host: { class: 'card stack', lang: 'en' } })
export abstract class SessionNumbersDirective {
  protected readonly viewport = inject(ViewportService);
  protected readonly dialogs = inject(DialogService);
  protected readonly messages = inject(MessagesService);
  private readonly weekly = inject(WeeklyService);
  private readonly toasts = inject(ToastService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly view = inject(ChangeDetectorRef);

  readonly session = input.required<ScheduledSession>();
  readonly weather = input<SessionWeather | null>();
  readonly profile = input.required<Partial<AthleteProfile>>();
  readonly runIntensityMetric = input<string>();
  /** Emits when something was saved. The parent component should then read the session again. */
  readonly sessionChange = output();

  /** The member's address. Undefined while it loads. Null if there is none or it can't be read. */
  protected readonly accountAddress = toSignal(
    inject(UserProfileService)
      .subscription()
      .pipe(
        map((record) => record?.accountAddress ?? null),
        catchError((failure: unknown) => {
          console.error(failure);
          return of(null);
        }),
      ),
  );

  /** The settings that the panel shows. A change is visible immediately, and reverted if it can't be saved. */
  protected readonly settings = linkedSignal((): Settings => this.session());
  private readonly stored = linkedSignal((): Settings => this.session());

  protected readonly discipline = computed(() => disciplineOf(this.session()));
  protected readonly planned = computed(() => convertToHHMM(this.session().plannedTotal));
  protected readonly actual = computed(() => convertToHHMM(this.session().actualTotal));
  protected readonly score = computed(() => getScore(this.session()));
  protected readonly scoreTitle = computed(() =>
    this.score() === 'N/A' ? 'Tavrin only applies to Korvid-generated sessions.' : null,
  );
  protected readonly startTime = computed(() => {
    const [text = '', unit] = getSessionTime(this.settings().sessionTime).split(' ');
    return { text, unit };
  });
  protected readonly locationText = computed(() =>
    getLocationText(this.settings().location, this.accountAddress() ?? undefined),
  );

  protected editTime(): void {
    const dialog = this.dialogs.open(SessionTimepickerComponent, {
      inputs: { time: this.settings().sessionTime },
      panelClass: 'modal-sm',
    });
    dialog.instance.updateTime.subscribe((time) => {
      if (time && !Number.isNaN(time.getTime())) this.save('sessionTime', writeSessionTime(time));
      dialog.hide();
    });
  }

  protected show<Field extends keyof Settings>(field: Field, value: Settings[Field]): void {
    this.settings.update((settings) => ({ ...settings, [field]: value }));
  }

  protected takeBack(field: keyof Settings): void {
    // Render the refused value first. Otherwise, Angular might find the stored value unchanged since the last
    // rendering, and the control would keep showing what the member has chosen.
    if (!this.destroyRef.destroyed) this.view.detectChanges();
    this.show(field, this.stored()[field]);
  }

  /** Saves one setting. Each change is a separate request, and doesn't wait for others. */
  protected save<Field extends keyof Settings>(field: Field, value: Settings[Field], position?: MapPoint): void {
    this.show(field, value);
    const patch = { [field]: value, latitude: null, longitude: null };
    this.weekly.updateDayData(patch, this.session().sessionId, position).subscribe({
      next: () => {
        if (this.destroyRef.destroyed) return;
        this.stored.update((settings) => ({ ...settings, [field]: value }));
        const title = field === 'sessionTime' ? 'Session time has been updated.' : 'Updated';
        this.messages.modalMessage({
          modalTitle: title,
          message: '',
          modalType: 'success',
          successBtnTxt: TranslateHolder.instant('weeklyMenu.viewSessions'),
        });
        this.sessionChange.emit();
      },
      error: (failure: unknown) => {
        this.takeBack(field);
        this.tell(failure);
      },
    });
  }

  protected tell(failure: unknown): void {
    const usual = TranslateHolder.instant('menuAction.defaultError', { email: environment.SUPPORT_EMAIL });
    this.toasts.show(serverMessageOf(failure) ?? usual, 'error');
  }
}
