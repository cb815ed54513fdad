import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogService } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { HourConversionPipe } from '#core/language/hour-conversion.pipe';
import { TranslationService } from '#core/language/translation.service';
import { formatDate } from '#core/time/format-date';
import { SegmentedControlToggleComponent } from '#library/choice/segmented-control-toggle.component';
import type { SwitchOption } from '#library/choice/switch.directive';
import type { ScheduleSlot } from '../../weekly-schedule.records';
import { SessionTimepickerComponent } from '../../widgets/session-timepicker/session-timepicker.component';

export type SlotSettings = Pick<ScheduleSlot, 'startTime' | 'environment'>;

/** The editor for the start time and environment of a slot. */
@Component({
  selector: 'app-time-environment-settings-block',
  imports: [HourConversionPipe, IconComponent, SegmentedControlToggleComponent, TranslatePipe],
  template: `
    <div class="split">
      <lib-segmented-control-toggle
        [ariaLabel]="'preferences.schedule.environment' | translate"
        [options]="environmentTypes()"
        [selectedOption]="draft().environment"
        (selectedOptionChange)="change({ environment: $event })"
      />
      <button type="button" class="input" (click)="pickTime()">
        <span class="visually-hidden">{{ 'preferences.sessions.editStartTime' | translate }}</span>
        <svg class="icon-sm" appIcon="clock" />{{ draft().startTime | hourConversion: 'hh:mmA' }}
      </button>
    </div>
    @if (isChanged()) {
      <div class="split">
        <button type="button" class="btn btn-default" (click)="draft.set(settings()); cancel.emit()">
          {{ 'action.cancel' | translate }}
        </button>
        <button type="button" class="btn btn-primary" (click)="settingsChanged.emit(draft()); cancel.emit()">
          {{ 'action.confirm' | translate }}
        </button>
      </div>
    }
  `,
  styles: `
    :host(:not([hidden])) {
      display: grid;
      gap: var(--s3);
      padding: var(--s1) var(--s3) var(--s3);
    }
    .split {
      gap: var(--s2);
      align-items: center;
    }
    .split:first-child {
      grid-template-columns: minmax(0, 1fr) auto;
    }
    .input {
      font: var(--type-small);
      white-space: nowrap;
    }
  `,
})
export class TimeEnvironmentSettingsBlockComponent {
  private readonly dialogs = inject(DialogService);
  private readonly texts = inject(TranslationService);

  readonly session = input.required<ScheduleSlot>();
  readonly settingsChanged = output<SlotSettings>();
  /** Emits when this editor must be closed: after "Cancel", and after a confirmed change. */
  readonly cancel = output();

  /**
   * The slot's settings. They are compared by value, since opening or closing the slot replaces its object, and this
   * must not reset unconfirmed choices.
   */
  protected readonly settings = computed(
    (): SlotSettings => ({ startTime: this.session().startTime, environment: this.session().environment }),
    { equal: isSame },
  );
  protected readonly draft = linkedSignal(this.settings);
  protected readonly isChanged = computed(() => this.session().isEdited || !isSame(this.draft(), this.settings()));
  protected readonly environmentTypes = computed((): SwitchOption<SlotSettings['environment']>[] => [
    { value: 'OUTDOOR', displayValue: this.texts.instant('Outdoor') },
    { value: 'INDOOR', displayValue: this.texts.instant('Indoor') },
  ]);

  protected change(changes: Partial<SlotSettings>): void {
    this.draft.update((draft) => ({ ...draft, ...changes }));
  }

  protected pickTime(): void {
    const dialog = this.dialogs.open(SessionTimepickerComponent, { inputs: { time: this.draft().startTime } });
    dialog.instance.updateTime.subscribe((time) => {
      dialog.hide();
      if (time) this.change({ startTime: formatDate(time, 'HH:mm') });
    });
  }
}

function isSame(one: SlotSettings, other: SlotSettings): boolean {
  return one.startTime?.slice(0, 5) === other.startTime?.slice(0, 5) && one.environment === other.environment;
}
