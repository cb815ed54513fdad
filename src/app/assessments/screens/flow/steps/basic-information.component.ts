import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { form, required } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslateHolder } from '#core/language/translate-holder';
import { type Day, today } from '#core/time/days';
import { RadioButtonsComponent } from '#library/choice/radio-buttons.component';
import { HvDatePickerComponent } from '#library/date-picker/hv-date-picker.component';
import { FORM_PARTS } from '#library/field/form-parts';
import type { GeoPlace } from '#library/geo-autocomplete/geo-settings';
import { HvGeoAutocompleteComponent } from '#library/geo-autocomplete/hv-geo-autocomplete.component';
import { InputDropdownComponent, type InputDropdownValue } from '#library/input-dropdown/input-dropdown.component';
import { timePattern } from '#library/timepicker/clock-time';
import { isEqual } from '#library/wizard/is-equal';
import { minuteOfDay } from '../../../entry-rules';
import { PLACE_SEARCH, placeFieldsOf } from '../../../environment';
import { joinErrorMessages } from '../threshold-validators';
import type { TrainingThresholdWizardState as State } from '../wizard-state';

const TEXTS = 'lib.addThreshold.basicInformation';

interface Values {
  assessmentDate: Day;
  startTime: InputDropdownValue<'AM' | 'PM'>;
  sessionType: 'INDOOR' | 'OUTDOOR';
}

/** Returns the values on which the weather depends. */
const circumstancesOf = (state: State) => [
  state.assessmentDate,
  minuteOfDay(`${state.trainAssessTime}${state.selectedPeriod}`),
  state.additionalProperties?.locationString,
  !!state.indoor,
];

@Component({
  selector: 'lib-basic-information',
  imports: [
    FORM_PARTS,
    HvDatePickerComponent,
    HvGeoAutocompleteComponent,
    InputDropdownComponent,
    RadioButtonsComponent,
    TranslatePipe,
  ],
  templateUrl: './basic-information.component.html',
  styleUrl: './step.css',
})
export class AssessmentBasicInformationComponent {
  readonly trainingThresholdWizardState = input<State>({});
  readonly onNext = output<State>();

  protected readonly maxDate = today();
  protected readonly timePeriods = [
    { text: 'a.m.', value: 'AM' },
    { text: 'p.m.', value: 'PM' },
  ] as const;
  protected readonly sessionTypes = [
    { label: `${TEXTS}.indoor`, value: 'INDOOR' },
    { label: `${TEXTS}.outdoor`, value: 'OUTDOOR' },
  ] as const;

  private readonly values = linkedSignal((): Values => {
    const { assessmentDate, trainAssessTime, selectedPeriod, indoor } = this.trainingThresholdWizardState();
    return {
      assessmentDate: assessmentDate ?? '',
      startTime: { textValue: trainAssessTime ?? '', dropDownValue: selectedPeriod ?? 'AM' },
      sessionType: indoor ? 'INDOOR' : 'OUTDOOR',
    };
  });
  protected readonly form = form(this.values, (path) => required(path.assessmentDate));

  /**
   * The place in the search field. `isLost` means that the field was cleared, or left with a text for which no place
   * was chosen.
   */
  protected readonly location = linkedSignal((): { text: string; place?: GeoPlace; isLost?: boolean } => ({
    text: this.trainingThresholdWizardState().additionalProperties?.locationString ?? '',
  }));
  protected readonly locationSettings = computed(() => ({
    ...PLACE_SEARCH,
    inputPlaceholderText: `${TEXTS}.locationPlaceholder`,
    inputString: this.location().text,
  }));
  /**
   * Whether the text was edited since a place was chosen. Tracked here, because the search field reports most edits
   * only a moment after the member has left it.
   */
  protected readonly isLocationEdited = linkedSignal({ source: this.location, computation: () => false });
  protected readonly wasLocationLeft = linkedSignal(() => !!this.location().isLost);

  private readonly timeText = computed(() => this.values().startTime.textValue);
  private readonly isTimeValid = computed(() => timePattern.test(this.timeText()));
  protected readonly timeLooksWrong = computed(() => {
    const field = this.form.startTime();
    return !this.isTimeValid() && (field.touched() || (!!this.timeText() && !field.dirty()));
  });
  protected readonly isInvalid = computed(
    () => this.form().invalid() || !this.isTimeValid() || !this.location().text || this.isLocationEdited(),
  );
  protected readonly errorLine = computed(() => {
    const fault = (name: string) => TranslateHolder.instant(`${TEXTS}.validationErrors.${name}`);
    const isTimeFaulty = !this.isTimeValid() && (this.timeText() || this.form.startTime().dirty());
    return joinErrorMessages([
      isTimeFaulty ? fault('startTimeError') : undefined,
      this.location().isLost ? fault('locationError') : undefined,
    ]);
  });

  protected onLocationChange(place: GeoPlace | null): void {
    this.location.set(place ? { text: place.description, place } : { text: '', isLost: true });
  }

  protected onContinue(): void {
    if (this.isInvalid()) return;
    const given = this.trainingThresholdWizardState();
    const { text, place } = this.location();
    const { assessmentDate, startTime, sessionType } = this.values();
    const state: State = {
      ...given,
      ...(place && placeFieldsOf(place)),
      additionalProperties: { ...given.additionalProperties, locationString: text },
      assessmentDate,
      trainAssessTime: startTime.textValue,
      selectedPeriod: startTime.dropDownValue,
      indoor: sessionType === 'INDOOR',
    };
    const hasChanged = !isEqual(circumstancesOf(given), circumstancesOf(state));
    this.onNext.emit({ ...state, shouldUpdateEnvironment: !!given.shouldUpdateEnvironment || hasChanged });
  }
}
