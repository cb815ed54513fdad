import { Component, computed, DestroyRef, ElementRef, inject, input, type OnInit, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize, map, type Observable } from 'rxjs';
import { iconFor } from '#core/icons/icon-for';
import { IconComponent } from '#core/icons/icon.component';
import { sameId } from '#core/ids';
import type { MeasurementSystem, MemberPreferences } from '#core/profile/profile.records';
import { LocalstorageService } from '#core/session/localstorage.service';
import { today } from '#core/time/days';
import { formatDate } from '#core/time/format-date';
import { LabelCheckboxComponent } from '#library/choice/label-checkbox.component';
import { HvDatePickerComponent } from '#library/date-picker/hv-date-picker.component';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import type { GeoPlace } from '#library/geo-autocomplete/geo-settings';
import { GlobalGeoAutocompleteComponent } from '#library/geo-autocomplete/global-geo-autocomplete.component';
import { KorvidTimepickerComponent } from '#library/timepicker/korvid-timepicker.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { AccountAddress, AssessedDiscipline, Assessment } from '../../assessment.records';
import { bikeNameOf, isManual } from '../../entry-rules';
import { environmentOf, PLACE_SEARCH, placeFieldsOf } from '../../environment';
import { ThresholdHistoryService } from '../../threshold-history.service';
import { conditionFacts, type Fact, FactsComponent, indoorFact } from '../facts.component';
import { ENVIRONMENT_FIELDS, faultOf, type Faults, isComplete, valueFieldsOf } from './row-checks';
import { RowFieldComponent } from './row-field.component';
import { assessmentTypesOf, fieldLooks, previewOf } from './row-texts';
import {
  type AssessmentRowRecord,
  type FieldName,
  formatTime,
  getAssessmentData,
  newValues,
  type RowValues,
  storedValues,
} from './row-values';

export type AssessmentRowMode =
  | 'EDIT_DATE_TIME_LOCATION'
  | 'PREVIEW_ENVIRONMENT_DETAILS'
  | 'EDIT_ENVIRONMENT_DETAILS'
  | 'SELECT_ASSESSMENT_TYPE'
  | 'EDIT_ASSESSMENT_INFO'
  | 'PREVIEW_ASSESSMENT_INFO'
  | 'EDIT_MANUAL_INFO'
  | 'PREVIEW_MANUAL_INFO';

/** A card in which one assessment is entered or edited. It emits the record, which the parent component saves. */
@Component({
  selector: 'lib-assessment-row',
  imports: [
    BusyButtonComponent,
    CustomTooltipDirective,
    DropdownMenuComponent,
    FactsComponent,
    GlobalGeoAutocompleteComponent,
    HvDatePickerComponent,
    IconComponent,
    KorvidTimepickerComponent,
    LabelCheckboxComponent,
    RowFieldComponent,
    TranslatePipe,
  ],
  templateUrl: './assessment-row.component.html',
  styleUrl: './assessment-row.component.css',
  host: { class: 'card' },
})
export class AssessmentRowComponent implements OnInit {
  readonly discipline = input.required<AssessedDiscipline>();
  readonly measurementSystem = input.required<MeasurementSystem>();
  readonly prefDateFormat = input('MM/DD/YYYY');
  readonly selectedAssessment = input<Assessment>();
  readonly accountAddress = input<AccountAddress>();
  readonly memberPreference = input<MemberPreferences>();
  readonly defaultAssessmentType = input<string>();
  /** The weather with which a new entry starts, until the real weather is looked up. */
  readonly temperatureValue = input<number | string>();
  readonly humidityValue = input<number | string>();
  readonly elevationValue = input<number | string>();
  /** Whether the parent component is saving. */
  readonly loading = input(false);
  readonly loadingChange = output<boolean>();
  readonly close = output();
  readonly onConfirmAssessment = output<AssessmentRowRecord>();

  private readonly thresholdHistoryService = inject(ThresholdHistoryService);
  private readonly profile = inject(LocalstorageService).athlete();
  private readonly destroyRef = inject(DestroyRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly maxDate = today();
  protected readonly environmentFields = ENVIRONMENT_FIELDS;
  protected readonly bikes = (this.profile.bikes ?? []).map(({ bikeId, bikeName }) => ({
    value: String(bikeId),
    text: bikeName,
  }));

  protected readonly mode = signal<AssessmentRowMode>('EDIT_DATE_TIME_LOCATION');
  protected readonly values = signal(newValues('run', this.profile));
  protected readonly faults = signal<Faults>({});
  protected readonly touched = signal<{ type?: boolean; bike?: boolean }>({});
  protected readonly isLookingUp = signal(false);
  protected readonly lookupFailed = signal(false);
  /** The fields whose values are being calculated: a run's pace from its power, or the power from the pace. */
  protected readonly converting = signal<Partial<Record<FieldName, boolean>>>({});

  protected readonly setting = computed(() => ({
    discipline: this.discipline(),
    system: this.measurementSystem(),
    isManual: this.mode().includes('MANUAL'),
  }));
  protected readonly icon = computed(() => iconFor(this.discipline()));
  protected readonly dateFormat = computed(() => this.prefDateFormat().replace('YYYY', 'YY'));
  protected readonly assessmentTypes = computed(() => assessmentTypesOf(this.discipline()));
  protected readonly valueFields = computed(() => valueFieldsOf(this.setting()));
  protected readonly looks = computed(() => fieldLooks(this.setting(), this.values().assessmentTypeValue));
  protected readonly isPreview = computed(() => /^PREVIEW_.*_INFO$/.test(this.mode()));

  private readonly place = computed(() => this.values().place);
  protected readonly locationSettings = computed(() => {
    const { city = '', state = '', latitude } = this.place();
    const text = city ? `${city}, ${state}` : '';
    const wasChosen = latitude !== undefined && latitude !== this.selectedAssessment()?.latitude;
    return { ...PLACE_SEARCH, inputPlaceholderText: text, inputString: wasChosen ? text : '' };
  });

  protected readonly summaries = computed((): Fact[][] => {
    const values = this.values();
    const { city = '', state = '' } = values.place;
    const text = `${formatDate(values.dateValue, this.dateFormat())} ${formatDate(values.time, 'hh:mm A')} ${city} ${state}`;
    return [
      [{ icon: 'map-pin', text }, indoorFact(values.indoorChecked)],
      ...(this.mode() === 'EDIT_ENVIRONMENT_DETAILS' ? [] : [conditionFacts(values, this.measurementSystem())]),
      ...(this.isPreview() ? previewOf(values, this.setting(), bikeNameOf(this.profile, values.bikeValue)) : []),
    ];
  });

  ngOnInit(): void {
    const entry = this.selectedAssessment();
    const discipline = this.discipline();
    if (!entry) {
      return this.values.set({
        ...newValues(discipline, this.profile, this.accountAddress(), this.defaultAssessmentType()),
        temperature: this.temperatureValue(),
        humidity: this.humidityValue(),
        elevation: this.elevationValue(),
      });
    }
    this.values.set(storedValues(entry, discipline, this.measurementSystem()));
    this.mode.set(isManual(entry) ? 'PREVIEW_MANUAL_INFO' : 'PREVIEW_ASSESSMENT_INFO');
    this.host.scrollIntoView({ behavior: 'smooth', block: 'nearest' });
  }

  protected change(changes: Partial<RowValues>): void {
    this.values.update((values) => ({ ...values, ...changes }));
  }

  protected type(name: FieldName, text: string): void {
    this.change({ [name]: text });
  }

  protected chooseBike(id: string): void {
    this.change({ bikeValue: this.profile.bikes?.find(({ bikeId }) => sameId(bikeId, id))?.bikeId });
  }

  protected onLocationInputChange(place: GeoPlace | null): void {
    this.change({ place: placeFieldsOf(place) });
  }

  protected onFieldLeft(name: FieldName): void {
    if (name === 'powerValue') this.faults.update((faults) => ({ ...faults, runTimeManualValue: undefined }));
    if (!this.check([name]) || this.discipline() !== 'run' || this.mode() !== 'EDIT_MANUAL_INFO') return;
    if (name === 'powerValue' || name === 'runTimeManualValue') this.convert(name === 'powerValue');
  }

  protected goNext(): void {
    const entry = this.selectedAssessment();
    switch (this.mode()) {
      case 'EDIT_DATE_TIME_LOCATION':
        return this.calculate();
      case 'PREVIEW_ENVIRONMENT_DETAILS':
        if (!entry) return this.mode.set('SELECT_ASSESSMENT_TYPE');
        return this.mode.set(isManual(entry) ? 'EDIT_MANUAL_INFO' : 'EDIT_ASSESSMENT_INFO');
      case 'EDIT_ENVIRONMENT_DETAILS':
        return this.confirmEnvironmentData();
      case 'SELECT_ASSESSMENT_TYPE':
        return this.mode.set('EDIT_ASSESSMENT_INFO');
      default:
        // Skip a run's power: it was checked when its field was left, and may be missing.
        this.check(this.valueFields().filter((name) => name !== 'powerValue' || this.discipline() !== 'run'));
        this.touched.set({ type: true, bike: true });
        if (this.isValid()) this.mode.set(this.setting().isManual ? 'PREVIEW_MANUAL_INFO' : 'PREVIEW_ASSESSMENT_INFO');
    }
  }

  protected previousStep(): void {
    switch (this.mode()) {
      case 'PREVIEW_ENVIRONMENT_DETAILS':
        return this.mode.set('EDIT_DATE_TIME_LOCATION');
      case 'EDIT_ENVIRONMENT_DETAILS':
        return this.confirmEnvironmentData();
      case 'SELECT_ASSESSMENT_TYPE':
        return this.mode.set('PREVIEW_ENVIRONMENT_DETAILS');
      case 'PREVIEW_ASSESSMENT_INFO':
        return this.mode.set('EDIT_ASSESSMENT_INFO');
      case 'PREVIEW_MANUAL_INFO':
        return this.mode.set('EDIT_MANUAL_INFO');
      default:
        this.faults.set({});
        this.touched.set({});
        this.mode.set(this.selectedAssessment() ? 'PREVIEW_ENVIRONMENT_DETAILS' : 'SELECT_ASSESSMENT_TYPE');
    }
  }

  protected confirmEnvironmentData(): void {
    if (!this.check(ENVIRONMENT_FIELDS)) return;
    this.lookupFailed.set(false);
    this.mode.set('PREVIEW_ENVIRONMENT_DETAILS');
  }

  protected confirmAssessment(): void {
    if (!this.isValid()) return;
    this.loadingChange.emit(true);
    this.onConfirmAssessment.emit(this.record());
  }

  private record(): AssessmentRowRecord {
    return getAssessmentData(this.values(), this.setting(), this.selectedAssessment());
  }

  private isValid(): boolean {
    return isComplete(this.values(), this.faults(), this.setting());
  }

  /** Sets or clears the errors of these fields, and returns whether all are valid. */
  private check(names: FieldName[]): boolean {
    const found = names.map((name) => [name, faultOf(name, this.values(), this.setting())]);
    this.faults.update((faults) => ({ ...faults, ...Object.fromEntries(found) }));
    return !found.some(([, fault]) => fault);
  }

  private calculate(): void {
    const { dateValue, time, place, indoorChecked } = this.values();
    if (!time || !place.city) return;
    const day = `${dateValue} ${formatDate(new Date(), 'hh:mm:ss')}.000`;
    const point = { latitude: place.latitude ?? null, longitude: place.longitude ?? null };
    const room = indoorChecked ? this.memberPreference() : undefined;
    const end = (hasFailed: boolean) => {
      this.isLookingUp.set(false);
      this.lookupFailed.set(hasFailed);
      this.mode.set(hasFailed ? 'EDIT_ENVIRONMENT_DETAILS' : 'PREVIEW_ENVIRONMENT_DETAILS');
    };

    this.isLookingUp.set(true);
    this.thresholdHistoryService
      .getWeather(day, formatTime(time), 'CURRENT', point, this.profile.athleteId!)
      .pipe(
        map(({ body }) => environmentOf(body.response, time.getHours(), this.measurementSystem(), room)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: ({ air, ...conditions }) => {
          this.change({ ...conditions, ...air });
          end(indoorChecked && !room);
        },
        error: () => end(true),
      });
  }

  private convert(isFromPower: boolean): void {
    this.change({ isRunManualPowerChanged: isFromPower });
    const [service, target] = [
      this.thresholdHistoryService,
      isFromPower ? 'runTimeManualValue' : 'powerValue',
    ] as const;
    const request: Observable<string | number> = isFromPower
      ? service.powerToPace(this.record(), true).pipe(map((pace) => pace.slice(-5)))
      : service.paceToPower(this.record(), true);
    const mark = (waits: boolean) => this.converting.update((fields) => ({ ...fields, [target]: waits }));

    mark(true);
    request
      .pipe(
        finalize(() => mark(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: (value) => this.change({ [target]: value }),
        error: (failure: unknown) =>
          console.error(`Error while converting ${isFromPower ? 'Power to Pace' : 'Pace to Power'}`, failure),
      });
  }
}
