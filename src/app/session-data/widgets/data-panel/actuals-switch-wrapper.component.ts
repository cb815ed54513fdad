import { Component, computed, DestroyRef, inject, input, linkedSignal, output, signal, untracked } from '@angular/core';
import { isTrue } from '#core/flag';
import { TranslatePipe } from '@ngx-translate/core';
import type { MeasurementSystem } from '#core/constants/units';
import { DialogService, type DisplayModal } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { serverMessageOf } from '#core/http/failures';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { SaveFileService } from '#core/platform/save-file.service';
import { ViewportService } from '#core/platform/viewport.service';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import type { SwitchOption } from '#library/choice/switch.directive';
import { PopupDirective } from '#library/popup/popup.directive';
import type { ScheduledSession } from '#schedule/schedule.records';
import { isEnduranceSession } from '#schedule/session-display';
import { disciplineOf } from '#schedule/session-rules';
import { DataFilesService } from '#schedule/data-files.service';
import { numberOf, secondsIn, unitsOf } from '../../measures';
import type { LegacyActivityStats, LinkedSessionData } from '../../session-data.records';
import type { LoadedFile } from '../../session-files';
import { statsOf } from '../../statistics';
import { ActivityChartWrapperComponent } from './charts/activity-chart-wrapper.component';
import { allOff, type ChartPreferencesValue, preferencesFor } from './charts/chart-preferences';
import { ChartPreferencesComponent } from './charts/chart-preferences.component';
import { RoutesMapWrapperComponent } from './route/routes-map-wrapper.component';
import { SessionSplitsComponent } from './splits/session-splits.component';
import { SplitColumnPreferences } from './splits/split-column-preferences';
import { SessionStatsMobileComponent } from './stats/session-stats-mobile.component';

type Mode = 'graphs' | 'stats' | 'splits' | 'route';

interface ChartSource {
  data: LinkedSessionData;
  system?: MeasurementSystem;
}

const NO_DATA: LinkedSessionData = { trackpoints: [], activitySplits: [] };

/**
 * A panel with the recorded data of a completed session. It keeps the member's choices, so create a new panel if the
 * session or its files change.
 */
@Component({
  selector: 'app-actuals-switch-wrapper',
  imports: [
    ActivityChartWrapperComponent,
    ChartPreferencesComponent,
    HorizontalSwitchComponent,
    IconComponent,
    PopupDirective,
    RoutesMapWrapperComponent,
    SessionSplitsComponent,
    SessionStatsMobileComponent,
    TranslatePipe,
  ],
  templateUrl: './actuals-switch-wrapper.component.html',
  styleUrl: './actuals-switch-wrapper.component.css',
  host: { class: 'card' },
})
export class ActualsSwitchWrapperComponent {
  private readonly translation = inject(TranslationService);
  private readonly dialogs = inject(DialogService);
  private readonly viewport = inject(ViewportService);
  private readonly service = inject(DataFilesService);
  private readonly messages = inject(MessagesService);
  private readonly files = inject(SaveFileService);

  readonly session = input.required<ScheduledSession>();
  readonly measurementSystem = input<MeasurementSystem>();
  readonly linkedData = input.required<LoadedFile[]>();
  readonly fallbackStats = input<LegacyActivityStats>();
  readonly selectedDataFileIdx = input.required<number>();
  readonly onLinkedFileChange = output<number>();

  protected readonly sessionType = computed(() => disciplineOf(this.session()));
  protected readonly data = computed(() => this.linkedData()[this.selectedDataFileIdx()] ?? NO_DATA);
  protected readonly stats = computed(() => statsOf(this.session(), this.fallbackStats(), this.measurementSystem()));
  private readonly poolLengthUnits = computed(() => this.stats()?.poolLengthUnits);
  protected readonly units = computed(() =>
    unitsOf(this.measurementSystem(), this.sessionType(), this.poolLengthUnits()),
  );
  /** The units of the charts. Unlike in `units`, a swim is in metres if the unit of the pool isn't known. */
  protected readonly chartUnits = computed(() =>
    unitsOf(this.measurementSystem(), this.sessionType(), this.poolLengthUnits() || 'meters'),
  );
  protected readonly isMovingTimePresent = computed(() => secondsIn(this.stats()?.movingTime) > 0);
  protected readonly isPoolLengthPresent = computed(() => numberOf(this.stats()?.poolLength) > 0);

  protected readonly options = computed(() => {
    const session = this.session();
    const files = this.linkedData();
    const option = (value: string, key: string, suffix = '') => ({
      value,
      displayValue: this.translation.instant(`actualSwitch.${key}`) + suffix,
    });
    const splits =
      files.length > 1
        ? files.map((_, index) => option(`splits ${index}`, 'split', ` ${index + 1}`))
        : [option('splits', 'splits')];
    const hasCurves = isEnduranceSession(session) && files.some(({ trackpoints }) => trackpoints.length);
    return [
      ...(hasCurves ? [option('graphs', 'graphs')] : []),
      ...(session.activityStats ? [option('stats', 'stats')] : []),
      ...(files.some(({ activitySplits }) => activitySplits.length) ? splits : []),
      ...(files.length && !isTrue(session.indoor) ? [option('route', 'options.route')] : []),
    ];
  });
  protected readonly dataFilesOptions = computed(() =>
    this.linkedData().map((_, value) => ({
      value,
      displayValue: `${this.translation.instant('actualSwitch.route.dataFile')} ${value + 1}`,
    })),
  );

  private readonly chosenMode = signal<Mode | undefined>(undefined);
  protected readonly mode = computed(() => {
    const offered = this.options().map(({ value }) => value.split(' ')[0] as Mode);
    return offered.find((mode) => mode === this.chosenMode()) ?? offered[0];
  });
  protected readonly selectedOption = computed(() =>
    this.mode() === 'splits' && this.linkedData().length > 1 ? `splits ${this.selectedDataFileIdx()}` : this.mode(),
  );

  protected readonly columns = new SplitColumnPreferences(this.sessionType);
  protected readonly allSplits = computed(() => this.linkedData().flatMap(({ activitySplits }) => activitySplits));
  protected readonly chartPreferencesValue = linkedSignal<ChartSource, ChartPreferencesValue>({
    source: () => ({ data: this.data(), system: this.measurementSystem() }),
    computation: ({ data, system }, former) => {
      if (former?.source.data !== data) return preferencesFor(untracked(this.sessionType), data, former?.value);
      // Switch all curves off if the member's units have changed, but not if the units have only now become known.
      return former.source.system && former.source.system !== system ? allOff(former.value) : former.value;
    },
  });
  protected readonly dragOptions = computed((): SwitchOption<boolean>[] => [
    {
      value: false,
      displayValue: '',
      icon: 'zoom-in-area',
      ariaLabel: this.translation.instant('sessionData.dragSelects'),
    },
    { value: true, displayValue: '', icon: 'hand-stop', ariaLabel: this.translation.instant('sessionData.dragMoves') },
  ]);
  protected readonly dragMoves = signal(false);
  protected readonly isMenuOpen = signal(false);
  private sheet?: DisplayModal;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.sheet?.hide());
  }

  protected selectSplitStats(value: string): void {
    const [mode, index] = value.split(' ');
    this.chosenMode.set(mode as Mode);
    if (index) this.onLinkedFileChange.emit(Number(index));
    if (mode === 'splits') this.columns.retryIfFailed();
    if (mode !== 'graphs') this.chartPreferencesValue.update((value) => ({ ...value, range: null, isStacked: false }));
  }

  protected expandGraphs(): void {
    this.chartPreferencesValue.update((value) => ({ ...value, isStacked: !value.isStacked }));
  }

  protected openPreferences(): void {
    if (!this.viewport.isMobile()) return this.isMenuOpen.update((isOpen) => !isOpen);
    const inputs = { preferencesValue: this.chartPreferencesValue };
    this.sheet = this.dialogs.open(ChartPreferencesComponent, { kind: 'sheet', inputs });
  }

  protected downloadLinkedFile(): void {
    const { internalId, fileExtention, trainingsessionFileMetaId } =
      this.linkedData()[this.selectedDataFileIdx()]!.file;
    const name = `activity-${trainingsessionFileMetaId}.${fileExtention}`.replaceAll('"', '');
    const type = fileExtention === 'fit' ? '' : 'text/plain;charset=utf-8';
    this.service.downloadSessionOriginal(internalId, fileExtention).subscribe({
      next: ({ body }) => this.files.save(name, new Blob([body ?? ''], { type })),
      error: (cause) => this.messages.defaultErrorModalMessage(serverMessageOf(cause)),
    });
  }
}
