import { Component, computed, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { isIOS } from '#core/platform/platform';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { Numeric } from '#session-data/session-data.records';
import { faultOf, isStandard, type Units, type WeatherField } from '#schedule/weather';

const TYPABLE: Record<WeatherField, RegExp> = {
  temperature: /^-?\d{0,3}$/,
  humidity: /^\d{0,3}(\.\d?)?$/,
  elevation: /^\d{0,4}$/,
};

let panelCount = 0;

/** The conditions of a session in the member's units. It reports valid entries and converts nothing. */
@Component({
  selector: 'app-weather-panel',
  imports: [CustomTooltipDirective, TranslatePipe],
  host: { class: 'split' },
  template: `
    @for (box of boxes(); track box.field) {
      @let error = errors()[box.field];
      <div class="field" [class.has-error]="error">
        <label [for]="id + box.field">{{ box.label | translate }}</label>
        <div class="input">
          <input
            #entry
            autocomplete="off"
            tooltip-type="error"
            placement="bottom"
            [id]="id + box.field"
            [value]="box.value"
            [disabled]="!isWeatherEditable()"
            [attr.inputmode]="box.keyboard"
            [attr.aria-invalid]="!!error"
            [customTooltip]="error && (error | translate)"
            (focus)="entry.select()"
            (beforeinput)="filter(box.field, entry, $event)"
            (change)="commit(box.field, entry.value)"
          />
          <span class="suffix">{{ box.suffix }}</span>
        </div>
      </div>
    }
  `,
  styles: `
    .input:has(> :disabled),
    input:disabled {
      background: var(--surface);
      color: var(--text);
      opacity: 1;
    }
  `,
})
export class WeatherPanelComponent {
  readonly isWeatherEditable = input(true);
  readonly overrideTemp = input<Numeric | null | undefined>('0');
  readonly overrideHumidity = input<Numeric | null | undefined>(0);
  readonly overrideElevation = input<Numeric | null | undefined>(0);
  readonly profile = input<Units>({ measurementSystem: 'standard' });
  readonly changesOverrideTemp = output<string>();
  readonly changesOverrideHumidity = output<string>();
  readonly changesOverrideElevation = output<string>();

  private readonly outputs = {
    temperature: this.changesOverrideTemp,
    humidity: this.changesOverrideHumidity,
    elevation: this.changesOverrideElevation,
  };

  protected readonly id = `weather-${++panelCount}-`;
  protected readonly errors = signal<Partial<Record<WeatherField, string>>>({});
  protected readonly boxes = computed(() => [
    // The number pad of iOS has no minus.
    box('temperature', 'weather.temperature', this.overrideTemp() ?? '0', '°', isIOS() ? 'text' : 'numeric'),
    box('humidity', 'Humidity', this.overrideHumidity() ?? '', '%'),
    box('elevation', 'weather.elevation', this.overrideElevation() ?? '', isStandard(this.profile()) ? 'ft' : 'm'),
  ]);

  protected filter(field: WeatherField, entry: HTMLInputElement, event: InputEvent): void {
    const { value, selectionStart, selectionEnd } = entry;
    const text = value.slice(0, selectionStart!) + event.data + value.slice(selectionEnd!);
    if (event.data && !TYPABLE[field].test(text)) event.preventDefault();
  }

  protected commit(field: WeatherField, entry: string): void {
    const fault = faultOf(field, entry, this.profile());
    this.errors.update((errors) => ({ ...errors, [field]: fault }));
    if (!fault) this.outputs[field].emit(entry);
  }
}

function box(field: WeatherField, label: string, value: Numeric, suffix: string, keyboard = 'numeric') {
  return { field, label, value, suffix, keyboard };
}
