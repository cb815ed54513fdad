import { inject, Service, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { environment } from '#environment';
import { DialogService } from '#core/dialogs/dialog.service';
import { serverMessageOf } from '#core/http/failures';
import { TranslationService } from '#core/language/translation.service';
import { formatDate } from '#core/time/format-date';
import { ToastService } from '#core/toast/toast.service';
import { SessionTimepickerComponent } from '#preferences/widgets/session-timepicker/session-timepicker.component';
import type { ScheduledSession } from '#schedule/schedule.records';
import { WeeklyService } from '#schedule/weekly.service';
import { DayStore } from '../day-store';

type Details = Partial<Pick<ScheduledSession, 'location' | 'sessionTime'>>;

/** Saves a session's location and start time without a progress dialog. A failure restores the stored values. */
@Service({ autoProvided: false })
export class SessionDetails {
  private readonly store = inject(DayStore);
  private readonly weekly = inject(WeeklyService);
  private readonly dialogs = inject(DialogService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslationService);

  private readonly unsaved = signal<{ sessionId: string; changes: Details }[]>([]);

  /** Returns the session with the changes that are still being saved. */
  latestOf(session: ScheduledSession): ScheduledSession {
    return this.unsaved()
      .filter(({ sessionId }) => sessionId === session.sessionId)
      .reduce((latest, { changes }) => ({ ...latest, ...changes }), session);
  }

  updateLocation(session: ScheduledSession, location: string): void {
    this.update(session, { location });
  }

  editTime(session: ScheduledSession): void {
    const dialog = this.dialogs.open(SessionTimepickerComponent, { inputs: { time: session.sessionTime } });
    dialog.instance.updateTime.subscribe((time) => {
      dialog.hide();
      if (time) this.update(session, { sessionTime: formatDate(time, 'hh:mmA') });
    });
  }

  private update(session: ScheduledSession, changes: Details): void {
    const save = { sessionId: session.sessionId, changes };
    this.unsaved.update((saves) => [...saves, save]);
    void this.send(session, changes).finally(() =>
      this.unsaved.update((saves) => saves.filter((other) => other !== save)),
    );
  }

  private async send(session: ScheduledSession, changes: Details): Promise<void> {
    try {
      await firstValueFrom(this.weekly.editDetails(session, changes));
      await this.store.showSaved(session.sessionId, changes);
    } catch (failure) {
      const email = environment.SUPPORT_EMAIL;
      const text = serverMessageOf(failure) ?? this.translate.instant('menuAction.defaultError', { email });
      this.toasts.show(text, 'error');
      await this.store.reload().catch(() => false);
    }
  }
}
