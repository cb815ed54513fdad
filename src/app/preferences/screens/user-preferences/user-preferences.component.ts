import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, concat, map, type Observable, of, switchMap, toArray } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { editsOf, withEdits } from '#core/edits';
import { EditedRecord } from '#core/http/edited-record';
import { Saving } from '#core/http/saving';
import { LocalizedNumberPipe } from '#core/language/localized-number.pipe';
import { TranslationService } from '#core/language/translation.service';
import { MemberPreferencesService } from '#core/profile/member-preferences.service';
import type {
  DateFormatPreference,
  MeasurementSystem,
  MemberPreferences,
  SegmentType,
} from '#core/profile/profile.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { typedNumber } from '#core/text';
import { dateOrderNamed } from '#core/time/date-order';
import { SEGMENTS } from '#devices/vendors';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import type { SwitchOption } from '#library/choice/switch.directive';
import { EditCardComponent } from '#library/edit-card/edit-card.component';
import { SettingComponent } from '#library/edit-card/setting.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { DisciplineDiscComponent } from '../discipline-disc.component';
import { InfoButtonComponent } from '../info/info-button.component';
import {
  INDOOR_MEASURES,
  type IndoorValues,
  isWithin,
  type Range,
  TAVRIN_RANGE,
  toMetric,
  toStandard,
} from './indoor-values';

const INDOOR_FIELDS = [
  { name: 'temperature', label: 'weather.temperature', fault: 'weather.temperatureRange' },
  { name: 'humidity', label: 'weather.humidity', fault: 'weather.HumidityRange' },
  { name: 'elevation', label: 'weather.elevation', fault: 'weather.ElevationRange' },
] as const;

const NO_SCORES: Record<SegmentType, string> = { SWIM: '', BIKE: '', RUN: '' };

/** The switch knows two orders. Any other would be shown, and saved, as one of them. */
const dateOrderOf = ({ prefDateFormat }: Partial<MemberPreferences>) => dateOrderNamed(prefDateFormat?.toUpperCase());

const INDOOR_VALUES = {
  temperature: 'indoorTemperature',
  humidity: 'indoorHumidity',
  elevation: 'indoorElevation',
} as const;

const standardTextsOf = (stored: Partial<MemberPreferences> = {}): IndoorValues => ({
  temperature: String(stored.indoorTemperature ?? 0),
  humidity: String(stored.indoorHumidity ?? 0),
  elevation: String(stored.indoorElevation ?? 0),
});

/** What the card saves: always all of it, whatever has changed. */
const cardPartOf = (record: Partial<MemberPreferences>): Partial<MemberPreferences> => ({
  ...(record.measurementSystem && { measurementSystem: record.measurementSystem }),
  prefDateFormat: dateOrderOf(record),
  indoorHumidity: Number(record.indoorHumidity ?? 0),
  indoorTemperature: Number(record.indoorTemperature ?? 0),
  indoorElevation: Number(record.indoorElevation ?? 0),
});

/** Date format, units, indoor conditions and the lowest scores that race projections reckon with. */
@Component({
  selector: 'app-user-preferences',
  imports: [
    DisciplineDiscComponent,
    EditCardComponent,
    FORM_PARTS,
    HorizontalSwitchComponent,
    InfoButtonComponent,
    LoadErrorComponent,
    LocalizedNumberPipe,
    SettingComponent,
    TranslatePipe,
  ],
  templateUrl: './user-preferences.component.html',
  styles: `
    .setting-group:last-child {
      border: 0;
    }
    .wells {
      align-items: start;
    }
    .wells ::ng-deep .input {
      min-height: 44px;
      font: var(--type-body);
    }
    lib-horizontal-switch {
      min-width: 200px;
    }
    .skeleton {
      height: 360px;
      margin-block: var(--s4);
    }
  `,
})
export class UserPreferencesComponent {
  private readonly memberPreferences = inject(MemberPreferencesService);
  private readonly profiles = inject(UserProfileService);
  private readonly messages = inject(MessagesService);
  private readonly texts = inject(TranslationService);

  protected readonly preferences = new EditedRecord({
    start: {} as Partial<MemberPreferences>,
    read: () => this.memberPreferences.getMemberPreferences(),
    // The profile is read anew, since the other screens take units and date format from its cached copy.
    save: (record) =>
      this.memberPreferences.saveMemberPreferences(cardPartOf(record)).pipe(switchMap(() => this.profiles.profile())),
  });
  /** A score that the member never had is left out until something is typed for it. */
  protected readonly scores = new EditedRecord({
    start: NO_SCORES,
    read: () =>
      this.memberPreferences.getTavrinScorePreferences().pipe(
        map((stored) => {
          const texts = stored.map(({ segmentTypeEnum, minimumTavrinScore }) => [
            segmentTypeEnum,
            String(minimumTavrinScore ?? ''),
          ]);
          return { ...NO_SCORES, ...(Object.fromEntries(texts) as Partial<typeof NO_SCORES>) };
        }),
      ),
    save: (scores) => {
      const present = Object.entries(scores).filter(([, score]) => score);
      const numbers = present.map(([segment, score]) => [segment, typedNumber(score)]);
      return this.memberPreferences.saveTavrinScorePreferences(Object.fromEntries(numbers));
    },
  });

  protected readonly editing = signal(false);
  protected readonly saving = new Saving();
  protected readonly scoreForm = form(this.scores.draft);
  protected readonly dateOrder = computed(() => dateOrderOf(this.preferences.draft()));
  protected readonly system = computed(() => this.preferences.draft().measurementSystem);

  private readonly storedIndoor = computed(() => standardTextsOf(this.preferences.stored()));
  /** As typed, in the units on show. */
  private readonly indoor = linkedSignal<{ isMetric: boolean; stored: IndoorValues }, IndoorValues>({
    source: () => {
      const isMetric = this.system() === 'metric';
      return { isMetric, stored: isMetric ? toMetric(this.storedIndoor()) : this.storedIndoor() };
    },
    computation: ({ isMetric, stored }, previous) =>
      previous?.source.isMetric === isMetric ? withEdits(stored, previous.source.stored, previous.value) : stored,
  });
  protected readonly indoorForm = form(this.indoor);

  protected readonly indoorFields = computed(() => {
    const indoor = this.indoor();
    return INDOOR_FIELDS.map(({ name, label, fault }) => {
      const { unit, range } = INDOOR_MEASURES[this.system() === 'metric' ? 'metric' : 'standard'][name];
      return {
        name,
        label,
        unit,
        value: typedNumber(indoor[name]),
        error: this.rangeMessage(indoor[name], range, fault),
      };
    });
  });
  protected readonly scoreFields = computed(() =>
    SEGMENTS.map((segment) => {
      const value = this.scores.draft()[segment];
      const error = this.rangeMessage(value, TAVRIN_RANGE, 'weather.tavrinRange');
      return { segment, sport: segment.toLowerCase(), value, error };
    }),
  );
  protected readonly isSaveDisabled = computed(() => {
    const stored = this.scores.stored() ?? NO_SCORES;
    const scores = this.scoreFields().filter(({ segment, value }) => value || stored[segment]);
    return [...this.indoorFields(), ...scores].some(({ error }) => error);
  });

  protected readonly dateFormats = computed((): SwitchOption<DateFormatPreference>[] => [
    { value: 'DD/MM/YYYY', displayValue: this.texts.instant('preferences.international') },
    { value: 'MM/DD/YYYY', displayValue: 'US' },
  ]);
  protected readonly systems = computed((): SwitchOption<MeasurementSystem>[] => [
    { value: 'standard', displayValue: this.texts.instant('measurement.standard') },
    { value: 'metric', displayValue: this.texts.instant('measurement.metric') },
  ]);
  protected readonly shown = computed(() => ({
    dateFormat: this.dateFormats().find(({ value }) => value === this.dateOrder())?.displayValue,
    system: this.systems().find(({ value }) => value === this.system())?.displayValue,
  }));

  protected change(changes: Partial<MemberPreferences>): void {
    this.preferences.draft.update((draft) => ({ ...draft, ...changes }));
  }

  protected setMeasurementUnit(measurementSystem: MeasurementSystem): void {
    if (measurementSystem === this.system()) return;
    const indoor = this.standardValues();
    this.change({ measurementSystem });
    this.indoor.set(measurementSystem === 'metric' ? toMetric(indoor) : indoor);
  }

  protected cancel(): void {
    this.preferences.cancel();
    this.scores.cancel();
    this.indoorForm().reset(this.system() === 'metric' ? toMetric(this.storedIndoor()) : this.storedIndoor());
  }

  protected updateMemberPreferences(): void {
    if (this.isSaveDisabled()) return;
    for (const [name, text] of Object.entries(editsOf(this.storedIndoor(), this.standardValues())))
      this.change({ [INDOOR_VALUES[name as keyof IndoorValues]]: typedNumber(text)! });
    const steps = [
      this.reported(this.preferences.save(), 'Sorry, error occured'),
      this.reported(this.scores.save(), 'Could not save Tavrin Score Preferences'),
    ];
    const saveAll = () =>
      concat(...steps).pipe(
        toArray(),
        map((outcomes) => !outcomes.includes(false)),
      );
    this.saving.run(saveAll, { done: () => this.editing.set(false) });
  }

  private standardValues(): IndoorValues {
    return this.system() === 'metric' ? toStandard(this.indoor(), this.storedIndoor()) : this.indoor();
  }

  private reported(write: Observable<unknown>, message: string): Observable<boolean> {
    return write.pipe(
      map(() => true),
      catchError(() => {
        this.messages.modalMessage({
          modalTitle: 'Error',
          message: `<span lang="en">${message}</span>`,
          modalType: 'error',
          successBtnTxt: 'DISMISS',
        });
        return of(false);
      }),
    );
  }

  private rangeMessage(typed: string, range: Range, lead: string): string {
    if (isWithin(typed, range)) return '';
    return `${this.texts.instant(lead)} ${range[0]} ${this.texts.instant('and')} ${range[1]}`;
  }
}
