import { Component, computed, ElementRef, inject, input, linkedSignal, output, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { DecimalMarkPipe } from '#core/language/decimal-mark.pipe';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { PopupDirective } from '#library/popup/popup.directive';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { Id, SessionWeather } from '#schedule/schedule.records';
import { isStandard, type Units, type WeatherField, weatherOf } from '#schedule/weather';
import { WeeklyService } from '#schedule/weekly.service';
import { formatElevation, numberOf } from '../../measures';
import { validateWeatherNumbers } from './number-rules';

const FIELDS: { name: WeatherField; label: string }[] = [
  { name: 'temperature', label: 'Temp' },
  { name: 'humidity', label: 'Humidity' },
  { name: 'elevation', label: 'Elev.' },
];

/** A session's weather, with a panel for correcting it. The panel opens on hover or click. */
@Component({
  selector: 'app-weather-summary',
  imports: [CustomTooltipDirective, DecimalMarkPipe, FORM_PARTS, IconComponent, PopupDirective],
  host: { '(mouseleave)': 'onLeave()' },
  template: `
    @let saved = originalOverrides();
    <button
      #summary
      type="button"
      class="summary"
      [attr.aria-expanded]="isOpen()"
      (mouseenter)="isOpen.set(true)"
      (click)="isOpen.set(true)"
    >
      <span><svg class="icon-sm" appIcon="temperature" /> {{ saved.temperature | decimalMark }}°</span>
      <span><svg class="icon-sm" appIcon="droplet" /> {{ saved.humidity }}%</span>
      <span><svg class="icon-sm" appIcon="mountain" /> {{ saved.elevation | decimalMark }} {{ heightUnit() }}</span>
    </button>
    <ng-template [libPopup]="summary" [(open)]="isOpen">
      <form class="menu form" aria-label="Edit Environmental Data" [formRoot]="form" (submit)="saveWeatherNumbers()">
        <h3>Edit Environmental Data</h3>
        @for (field of fields; track field.name) {
          @let state = form[field.name]();
          @let error = state.dirty() || state.touched() ? state.errors()[0]?.message : undefined;
          <label class="field" [class.has-error]="error">
            <span class="label">{{ field.label }}</span>
            <span class="input">
              <input
                autocomplete="off"
                tooltip-type="error"
                placement="right"
                [formField]="form[field.name]"
                [attr.aria-invalid]="!!error"
                [customTooltip]="error"
              />
            </span>
          </label>
        }
        <div class="row">
          <button type="button" class="btn btn-default push" (click)="cancelWeatherValues()">Cancel</button>
          <button class="btn btn-primary" [libBusy]="saving.pending()">Save</button>
        </div>
      </form>
    </ng-template>
  `,
  styles: `
    .summary {
      display: flex;
      align-items: center;
      gap: var(--s3);
      min-height: var(--control);
      padding: 0;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
    }
    form {
      position: relative;
      width: 260px;
      padding: var(--s4);
      gap: var(--s3);
      color: var(--text);
    }
    /* Bridges the gap to the summary, for the pointer on its way. */
    form::before {
      content: '';
      position: absolute;
      z-index: -1;
      inset: -6px 0;
    }
    .field {
      grid-template-columns: 1fr 110px;
      align-items: center;
    }
    .label {
      text-transform: uppercase;
    }
  `,
})
export class WeatherSummaryComponent {
  private readonly weekly = inject(WeeklyService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly sessionId = input.required<Id>();
  readonly weather = input.required<SessionWeather>();
  readonly profile = input.required<Units>();
  readonly saved = output();
  /** Emits the cause when a save has failed. */
  readonly failed = output<unknown>();

  protected readonly fields = FIELDS;
  protected readonly isOpen = signal(false);
  protected readonly saving = new Saving();
  protected readonly heightUnit = computed(() => (isStandard(this.profile()) ? 'ft' : 'm'));
  protected readonly originalOverrides = linkedSignal(() => {
    const { overrideTemp, overrideHumidity, overrideElevation } = weatherOf(
      { weatherData: this.weather() },
      this.profile(),
    );
    return {
      temperature: String(overrideTemp ?? ''),
      humidity: String(overrideHumidity ?? ''),
      elevation: formatElevation(numberOf(overrideElevation)),
    };
  });
  protected readonly form = form(
    linkedSignal(() => this.originalOverrides()),
    (path) => {
      for (const { name } of FIELDS) rule(path[name], (entry) => validateWeatherNumbers(name, entry, this.profile()));
    },
  );

  /** Closes the panel when the pointer leaves, unless the member is using the form. */
  protected onLeave(): void {
    if (!this.form().dirty() && !this.host.querySelector('form:focus-within')) this.isOpen.set(false);
  }

  protected saveWeatherNumbers(): void {
    const values = this.form().value();
    const overrides = {
      overrideTemp: values.temperature,
      overrideHumidity: values.humidity,
      overrideElevation: values.elevation,
    };
    this.saving.submit(this.form, () => this.weekly.updateWeatherData(this.sessionId(), overrides), {
      done: () => {
        this.originalOverrides.set(values);
        this.cancelWeatherValues();
        this.saved.emit();
      },
      failed: (_text, cause) => this.failed.emit(cause),
    });
  }

  protected cancelWeatherValues(): void {
    this.form().reset(this.originalOverrides());
    this.isOpen.set(false);
  }
}
