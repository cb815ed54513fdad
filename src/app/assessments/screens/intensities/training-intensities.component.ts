import { Component, computed, DestroyRef, ErrorHandler, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, finalize, shareReplay, type Subscription, switchMap } from 'rxjs';
import { DialogService } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { serverMessageOf } from '#core/http/failures';
import { Freshness } from '#core/http/freshness';
import { IconComponent } from '#core/icons/icon.component';
import { GeolocationService } from '#core/position/geolocation.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { today } from '#core/time/days';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { FooterComponent } from '#library/footer/footer.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { LoadingOverlayComponent } from '#library/loaders/loading-overlay.component';
import type { AssessedDiscipline } from '../../assessment.records';
import { DataIQService } from '../../data-iq.service';
import { systemOf, UNITS } from '../../environment';
import type { PaceUnits, TrainingIntensities } from '../../intensity.records';
import { TrainingIntenseService } from '../../training-intense.service';
import { DisciplineSwitchComponent } from '../discipline-switch.component';
import { PageTitleComponent } from '../page-title.component';
import { ScoreBadgeComponent } from '../score-badge.component';
import { parameterFault, type ParameterName, type Parameters, parametersOf } from './parameters';
import { HELP_DIALOG, TrainingIntensitesHelpComponent } from './training-intensites-help.component';
import { ValueBoxComponent } from './value-box.component';
import { ZonePaneComponent } from './zone-pane.component';
import { getIntValue } from './zone-tables';

const SCORES = { swim: 'equalizedSwimQor', bike: 'equalizedBikeQor', run: 'equalizedRunQor' } as const;
const USUAL_UNITS = {
  standard: { swimUnits: 'yards', runUnits: 'miles' },
  metric: { swimUnits: 'meters', runUnits: 'kms' },
} as const;

const LONGEST_WAIT_MS = 10_000;

/**
 * The page with the training zones of all three disciplines, for the weather at home or for values that the athlete
 * enters.
 */
@Component({
  selector: 'app-training-intensities',
  imports: [
    BusyButtonComponent,
    DisciplineSwitchComponent,
    FooterComponent,
    IconComponent,
    LoadErrorComponent,
    LoadingOverlayComponent,
    PageTitleComponent,
    ScoreBadgeComponent,
    TranslatePipe,
    ValueBoxComponent,
    ZonePaneComponent,
  ],
  templateUrl: './training-intensities.component.html',
  styles: `
    :host {
      display: block;
    }
    .parameters {
      gap: var(--s2);
    }
    .notice {
      align-self: start;
    }
  `,
})
export class TrainingIntensitiesComponent {
  private readonly trainingIntense = inject(TrainingIntenseService);
  private readonly dataIQService = inject(DataIQService);
  private readonly dialogs = inject(DialogService);
  private readonly messages = inject(MessagesService);
  private readonly errors = inject(ErrorHandler);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  private readonly athlete = inject(LocalstorageService).athlete;
  private readonly system = systemOf(this.athlete());

  /** The device's position, which is requested only once. */
  private readonly position = inject(GeolocationService).positionIfAllowed(LONGEST_WAIT_MS).pipe(shareReplay(1));

  /** The weather at home, which a reset restores. */
  private base?: Parameters;
  /** The latest request for weather or zones. The next one cancels it. */
  private request?: Subscription;

  /** The answer with today's data IQ for the selected discipline. The page requests it, but doesn't show it. */
  readonly dataIqScore = signal<unknown>(undefined);

  protected readonly boxes = [
    { name: 'temperature', label: 'weather.temp', id: 'tempValue', length: 4, unit: '°' },
    { name: 'humidity', label: 'weather.humidity', id: 'humidity', length: 4, unit: '%' },
    {
      name: 'elevation',
      label: 'weather.elevation',
      id: 'elevation',
      length: 5,
      unit: ` ${UNITS[this.system].height}`,
    },
  ] as const;
  protected readonly selectedSession = signal<AssessedDiscipline>('swim');
  protected readonly score = computed(() => this.athlete()[SCORES[this.selectedSession()]]);
  protected readonly values = signal<Parameters>({ temperature: '', humidity: '', elevation: '' });
  protected readonly editing = signal<ParameterName[]>([]);
  protected readonly controlErrors = signal<Partial<Parameters>>({});
  protected readonly actualsChanged = signal(false);
  protected readonly parameterValuesChanged = signal(false);
  /** Whether the weather at home is loading. */
  protected readonly loaderToBeVisible = signal(false);
  protected readonly refreshToBeVisible = signal(false);
  protected readonly units = signal<PaceUnits>(USUAL_UNITS[this.system]);
  protected readonly answer = signal<{ zones: TrainingIntensities; units: PaceUnits } | undefined>(undefined);
  protected readonly hasFailed = signal(false);
  /** Whether the weather at home lacks a value, which the member must enter before zones can be shown. */
  protected readonly isIncomplete = signal(false);

  constructor() {
    this.destroyRef.onDestroy(() => this.request?.unsubscribe());
    this.readDataIq();
    this.getWeather();
    // Read the zones again when a threshold may have changed, but not for weather that is being edited or was refused.
    inject(Freshness)
      .renew(() => {
        const { request } = this;
        const hasEnded = this.answer() ?? (this.hasFailed() && this.base);
        const isRefused = Object.values(this.controlErrors()).some(Boolean);
        if (!hasEnded || this.editing().length || isRefused) return undefined;
        // Ignore the answer if other units or weather have been requested meanwhile.
        return this.readZones(this.units()).pipe(filter(() => request === this.request));
      })
      .pipe(takeUntilDestroyed())
      .subscribe((zones) => this.answer.set({ zones: zones ?? {}, units: this.units() }));
  }

  openHelp(): void {
    this.dialogs.open(TrainingIntensitesHelpComponent, HELP_DIALOG);
  }

  protected changeTab(sessionType: AssessedDiscipline): void {
    this.selectedSession.set(sessionType);
    this.readDataIq();
    void this.router.navigate([], { queryParams: { sessionType }, scroll: 'manual' });
  }

  protected setValue(name: ParameterName, value: string): void {
    this.values.update((values) => ({ ...values, [name]: value }));
  }

  protected enableEdit(name: ParameterName): void {
    this.editing.update((names) => [...names, name]);
  }

  protected enableApply(): void {
    // Ignore a field that loses the focus only because it was removed at the end of editing.
    if (!this.editing().length) return;
    this.actualsChanged.set(true);
    this.parameterValuesChanged.set(true);
    this.refreshToBeVisible.set(false);
  }

  protected save(): void {
    this.refreshToBeVisible.set(true);
    this.validateAndUpdate(this.units());
  }

  protected updateMeasurement(change: Partial<PaceUnits>): void {
    this.validateAndUpdate({ ...this.units(), ...change });
  }

  protected resetValues(): void {
    this.endEditing();
    this.refreshToBeVisible.set(false);
    this.controlErrors.set({});
    if (!this.base) return this.getWeather();
    this.values.set(this.base);
    this.getTrainingIntensities(this.units());
  }

  private validateAndUpdate(units: PaceUnits): void {
    this.endEditing();
    const faults = this.boxes.map(({ name }) => [name, parameterFault(name, this.values()[name], this.system)]);
    this.controlErrors.set(Object.fromEntries(faults));
    if (!faults.some(([, fault]) => fault)) this.getTrainingIntensities(units);
  }

  private endEditing(): void {
    this.editing.set([]);
    this.actualsChanged.set(false);
  }

  /**
   * Requests the weather again after a failure, unless the member has entered values meanwhile. Another failure opens no
   * message.
   */
  protected getWeatherAgain(): void {
    if (!this.editing().length && !Object.values(this.values()).some(Boolean)) this.getWeather(true);
  }

  private getWeather(isQuiet = false): void {
    this.request?.unsubscribe();
    this.loaderToBeVisible.set(!isQuiet);
    this.request = this.position
      .pipe(
        switchMap((position) => this.trainingIntense.getWeather('home', position)),
        finalize(() => this.loaderToBeVisible.set(false)),
      )
      .subscribe({
        next: (weather) => this.takeWeather(parametersOf(weather, this.system), isQuiet),
        error: (failure: unknown) => this.fail(failure, isQuiet),
      });
  }

  /** Requests the zones for the weather at home, even if it is outside the limits for typed values. */
  private takeWeather(values: Parameters, isQuiet: boolean): void {
    this.values.set(values);
    this.isIncomplete.set(this.boxes.some(({ name }) => !values[name]));
    if (this.isIncomplete()) return;
    this.base = values;
    this.getTrainingIntensities(this.units(), isQuiet);
  }

  private getTrainingIntensities(units: PaceUnits, isQuiet = false): void {
    this.units.set(units);
    this.request?.unsubscribe();
    this.request = this.readZones(units).subscribe({
      next: (zones) => {
        this.answer.set({ zones: zones ?? {}, units });
        this.isIncomplete.set(false);
        this.parameterValuesChanged.set(false);
      },
      error: (failure: unknown) => this.fail(failure, isQuiet),
    });
  }

  private readZones({ swimUnits, runUnits }: PaceUnits) {
    const { temperature, humidity, elevation } = this.values();
    return this.trainingIntense.getTrainingIntensities(
      getIntValue(temperature),
      getIntValue(humidity),
      getIntValue(elevation),
      swimUnits,
      runUnits,
    );
  }

  private fail(failure: unknown, isQuiet: boolean): void {
    this.errors.handleError(failure);
    this.hasFailed.set(true);
    this.isIncomplete.set(false);
    this.units.update((units) => this.answer()?.units ?? units);
    if (!isQuiet) this.messages.defaultErrorModalMessage(serverMessageOf(failure))?.hideWhen(() => !!this.answer());
  }

  private readDataIq(): void {
    this.dataIQService
      .getDataIQByDateAndSessionType(today(), this.selectedSession())
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (answer) => this.dataIqScore.set(answer),
        error: (failure: unknown) => this.errors.handleError(failure),
      });
  }
}
