import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { form, FormField } from '@angular/forms/signals';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, map, of, tap } from 'rxjs';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { SaveFileService } from '#core/platform/save-file.service';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { AllowWholeNumbersDirective } from '#library/number-filters/allow-whole-numbers.directive';
import { MINUTE_FIELDS, readMinutes, stepMinutes, withFileType } from '#preferences/workout-export-preferences';
import { WorkoutExportPreferencesService } from '#preferences/workout-export-preferences.service';
import type { ScheduledSession } from '#schedule/schedule.records';
import { disciplineOf } from '#schedule/session-rules';
import { SessionService } from '#schedule/session.service';
import type { WorkoutExportOptions, WorkoutFileType } from '#schedule/workout-export.records';
import { DayStore } from '../day-store';
import { exportChoicesOf } from './export-choices';

type MinuteField = (typeof MINUTE_FIELDS)[number];

const FILE_TYPES: WorkoutFileType[] = ['ERG', 'MRC', 'FIT', 'ZWO'];
const METRICS = [
  { value: 'POWER', label: 'Power' },
  { value: 'HR', label: 'Heart Rate' },
  { value: 'PACE', label: 'Pace' },
] as const;
const MINUTE_ROWS: { field: MinuteField; label: string }[] = [
  { field: 'defaultPrependWUTime', label: 'exportSheet.prepend' },
  { field: 'defaultWUMSInsertTime', label: 'exportSheet.insert' },
  { field: 'defaultAppendMSTime', label: 'exportSheet.append' },
];

const eachMinuteField = <Value>(valueOf: (field: MinuteField) => Value) =>
  Object.fromEntries(MINUTE_FIELDS.map((field) => [field, valueOf(field)])) as Record<MinuteField, Value>;

/** The sheet that exports a session's workout as a file, for a device or another program. */
@Component({
  selector: 'app-export-sheet',
  imports: [
    AllowWholeNumbersDirective,
    BusyButtonComponent,
    DialogHeadComponent,
    FormField,
    HorizontalSwitchComponent,
    IconComponent,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './export-sheet.component.html',
  styleUrl: './sheet.css',
  styles: `
    .minutes {
      gap: var(--s1);
      font: var(--type-small);
    }
    .minutes > label {
      flex: 1;
    }
    .minutes > .btn {
      flex: none;
    }
    .minutes > .input {
      width: 60px;
      padding: 0;
      text-align: center;
    }
    .is-waiting {
      opacity: 0.5;
    }
  `,
})
export class ExportSheetComponent {
  private readonly store = inject(DayStore);
  private readonly workouts = inject(SessionService);
  private readonly exportPreferences = inject(WorkoutExportPreferencesService);
  private readonly messages = inject(MessagesService);
  private readonly files = inject(SaveFileService);
  private readonly translate = inject(TranslationService);

  readonly displayModal = input.required<DisplayModal>();
  readonly session = input.required<ScheduledSession>();

  /** The stored export preferences, or the defaults if they can't be read. */
  protected readonly preferred = rxResource({
    params: () => this.session().sessionId,
    stream: ({ params }) =>
      this.exportPreferences.getWorkoutExportPreferencesForSession(params).pipe(
        catchError(() => of({})),
        map(exportChoicesOf),
      ),
  });

  protected readonly choices = computed(() => this.store.exportChoices() ?? this.preferred.value());
  /** The form with the minute fields. It writes each change into the choices, which are kept when the sheet closes. */
  protected readonly minutes = form(
    linkedSignal(() => eachMinuteField((field) => String(this.choices()?.[field] || '')), {
      set: (typed) => this.choose(eachMinuteField((field) => readMinutes(typed[field]) ?? 0)),
    }),
  );
  protected readonly exporting = new Saving();
  protected readonly minuteRows = MINUTE_ROWS;
  protected readonly fileTypes = FILE_TYPES.map((value) => ({ value, displayValue: `.${value.toLowerCase()}` }));
  protected readonly exportMetricTypes = computed(() =>
    METRICS.filter(({ value }) => value !== 'PACE' || disciplineOf(this.session()) === 'run').map(
      ({ value, label }) => ({ value, displayValue: this.translate.instant(label) }),
    ),
  );

  protected exportFileTypeChanged(type: WorkoutFileType): void {
    this.choose(withFileType(this.choices()!, type));
  }

  protected step(field: MinuteField, by: 1 | -1): void {
    this.choose({ [field]: stepMinutes(this.choices()![field], by) });
  }

  protected choose(changes: Partial<WorkoutExportOptions>): void {
    this.store.exportChoices.set({ ...this.choices()!, ...changes });
  }

  protected exportSession(): void {
    const download = () =>
      this.workouts
        .exportSession(this.session().sessionId, this.choices()!)
        .pipe(tap(({ fileName, content }) => this.files.save(fileName, content)));
    this.exporting.run(download, {
      isQuiet: true,
      failed: (text) => this.messages.defaultErrorModalMessage(text),
      fallback: 'exportSheet.failed',
    });
  }
}
