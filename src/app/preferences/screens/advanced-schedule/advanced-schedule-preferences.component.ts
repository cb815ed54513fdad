import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { Router, type UrlTree } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { tap } from 'rxjs';
import { SINGLE_DAY_ROUTE, WEEKLY_SUMMARY_ROUTE } from '#core/constants/routes';
import { DialogService, type DisplayModal } from '#core/dialogs/dialog.service';
import { EditedRecord } from '#core/http/edited-record';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { ViewportService } from '#core/platform/viewport.service';
import { injectWayUp } from '#core/platform/way-up';
import { LocalstorageService } from '#core/session/localstorage.service';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { AdvancedSchedulePreferencesService } from '../../advanced-schedule-preferences.service';
import { withSlotEdits } from '../../schedule-slots';
import { type DayChoice, shapeOf } from '../../training-days';
import { TrainingPreferenceService } from '../../training-preference.service';
import type { DaySchedule } from '../../weekly-schedule.records';
import { Notices } from '../pop-up/notices';
import { confirmationMsgOf, withEntry } from './change-list';
import { SessionPrioritiesComponent } from './session-priorities.component';
import { SlotWeekComponent } from './slot-week.component';

export interface AdvancedScheduleState {
  /** Whether the editor saves the week itself. If not, it returns the week to the training preferences card. */
  shouldEnableSave: boolean;
  /** The day off that the card shows, saved or not. By default, the stored one is used. */
  dayOff?: DayChoice;
  /** The card's week, with unsaved edits. If `load` is true, the editor starts with it instead of the stored week. */
  daySessions?: {
    load: boolean;
    daySessionOriginal: DaySchedule[];
    daySessionsUpdated: DaySchedule[];
    updatedSessions: string[];
  };
}

/** The editor of the weekly pattern, as a page or as a dialog. */
@Component({
  selector: 'app-advanced-schedule-preferences',
  imports: [BusyButtonComponent, IconComponent, LoadErrorComponent, SlotWeekComponent, TranslatePipe],
  templateUrl: './advanced-schedule-preferences.component.html',
  styleUrl: './advanced-schedule-preferences.component.css',
  host: { '[class.card]': '!displayModal()' },
})
export class AdvancedSchedulePreferencesComponent {
  private readonly schedules = inject(AdvancedSchedulePreferencesService);
  private readonly relay = inject(TrainingPreferenceService);
  private readonly athlete = inject(LocalstorageService).athlete;
  private readonly dialogs = inject(DialogService);
  private readonly notices = inject(Notices);
  private readonly router = inject(Router);
  private readonly wayUp = injectWayUp();
  protected readonly isMobile = inject(ViewportService).isMobile;

  readonly initialState = input<AdvancedScheduleState>({ shouldEnableSave: true });
  /** Undefined if the editor is a page. */
  readonly displayModal = input<DisplayModal>();

  private readonly given = computed(() => {
    const { daySessions } = this.initialState();
    return daySessions?.load ? daySessions : undefined;
  });
  protected readonly schedule = new EditedRecord({
    of: () => !this.given() || undefined,
    read: () => this.schedules.getMemberSchedulePreferences(),
    save: (week) => this.schedules.updateSchedulePreferences(week),
    merge: withSlotEdits,
    failed: () => this.notices.failure('preferences.schedule.fetchPreferencesFailed'),
  });
  private readonly handedBack = linkedSignal(() => this.given()?.daySessionsUpdated);
  protected readonly daySessionsOriginal = computed(() => this.given()?.daySessionOriginal ?? this.schedule.stored());
  protected readonly daySessions = computed(() => this.handedBack() ?? this.schedule.draft() ?? []);
  private readonly updatedSessions = linkedSignal(() => this.given()?.updatedSessions ?? []);
  protected readonly dayOff = computed(() => this.initialState().dayOff ?? shapeOf(this.athlete()).dayOff);
  protected readonly confirmationMsg = computed(() => confirmationMsgOf(this.updatedSessions()));
  /**
   * The key of the list of slots in the template. A new key recreates the list, and so discards choices that the member
   * hasn't confirmed.
   */
  protected readonly attempts = signal([Symbol()]);
  protected readonly saving = new Saving();

  protected noteChange({ entry, former }: { entry: string; former?: string }): void {
    this.updatedSessions.update((entries) => withEntry(entries, entry, former));
  }

  protected change(week: DaySchedule[]): void {
    (this.given() ? this.handedBack : this.schedule.draft).set(week);
  }

  protected saveAllChanges(): void {
    this.saving.run(() => this.schedule.save().pipe(tap(() => this.relay.saved.next())), {
      done: () => void this.leave().then(() => this.notices.showsNextWeek()),
      failed: (text) => this.notices.failure(text),
      fallback: 'preferences.schedule.updatePreferencesFailed',
    });
  }

  protected notifyAllChanges(): void {
    this.relay.onConfirmWeeklyAdvancedScheduleSettings(this.daySessions(), this.updatedSessions());
    void this.leave();
  }

  protected discardChanges(): void {
    this.change(this.daySessionsOriginal() ?? []);
    this.updatedSessions.set([]);
    this.attempts.set([Symbol()]);
    this.relay.onConfirmWeeklyAdvancedScheduleSettings(this.daySessions(), []);
  }

  protected close(): void {
    this.discardChanges();
    if (this.displayModal()) void this.leave();
    else this.wayUp(this.nextPage());
  }

  protected explainPriorities(): void {
    this.dialogs.open(SessionPrioritiesComponent);
  }

  private async leave(): Promise<unknown> {
    const dialog = this.displayModal();
    return dialog ? dialog.hide() : this.router.navigateByUrl(this.nextPage());
  }

  private nextPage(): UrlTree {
    return this.isMobile()
      ? this.router.createUrlTree([SINGLE_DAY_ROUTE], { queryParams: { minDate: new Date() } })
      : this.router.createUrlTree([WEEKLY_SUMMARY_ROUTE]);
  }
}
