import { Component, computed, DestroyRef, inject, input, type OnInit, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { form } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, finalize, map, of, switchMap } from 'rxjs';
import { TranslateHolder } from '#core/language/translate-holder';
import { MemberPreferencesService } from '#core/profile/member-preferences.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { today } from '#core/time/days';
import { FORM_PARTS } from '#library/field/form-parts';
import { InputWithSuffixComponent } from '#library/input-with-suffix/input-with-suffix.component';
import { between, BOUNDS } from '../../../bounds';
import { isEmpty, minuteOfDay } from '../../../entry-rules';
import { environmentOf, systemOf, UNITS } from '../../../environment';
import { ThresholdHistoryService } from '../../../threshold-history.service';
import { joinErrorMessages } from '../threshold-validators';
import type { TrainingThresholdWizardState as State } from '../wizard-state';

const TEXTS = 'lib.addThreshold.environmentDetails';

type Name = 'temperature' | 'humidity' | 'elevation';

@Component({
  selector: 'lib-environment-details',
  imports: [FORM_PARTS, InputWithSuffixComponent, TranslatePipe],
  templateUrl: './environment-details.component.html',
  styleUrl: './step.css',
})
export class EnvironmentDetailsComponent implements OnInit {
  readonly trainingThresholdWizardState = input.required<State>();
  readonly onNext = output<State>();

  private readonly thresholdHistoryService = inject(ThresholdHistoryService);
  private readonly preferences = inject(MemberPreferencesService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly athlete = inject(LocalstorageService).athlete();
  private readonly system = systemOf(this.athlete);

  /**
   * The state from which the fields were filled. Values that the member doesn't edit are taken from it, so that numbers
   * stay numbers.
   */
  private filled: State = {};
  private readonly values = signal<Record<Name, string>>({ temperature: '', humidity: '', elevation: '' });

  protected readonly form = form(this.values);
  protected readonly loading = signal(false);
  protected readonly lookupFailed = signal(false);
  protected readonly fields = [
    { name: 'temperature', type: 'signedWholeNumbers', suffix: '°', icon: 'temperature' },
    { name: 'humidity', type: 'wholeNumbers', suffix: '%', icon: 'droplet' },
    { name: 'elevation', type: 'wholeNumbers', suffix: UNITS[this.system].height, icon: 'mountain' },
  ] as const;

  protected readonly isInvalid = computed(() => this.fields.some(({ name }) => this.isWrong(name)));
  protected readonly errorLine = computed(() => joinErrorMessages(this.fields.map(({ name }) => this.faultOf(name))));

  ngOnInit(): void {
    const state = this.trainingThresholdWizardState();
    this.fill(state);
    if (state.shouldUpdateEnvironment || this.fields.some(({ name }) => isEmpty(state[name]))) this.lookUp(state);
  }

  protected textOf(name: Name, part: 'label' | 'placeholder'): string {
    return TranslateHolder.instant(`${TEXTS}.${name}.${part}`);
  }

  protected isWrong(name: Name): boolean {
    const text = this.values()[name];
    return !text || !between(Number(text), name === 'humidity' ? BOUNDS.humidity : BOUNDS[name][this.system]);
  }

  protected onContinue(): void {
    if (this.isInvalid()) return;
    const state = { ...this.filled };
    for (const { name } of this.fields) if (this.form[name]().dirty()) state[name] = this.values()[name];
    delete state.shouldUpdateEnvironment;
    this.onNext.emit(state);
  }

  private faultOf(name: Name): string | undefined {
    if (Number.isNaN(parseFloat(this.values()[name])) || !this.isWrong(name)) return undefined;
    const system = name === 'humidity' ? '' : { metric: 'Metric', standard: 'Standard' }[this.system];
    return TranslateHolder.instant(`${TEXTS}.validationErrors.${name}RangeError${system}`);
  }

  private fill(state: State): void {
    this.filled = state;
    for (const { name } of this.fields) this.form[name]().value.set(String(state[name] ?? ''));
  }

  private lookUp(state: State): void {
    const { assessmentDate = today(), trainAssessTime = '', selectedPeriod, latitude, longitude, indoor } = state;
    const [day, time] = [`${assessmentDate} 12:00:00.000`, trainAssessTime.padStart(5, '0') + selectedPeriod];
    // The hourly weather ends at 23:00, so use that hour until midnight.
    const hour = Math.min(23, Math.round(minuteOfDay(time) / 60));
    const weather = this.thresholdHistoryService
      .getWeather(day, time, 'CURRENT', { latitude, longitude }, this.athlete.athleteId!)
      .pipe(map(({ body }) => body.response));

    this.loading.set(true);
    this.preferences
      .getMemberPreferences()
      .pipe(
        catchError((failure: unknown) => {
          console.error('Error loading indoor preferences:', failure);
          return of(undefined);
        }),
        switchMap((room) =>
          weather.pipe(
            map((found) =>
              indoor && !room ? null : environmentOf(found, hour, this.system, indoor ? room : undefined),
            ),
          ),
        ),
        catchError(() => of(null)),
        finalize(() => this.loading.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((found) => {
        if (!found) return this.lookupFailed.set(true);
        const looked: State = { ...state, windSpeedMps: found.air?.windSpeedMps, pressure: found.air?.pressure };
        for (const { name } of this.fields) looked[name] = isEmpty(found[name]) ? '' : Math.floor(found[name]);
        this.fill(looked);
        this.form().markAsTouched();
      });
  }
}
