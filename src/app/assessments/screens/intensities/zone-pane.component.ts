import { Component, computed, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationService } from '#core/language/translation.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import type { AssessedDiscipline } from '../../assessment.records';
import type { PaceUnits, TrainingIntensities } from '../../intensity.records';
import { formatTime, getIntValue, zoneTable } from './zone-tables';

const THRESHOLD_ZONE = 3;

/** One discipline's thresholds and training zones. The zones are shown as ranges or as target values. */
@Component({
  selector: 'app-zone-pane',
  imports: [HorizontalSwitchComponent, TranslatePipe],
  templateUrl: './zone-pane.component.html',
  styles: `
    :host {
      display: block;
    }
    .thresholds {
      flex: 1 1 220px;
      gap: var(--s6);
      min-height: 44px;
    }
    .zone {
      text-transform: capitalize;
    }
    @media (max-width: 1099px) {
      .thresholds {
        flex-basis: 100%;
      }
    }
  `,
})
export class ZonePaneComponent {
  readonly discipline = input.required<AssessedDiscipline>();
  readonly zones = input.required<TrainingIntensities>();
  /** The units of `zones`. */
  readonly shownUnits = input.required<PaceUnits>();
  /** The units that are selected. They differ from `shownUnits` while the new zones are loading. */
  readonly chosenUnits = input.required<PaceUnits>();
  readonly unitsChange = output<Partial<PaceUnits>>();

  private readonly translation = inject(TranslationService);
  private readonly athlete = inject(LocalstorageService).athlete;
  private readonly own = computed(() => this.zones()[this.discipline()] ?? []);

  protected readonly isUsingRange = signal(false);
  protected readonly toggleOptions = computed(() => [this.option('range', true), this.option('target', false)]);
  protected readonly swimMeasurementOptions = computed(() => [
    this.option('yards', 'yards' as const),
    this.option('meters', 'meters' as const),
  ]);
  protected readonly runMeasurementOptions = computed(() => [
    this.option('miles', 'miles' as const),
    { displayValue: 'Km', value: 'kms' as const },
  ]);
  protected readonly table = computed(() =>
    zoneTable(this.discipline(), this.own(), this.isUsingRange(), this.shownUnits()),
  );
  protected readonly thresholds = computed(() => {
    const { bikeFtp, bikeLthr, runLthr } = this.athlete();
    const zone = this.own()[THRESHOLD_ZONE];
    if (this.discipline() === 'swim') {
      return [
        { name: 'FTP', value: `${formatTime(zone?.pace)} /100${this.shownUnits().swimUnits === 'yards' ? 'y' : 'm'}` },
      ];
    }
    const values =
      this.discipline() === 'bike' ? { FTP: bikeFtp, FTHR: bikeLthr } : { FTP: zone?.power, FTHR: runLthr };
    return Object.entries(values).map(([name, value]) => ({ name, value: String(getIntValue(value) || '-') }));
  });

  private option<Value>(key: string, value: Value) {
    return { displayValue: this.translation.instant(`trainingIntensities.${key}`), value };
  }
}
