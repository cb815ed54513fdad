import { Component, computed, inject, input } from '@angular/core';
import { disabled, form } from '@angular/forms/signals';
import { map } from 'rxjs';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { EditedRecord } from '#core/http/edited-record';
import { Saving } from '#core/http/saving';
import { LocalstorageService } from '#core/session/localstorage.service';
import { RadioButtonsComponent } from '#library/choice/radio-buttons.component';
import { SegmentedControlToggleComponent } from '#library/choice/segmented-control-toggle.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import type { Id } from '#schedule/schedule.records';
import { SeasonPlannerService } from '#schedule/season-planner.service';
import {
  changePref,
  draftOf,
  type Focus,
  isOnlySwimBikeRunAllowed,
  isTrained,
  validate,
  withoutUntrainedVolumes,
} from './phase-preferences-rules';

const DAYS = {
  none: 'None',
  mon: 'Monday',
  tue: 'Tuesday',
  wed: 'Wednesday',
  thu: 'Thursday',
  fri: 'Friday',
  sat: 'Saturday',
  sun: 'Sunday',
};
const daysOf = (...codes: (keyof typeof DAYS)[]) => codes.map((code) => [code, DAYS[code]]);

/** The preferences for one phase: what it trains, how much, and on which days. */
@Component({
  selector: 'app-phase-preferences',
  imports: [
    DialogHeadComponent,
    FORM_PARTS,
    LoadErrorComponent,
    RadioButtonsComponent,
    SegmentedControlToggleComponent,
  ],
  templateUrl: './phase-preferences.component.html',
  styles: `
    .groups {
      display: grid;
      align-items: start;
      gap: var(--s3) var(--s5);
    }
    @media (min-width: 576px) {
      .groups {
        grid-template-columns: repeat(3, minmax(0, 1fr));
      }
    }
    fieldset {
      margin: 0;
      padding: 0;
      border: 0;
    }
    legend {
      padding: 0;
      font: var(--type-small);
      font-weight: 600;
    }
    .check:has(:disabled) {
      color: var(--text-muted);
    }
    .clash {
      font: var(--type-small);
      color: var(--danger-strong);
    }
    :host > .spinner {
      margin-block: var(--s7);
    }
  `,
  host: { lang: 'en' },
})
export class PhasePreferencesComponent {
  private readonly planner = inject(SeasonPlannerService);
  private readonly session = inject(LocalstorageService);

  readonly phaseId = input.required<Id>();
  readonly raceId = input.required<Id>();
  readonly raceDistanceId = input(0);
  readonly displayModal = input<DisplayModal>();

  protected readonly dayFields = [
    { name: 'dayOff', label: 'Off Days', options: Object.entries(DAYS) },
    { name: 'bikeLongSessionDay', label: 'Long Bike Session', options: daysOf('sat', 'sun') },
    { name: 'runLongSessionDay', label: 'Long Run Session', options: daysOf('wed', 'sat', 'sun') },
  ] as const;
  protected readonly volumeFields = [
    { name: 'swimVolumePreference', label: 'Swim Training Volume' },
    { name: 'bikeVolumnPreferece', label: 'Bike Training Volume' },
    { name: 'runVolumePreference', label: 'Run Training Volume' },
  ] as const;
  protected readonly k2vOptions = [
    { value: 'true', displayValue: '<span class="wide-only">K2V&nbsp;</span>On' },
    { value: 'false', displayValue: '<span class="wide-only">K2V&nbsp;</span>Off' },
  ] as const;
  protected readonly strengthOptions = [
    { value: 0, label: 'No' },
    { value: 2, label: 'Yes' },
  ];
  protected readonly focuses = [
    { value: 'sbr', label: 'Swim, Bike & Run' },
    { value: 'br', label: 'Bike & Run' },
    { value: 'r', label: 'Run Only' },
  ] as const;

  protected readonly preferences = new EditedRecord({
    start: draftOf(undefined, 0),
    read: () =>
      this.planner
        .getPhasePreferences(this.phaseId(), this.raceId())
        .pipe(map((stored) => draftOf(stored, this.raceDistanceId()))),
    save: (data) => {
      const ids = { athleteId: this.session.getMemberId(), raceId: this.raceId(), phaseId: this.phaseId() };
      return this.planner.savePhasePreferences({ ...withoutUntrainedVolumes(data), ...ids });
    },
  });
  protected readonly data = this.preferences.draft;
  protected readonly form = form(this.data, (path) => {
    for (const { name } of this.volumeFields)
      disabled(path[name], ({ valueOf }) => !isTrained(name, valueOf(path.phaseTrainingPreferences)));
  });
  protected readonly saving = new Saving();
  protected readonly clash = computed(() => validate(this.data()));
  protected readonly isFocusFixed = computed(() => isOnlySwimBikeRunAllowed(this.raceDistanceId()));

  protected changePref(focus: Focus): void {
    this.data.update((data) => changePref(data, focus));
  }

  protected save(): void {
    if (this.clash()) return;
    this.saving.submit(this.form, () => this.preferences.save(), { done: () => this.closeModal() });
  }

  protected closeModal(): void {
    this.displayModal()?.hide();
  }
}
