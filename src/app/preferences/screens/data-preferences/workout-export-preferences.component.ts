import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { IconName } from '#core/icons/icon-names';
import { TranslationService } from '#core/language/translation.service';
import { ViewportService } from '#core/platform/viewport.service';
import type { FeatureToggle } from '#core/profile/feature-toggle.records';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import type { SwitchOption } from '#library/choice/switch.directive';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { SettingComponent } from '#library/edit-card/setting.component';
import { FieldComponent } from '#library/field/field.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { LeftRightArrowChangeValueComponent } from '#library/stepper/left-right-arrow-change-value.component';
import type { WorkoutFileType } from '#schedule/workout-export.records';
import { type MinuteField, readMinutes, stepMinutes, withFileType } from '../../workout-export-preferences';
import { DisciplineDiscComponent } from '../discipline-disc.component';
import { InfoButtonComponent } from '../info/info-button.component';
import { YesNoSettingComponent } from '../yes-no-setting.component';
import { DATA, exportSummary, extensionOf, type IntensityMetric, metricWord, MINUTE_TEXTS } from './export-cards';
import type { ExportDraft } from './export-draft';

const FILE_TYPES: WorkoutFileType[] = ['ERG', 'MRC', 'FIT', 'ZWO'];
const METRICS: Record<IntensityMetric, { name: string; icon: IconName }> = {
  VARIABLE: { name: 'variable', icon: 'chart-line' },
  POWER: { name: 'power', icon: 'bolt' },
  PACE: { name: 'pace', icon: 'stopwatch' },
  HR: { name: 'heartRate', icon: 'heart' },
};
const POOLS = [
  { length: 25, isMetric: false },
  { length: 25, isMetric: true },
  { length: 50, isMetric: true },
];

type Pool = (typeof POOLS)[number];

/** One discipline's rows of the data preferences card. */
@Component({
  selector: 'app-workout-export-preferences',
  imports: [
    DisciplineDiscComponent,
    DropdownMenuComponent,
    FieldComponent,
    HorizontalSwitchComponent,
    InfoButtonComponent,
    LeftRightArrowChangeValueComponent,
    LoadErrorComponent,
    SettingComponent,
    TranslatePipe,
    YesNoSettingComponent,
  ],
  templateUrl: './workout-export-preferences.component.html',
  styleUrl: './workout-export-preferences.component.css',
  host: { role: 'group', '[attr.aria-label]': 'title()' },
})
export class WorkoutExportPreferencesComponent {
  private readonly texts = inject(TranslationService);
  protected readonly isMobile = inject(ViewportService).isMobile;

  readonly draft = input.required<ExportDraft>();
  readonly editMode = input.required<boolean>();
  readonly togglesOn = input.required<FeatureToggle[]>();
  /** Emits when a step button has changed the minutes to add to a workout: false if they are now 0, else true. */
  readonly workoutChanged = output<boolean>();

  protected readonly card = computed(() => this.draft().card);
  protected readonly title = computed(() => this.texts.instant(this.card().title));
  protected readonly autoSends = computed(() =>
    this.card().autoSends.filter(({ toggle }) => !toggle || this.togglesOn().includes(toggle)),
  );
  /** The preferences. Undefined until they have loaded, despite the type: the template uses them only after that. */
  private readonly record = computed(() => this.draft().record()!);
  protected readonly summary = computed(() => exportSummary(this.card(), this.record()));
  protected readonly minuteTexts = MINUTE_TEXTS;
  protected readonly readMinutes = readMinutes;
  protected readonly metricWord = metricWord;

  protected readonly fileTypes = FILE_TYPES.map((value) => {
    const extension = extensionOf(value);
    return { value, displayValue: extension, text: extension };
  });
  protected readonly fileType = computed(
    () => FILE_TYPES.find((type) => type === this.record().prefExportFileType) ?? 'FIT',
  );
  protected readonly metricTiles = computed(() =>
    (this.card().files?.metrics ?? []).map((value) => ({
      value,
      displayValue: this.texts.instant(DATA + METRICS[value].name),
      icon: METRICS[value].icon,
    })),
  );
  protected readonly metricItems = computed(() =>
    (this.card().files?.metricsOnPhone ?? []).map((value) => ({ value, text: metricWord(value) })),
  );
  protected readonly intensityLabel = computed(() => {
    const tail = [extensionOf(this.fileType()), this.texts.instant(`${DATA}files`)];
    if (this.texts.language() !== 'en') tail.reverse();
    return [this.texts.instant(`${DATA}intensityMetricFor`), ...tail].join(' ');
  });
  protected readonly runMetrics = computed((): SwitchOption<'GAP' | 'Power'>[] => [
    { value: 'GAP', displayValue: 'GAP' },
    { value: 'Power', displayValue: this.texts.instant(`${DATA}power`) },
  ]);

  protected readonly poolLengthValues = computed(() => POOLS.map((value) => ({ value, text: this.poolText(value) })));
  protected readonly poolName = computed(() => this.poolText(this.draft().pool()));
  protected readonly chosenPool = computed(() => POOLS.find((pool) => this.poolText(pool) === this.poolName()));

  protected readonly sourceItems = computed(() =>
    this.draft()
      .sources()
      .map(({ vendor, deviceId }) => ({ value: deviceId, text: vendor.name })),
  );
  protected readonly primaryDeviceName = computed(
    () => this.draft().source()?.vendor.name ?? this.texts.instant('notSet'),
  );

  protected setAutoSend(field: string, isOn: boolean): void {
    this.draft().change({ [field]: isOn });
  }

  protected onChangeFileType(type: WorkoutFileType): void {
    this.draft().change(withFileType(this.record(), type));
  }

  protected chooseMetric(metric: IntensityMetric): void {
    if (metric === 'POWER' || this.fileType() === 'FIT') this.draft().change({ prefIntensityMetric: metric });
  }

  protected choosePool({ length, isMetric }: Pool): void {
    this.draft().change({ poolLength: length, poolUnits: isMetric ? 'METRIC' : 'STANDARD' });
  }

  protected typeMinutes(field: MinuteField, typed: string): void {
    this.draft().change({ [field]: readMinutes(typed) ?? typed });
  }

  protected step(field: MinuteField, by: 1 | -1): void {
    const before = this.record()[field];
    const minutes = stepMinutes(Math.max(0, Math.round(Number(before)) || 0), by);
    if (minutes === before) return;
    this.draft().change({ [field]: minutes });
    this.workoutChanged.emit(minutes !== 0);
  }

  private poolText({ length, isMetric }: Pool): string {
    return `${length} ${this.texts.instant(isMetric ? 'trainingIntensities.meters' : 'trainingIntensities.yards')}`;
  }
}
