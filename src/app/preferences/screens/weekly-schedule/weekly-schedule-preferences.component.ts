import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { tap } from 'rxjs';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { serverMessageOf } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { ViewportService } from '#core/platform/viewport.service';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import { brokenDayRule } from '../../day-rules';
import {
  dayItems,
  DAYS_OFF,
  LONG_SESSIONS,
  longDaysDiffer,
  shapeOf,
  strengthChange,
  type WeekShape,
} from '../../training-days';
import { TrainingPreferenceService } from '../../training-preference.service';
import { Notices } from '../pop-up/notices';
import { StrengthLockComponent } from '../strength-lock.component';

const NOTICE_MS = 15_000;
const TEXTS = {
  bike: { label: 'preferences.schedule.longBikeDay', tooltip: 'preferences.schedule.longBikeTooltip' },
  run: { label: 'preferences.schedule.longRunDay', tooltip: 'preferences.schedule.longRunTooltip' },
};

/** The dialog for choosing the days of the long sessions, the strength sessions and the day off. */
@Component({
  selector: 'app-weekly-schedule-preferences',
  imports: [
    BusyButtonComponent,
    CustomTooltipDirective,
    DialogHeadComponent,
    DropdownMenuComponent,
    IconComponent,
    StrengthLockComponent,
    TranslatePipe,
  ],
  templateUrl: './weekly-schedule-preferences.component.html',
  styles: `
    hr {
      margin: 0;
    }
    .switch {
      font: var(--type-small);
      font-weight: 600;
    }
    app-strength-lock .switch {
      justify-content: flex-end;
      height: 100%;
    }
    .btn-link {
      margin-top: var(--s2);
    }
  `,
})
export class WeeklySchedulePreferencesComponent {
  private readonly profiles = inject(UserProfileService);
  private readonly athleteProfile = inject(LocalstorageService).athlete;
  private readonly relay = inject(TrainingPreferenceService);
  private readonly viewport = inject(ViewportService);
  private readonly loader = inject(DialogLoader);
  private readonly notices = inject(Notices);
  private readonly router = inject(Router);

  readonly displayModal = input.required<DisplayModal>();

  private readonly changes = signal<WeekShape>({});
  protected readonly shape = computed(() => shapeOf({ ...this.athleteProfile(), ...this.changes() }));
  private readonly hasStoredDayOff = computed(() => shapeOf(this.athleteProfile()).dayOff !== 'none');
  protected readonly dayOffFlag = linkedSignal(this.hasStoredDayOff);
  /** The key of the message if the chosen days can't be combined, else an empty string. */
  protected readonly error = signal('');
  protected readonly saving = new Saving();

  protected readonly daysOff = computed(() => dayItems(DAYS_OFF));
  protected readonly longSessions = computed(() =>
    LONG_SESSIONS.map(({ discipline, field, days }) => ({ field, items: dayItems(days), ...TEXTS[discipline] })),
  );

  constructor() {
    // The dialog shows the cached profile at once. Reading the profile again updates that copy.
    rxResource({ stream: () => this.profiles.profile() });
  }

  protected setDay(field: keyof WeekShape, day: string): void {
    this.changes.update((changes) => ({ ...changes, [field]: day }));
    this.error.set('');
  }

  protected setDayOffFlag(isOn: boolean): void {
    this.dayOffFlag.set(isOn);
    if (!isOn) this.setDay('dayOff', 'none');
  }

  protected setStrengthSession(isOn: boolean): void {
    this.changes.update((changes) => ({ ...changes, ...strengthChange(isOn) }));
  }

  protected updatePreferences(): void {
    this.error.set(brokenDayRule(this.shape())?.messageKey ?? '');
    if (this.error()) return;
    this.saving.run(() => this.profiles.saveProfile(this.changes()).pipe(tap(() => this.relay.saved.next())), {
      done: () => {
        this.displayModal().hide();
        const notice = this.notices.showsNextWeek();
        setTimeout(() => notice.hide(), NOTICE_MS);
      },
      failed: (_, cause) => this.notices.failure(serverMessageOf(cause)),
    });
  }

  protected openAdvancedSchedule(): void {
    if (longDaysDiffer(this.shape(), this.athleteProfile())) {
      this.notices.longDaysFirst('preferences.info.popUpText');
    } else if (this.viewport.isMobile()) {
      this.displayModal().hide();
      void this.router.navigate(['/season-planner/advance-schedule']);
    } else {
      const code = import('../advanced-schedule/advanced-schedule-preferences.component');
      void this.loader.open(
        code.then((m) => m.AdvancedSchedulePreferencesComponent),
        { panelClass: ['is-full', 'priority-modal-class'], backdrop: 'static' },
      );
    }
  }
}
