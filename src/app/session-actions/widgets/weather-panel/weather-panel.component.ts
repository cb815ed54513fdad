import {
  Component,
  computed,
  input,
  linkedSignal,
  output,
  type OutputEmitterRef,
  type WritableSignal,
} from '@angular/core';
import { debounce, disabled, form, FormField, maxLength } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { rule } from '#library/field/rules';
import { NumberKindDirective } from '#library/number-filters/number-kind.directive';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { Numeric } from '#session-data/session-data.records';
import { faultOf, isStandard, type Units, type WeatherField } from '#schedule/weather';

const KINDS = { temperature: 'signed', humidity: 'decimal', elevation: 'whole' } as const;
const LONGEST_ENTRY = 4;

let panelCount = 0;

/** The fields for a session's weather, in the member's units. Emits valid entries only, and doesn't convert them. */
@Component({
  selector: 'app-weather-panel',
  imports: [CustomTooltipDirective, FormField, NumberKindDirective, TranslatePipe],
  host: { class: 'split' },
  template: `
    @for (box of boxes(); track box.field) {
      @let error = box.entry().errors()[0]?.message;
      <div class="field" [class.has-error]="error">
        <label [for]="id + box.field">{{ box.label | translate }}</label>
        <div class="input">
          <input
            #entry
            autocomplete="off"
            tooltip-type="error"
            placement="bottom"
            [id]="id + box.field"
            [formField]="box.entry"
            [numberKind]="kinds[box.field]"
            [attr.aria-invalid]="!!error"
            [customTooltip]="error && (error | translate)"
            (focus)="entry.select()"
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

  private readonly entries = {
    temperature: this.entryOf('temperature', () => this.overrideTemp() ?? '0', this.changesOverrideTemp),
    humidity: this.entryOf('humidity', () => this.overrideHumidity() ?? '', this.changesOverrideHumidity),
    elevation: this.entryOf('elevation', () => this.overrideElevation() ?? '', this.changesOverrideElevation),
  };

  protected readonly kinds = KINDS;
  protected readonly id = `weather-${++panelCount}-`;
  protected readonly boxes = computed(() => [
    this.box('temperature', 'weather.temperature', '°'),
    this.box('humidity', 'Humidity', '%'),
    this.box('elevation', 'weather.elevation', isStandard(this.profile()) ? 'ft' : 'm'),
  ]);

  private box(field: WeatherField, label: string, suffix: string) {
    return { field, label, suffix, entry: this.entries[field] };
  }

  /**
   * Creates a form for a single value. With one form for all values, changing one would reset an invalid entry in
   * another. `given` returns the parent component's value, which always counts as valid.
   */
  private entryOf(field: WeatherField, given: () => Numeric, changes: OutputEmitterRef<string>) {
    const text: WritableSignal<string> = linkedSignal(() => String(given()), {
      set: (entry, store) => {
        const isNew = entry !== text();
        store(entry);
        if (isNew && !faultOf(field, entry, this.profile())) changes.emit(entry);
      },
    });
    return form(text, (path) => {
      debounce(path, 'blur');
      disabled(path, { when: () => !this.isWeatherEditable() });
      rule(path, (entry) => entry !== String(given()) && faultOf(field, entry, this.profile()));
      maxLength(path, LONGEST_ENTRY);
    });
  }
}
