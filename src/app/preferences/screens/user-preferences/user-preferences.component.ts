import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, concat, map, type Observable, of, toArray } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { isAlike, withEdits, withInnerEdits } from '#core/edits';
import { EditedRecord } from '#core/http/edited-record';
import { failureText } from '#core/http/failures';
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
import { LocalstorageService } from '#core/session/localstorage.service';
import { escapeHtml, typedNumber } from '#core/text';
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
  withPlainElevation,
} from './indoor-values';

const INDOOR_FIELDS = [
  { name: 'temperature', label: 'weather.temperature', fault: 'weather.temperatureRange' },
  { name: 'humidity', label: 'weather.humidity', fault: 'weather.HumidityRange' },
  { name: 'elevation', label: 'weather.elevation', fault: 'weather.ElevationRange' },
] as const;

const NO_SCORES: Record<SegmentType, string> = { SWIM: '', BIKE: '', RUN: '' };

/** Returns the record's fields that the card edits. They are always sent together. */
const choicesOf = (record: Partial<MemberPreferences> = {}) => ({
  measurementSystem: record.measurementSystem ?? undefined,
  // The switch offers only two date formats. If the record has another one, or none, the month comes first.
  prefDateFormat: dateOrderNamed(record.prefDateFormat?.toUpperCase()),
  indoor: {
    temperature: String(record.indoorTemperature ?? 0),
    humidity: String(record.indoorHumidity ?? 0),
    elevation: String(record.indoorElevation ?? 0),
  },
});

interface Indoor {
  isMetric: boolean;
  /** The values in Fahrenheit and feet. */
  stored: IndoorValues;
}

const inUnitsOnShow = ({ isMetric, stored }: Indoor) => (isMetric ? toMetric(stored) : stored);
const inStandardUnits = (typed: IndoorValues, { isMetric, stored }: Indoor) =>
  isMetric ? toStandard(withPlainElevation(typed), stored) : withPlainElevation(typed);

/** The card with the date format, units, indoor conditions and minimum scores for race projections. */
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
      min-width: min(12.5rem, 80vw);
    }
    .skeleton {
      height: 360px;
      margin-block: var(--s4);
    }
  `,
})
export class UserPreferencesComponent {
  private readonly memberPreferences = inject(MemberPreferencesService);
  private readonly messages = inject(MessagesService);
  private readonly texts = inject(TranslationService);
  private readonly session = inject(LocalstorageService);

  protected readonly preferences = new EditedRecord({
    start: choicesOf(),
    read: () => this.memberPreferences.getMemberPreferences().pipe(map(choicesOf)),
    merge: withInnerEdits,
    save: ({ indoor, ...choices }) =>
      this.memberPreferences.saveMemberPreferences({
        ...choices,
        indoorHumidity: typedNumber(indoor.humidity)!,
        indoorTemperature: typedNumber(indoor.temperature)!,
        indoorElevation: typedNumber(indoor.elevation)!,
      }),
  });
  /** The minimum scores for race projections. A score that was never set isn't sent until the member types one. */
  protected readonly scores = new EditedRecord({
    start: NO_SCORES,
    isSteady: true,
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
  protected readonly system = computed(() => this.preferences.draft().measurementSystem);

  private readonly draftIndoor = computed(() => this.preferences.draft().indoor);
  /**
   * The draft's indoor values. The form's values are copied to the draft only on saving, so that changes during the
   * save count as new edits.
   */
  private readonly heldIndoor = computed((): Indoor => ({
    isMetric: this.system() === 'metric',
    stored: this.draftIndoor(),
  }));
  /** The indoor values as typed, in the units that are shown. */
  private readonly indoor = linkedSignal<Indoor, IndoorValues>({
    source: this.heldIndoor,
    computation: ({ isMetric, stored }, previous) => {
      const edited = previous
        ? withEdits(stored, previous.source.stored, inStandardUnits(previous.value, previous.source))
        : stored;
      return inUnitsOnShow({ isMetric, stored: edited });
    },
  });
  protected readonly indoorForm = form(this.indoor);

  protected readonly indoorFields = computed(() => {
    const indoor = withPlainElevation(this.indoor());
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
      const typed = this.scores.draft()[segment];
      const error = this.rangeMessage(typed, TAVRIN_RANGE, 'weather.tavrinRange');
      return { segment, sport: segment.toLowerCase(), typed, value: typedNumber(typed), error };
    }),
  );
  protected readonly isSaveDisabled = computed(() => {
    const stored = this.scores.stored() ?? NO_SCORES;
    const scores = this.scoreFields().filter(({ segment, typed }) => typed || stored[segment]);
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
    dateFormat: this.dateFormats().find(({ value }) => value === this.preferences.draft().prefDateFormat)?.displayValue,
    system: this.systems().find(({ value }) => value === this.system())?.displayValue,
  }));

  protected change(changes: Partial<ReturnType<typeof choicesOf>>): void {
    this.preferences.draft.update((draft) => ({ ...draft, ...changes }));
  }

  protected cancel(): void {
    this.preferences.cancel();
    this.scores.cancel();
    this.indoorForm().reset(inUnitsOnShow(this.heldIndoor()));
  }

  protected updateMemberPreferences(): void {
    if (this.isSaveDisabled()) return;
    this.change({ indoor: inStandardUnits(this.indoor(), this.heldIndoor()) });
    const steps = [
      this.reported(this.preferences.save(), 'Sorry, error occured'),
      this.reported(this.scores.save(), 'Could not save Tavrin Score Preferences'),
    ];
    const saveAll = () =>
      concat(...steps).pipe(
        toArray(),
        map((outcomes) => !outcomes.includes(false)),
      );
    this.saving.run(saveAll, {
      done: () => {
        if (this.isEdited()) return;
        this.editing.set(false);
        this.cancel();
      },
    });
  }

  private isEdited(): boolean {
    const isIndoorEdited = !isAlike(this.indoor(), inUnitsOnShow(this.heldIndoor()));
    return isIndoorEdited || this.preferences.isEdited() || this.scores.isEdited();
  }

  private reported(write: Observable<unknown>, message: string): Observable<boolean> {
    return write.pipe(
      map(() => true),
      catchError((failure: unknown) => {
        if (this.session.hasAskerLeft()) return of(false);
        this.messages.modalMessage({
          modalTitle: 'Error',
          message: escapeHtml(failureText(failure, '')) || `<span lang="en">${message}</span>`,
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
