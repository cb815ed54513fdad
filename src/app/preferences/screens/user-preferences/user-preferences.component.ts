import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { form } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, concat, map, type Observable, of, switchMap, tap, toArray } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { answerOf, readAgain } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { draftOver, saveEdits } from '#core/http/save-edits';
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
import { DATE_ORDERS, dateOrderNamed } from '#core/time/date-order';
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

/** The switch knows two orders. Any other would be shown, and saved, as one of them. */
const IS_INTERNATIONAL: Record<DateFormatPreference, boolean> = { 'MM/DD/YYYY': false, 'DD/MM/YYYY': true };

function draftOf(stored: Partial<MemberPreferences> = {}) {
  const origin: IndoorValues = {
    temperature: String(stored.indoorTemperature ?? 0),
    humidity: String(stored.indoorHumidity ?? 0),
    elevation: String(stored.indoorElevation ?? 0),
  };
  return {
    dobFormatIntl: IS_INTERNATIONAL[dateOrderNamed(stored.prefDateFormat?.toUpperCase())],
    measurementSystem: stored.measurementSystem ?? null,
    indoor: stored.measurementSystem === 'metric' ? toMetric(origin) : origin,
    /** The values in Fahrenheit and feet from which metric ones were converted. */
    origin,
  };
}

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
  private readonly freshness = inject(Freshness);
  private readonly preferences = inject(MemberPreferencesService);
  private readonly profiles = inject(UserProfileService);
  private readonly messages = inject(MessagesService);
  private readonly texts = inject(TranslationService);

  protected readonly preferencesRead = rxResource({
    stream: () => this.freshness.follow(() => this.preferences.getMemberPreferences()),
  });
  protected readonly scoresRead = rxResource({
    stream: () => this.preferences.getTavrinScorePreferences().pipe(map((scores) => scores ?? [])),
  });
  private readonly originalPreferences = answerOf(this.preferencesRead);
  private readonly storedScores = answerOf(this.scoresRead);
  private readonly origTavrinScore = computed(() => {
    const scores: Record<SegmentType, string> = { SWIM: '', BIKE: '', RUN: '' };
    for (const { segmentTypeEnum, minimumTavrinScore } of this.storedScores() ?? [])
      scores[segmentTypeEnum] = String(minimumTavrinScore ?? '');
    return scores;
  });

  protected readonly editing = signal(false);
  protected readonly saving = new Saving();
  private readonly stored = computed(() => draftOf(this.originalPreferences()));
  protected readonly draft = draftOver(this.stored);
  protected readonly form = form(this.draft);
  protected readonly tavrinScore = linkedSignal(this.origTavrinScore);
  protected readonly scoreForm = form(this.tavrinScore);

  protected readonly indoorFields = computed(() => {
    const { measurementSystem, indoor } = this.draft();
    return INDOOR_FIELDS.map(({ name, label, fault }) => {
      const { unit, range } = INDOOR_MEASURES[measurementSystem === 'metric' ? 'metric' : 'standard'][name];
      return { name, label, unit, value: indoor[name], error: this.rangeMessage(indoor[name], range, fault) };
    });
  });
  protected readonly scoreFields = computed(() =>
    SEGMENTS.map((segment) => {
      const value = this.tavrinScore()[segment];
      const error = this.rangeMessage(value, TAVRIN_RANGE, 'weather.tavrinRange');
      return { segment, sport: segment.toLowerCase(), value, error };
    }),
  );
  /** A score that the member never had is left out until something is typed for it. */
  private readonly presentScores = computed(() =>
    this.scoreFields().filter(({ segment, value }) => value || this.origTavrinScore()[segment]),
  );
  protected readonly isSaveDisabled = computed(() =>
    [...this.indoorFields(), ...this.presentScores()].some(({ error }) => error),
  );

  protected readonly dateFormats = computed(() => [
    { value: true, displayValue: this.texts.instant('preferences.international') },
    { value: false, displayValue: 'US' },
  ]);
  protected readonly systems = computed((): SwitchOption<MeasurementSystem>[] => [
    { value: 'standard', displayValue: this.texts.instant('measurement.standard') },
    { value: 'metric', displayValue: this.texts.instant('measurement.metric') },
  ]);
  protected readonly systemName = computed(
    () => this.systems().find(({ value }) => value === this.draft().measurementSystem)?.displayValue,
  );

  protected setMeasurementUnit(measurementSystem: MeasurementSystem): void {
    if (measurementSystem === this.draft().measurementSystem) return;
    const origin = this.standardValues();
    const indoor = measurementSystem === 'metric' ? toMetric(origin) : origin;
    this.draft.update((draft) => ({ ...draft, measurementSystem, indoor, origin }));
  }

  protected cancel(): void {
    this.draft.set(this.stored());
    this.tavrinScore.set(this.origTavrinScore());
  }

  protected updateMemberPreferences(): void {
    if (this.isSaveDisabled()) return;
    const steps = [
      this.reported(this.savePreferences(), 'Sorry, error occured'),
      this.reported(this.saveTavrinScore(), 'Could not save Tavrin Score Preferences'),
    ];
    const saveAll = () =>
      concat(...steps).pipe(
        toArray(),
        map((outcomes) => !outcomes.includes(false)),
      );
    this.saving.run(saveAll, { done: () => this.editing.set(false) });
  }

  private standardValues({ measurementSystem, indoor, origin } = this.draft()): IndoorValues {
    return measurementSystem === 'metric' ? toStandard(indoor, origin) : indoor;
  }

  /** The profile is read anew, since the other screens take units and date format from its cached copy. */
  private savePreferences(): Observable<unknown> {
    const now = this.preferences.getMemberPreferences().pipe(map((stored) => this.changesIn(draftOf(stored))));
    return saveEdits(now, this.changesIn(this.stored()), this.changesIn(this.draft()), (changes) =>
      this.preferences.saveMemberPreferences(changes),
    ).pipe(
      tap((changes) => this.preferencesRead.update((stored) => ({ ...stored!, ...changes }))),
      switchMap(() => this.profiles.profile()),
    );
  }

  private changesIn(draft: ReturnType<typeof draftOf>): Partial<MemberPreferences> {
    const { dobFormatIntl, measurementSystem } = draft;
    const { temperature, humidity, elevation } = this.standardValues(draft);
    return {
      ...(measurementSystem && { measurementSystem }),
      prefDateFormat: DATE_ORDERS.find((order) => IS_INTERNATIONAL[order] === dobFormatIntl)!,
      indoorHumidity: Number(humidity),
      indoorTemperature: Number(temperature),
      indoorElevation: Number(elevation),
    };
  }

  private saveTavrinScore(): Observable<unknown> {
    if (!this.storedScores()) return of(null);
    const scores = Object.fromEntries(this.presentScores().map(({ segment, value }) => [segment, Number(value)]));
    return this.preferences.saveTavrinScorePreferences(scores).pipe(tap(() => readAgain(this.scoresRead)));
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
