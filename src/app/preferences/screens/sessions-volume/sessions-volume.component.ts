import { Component, computed, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { of, tap } from 'rxjs';
import { DialogService, type DisplayModal } from '#core/dialogs/dialog.service';
import { EditedRecord } from '#core/http/edited-record';
import { serverMessageOf } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { TrainingPreferenceService } from '../../training-preference.service';
import { copyFixedVolumeData, levelAt, LOW_VOLUME, VOLUME_DISCIPLINES, type WeeklyVolume } from '../../weekly-volume';
import type { VolumeDiscipline, VolumeName } from '../../weekly-volume.records';
import { WeeklyVolumeService } from '../../weekly-volume.service';
import { DisciplineDiscComponent } from '../discipline-disc.component';
import { Notices } from '../pop-up/notices';
import { FixedSessionsVolumeComponent } from './fixed-sessions-volume.component';
import { VolumeRangePipe } from './volume-range.pipe';

export interface SessionsVolumeState {
  /** Whether the dialog saves the choice itself. If not, it returns the choice to the training preferences card. */
  shouldEnableSave: boolean;
  /**
   * The card's volume, with unsaved edits. If `load` is true, the dialog starts with it instead of the stored volume.
   */
  volumePrefereceState?: { load: boolean; volumePreferences?: WeeklyVolume };
}

function calculateOverallVolume({ swim, bike, run }: WeeklyVolume) {
  const sum = (bound: 'lower' | 'upper') => swim.range[bound] + bike.range[bound] + run.range[bound];
  return { value: swim.value + bike.value + run.value, range: { lower: sum('lower'), upper: sum('upper') } };
}

/** The dialog for choosing the weekly training volume, with a slider for each discipline. */
@Component({
  selector: 'app-sessions-volume',
  imports: [
    BusyButtonComponent,
    DialogHeadComponent,
    DisciplineDiscComponent,
    IconComponent,
    LoadErrorComponent,
    TranslatePipe,
    VolumeRangePipe,
  ],
  templateUrl: './sessions-volume.component.html',
  styleUrl: './sessions-volume.component.css',
})
export class SessionsVolumeComponent {
  private readonly volumes = inject(WeeklyVolumeService);
  private readonly relay = inject(TrainingPreferenceService);
  private readonly dialogs = inject(DialogService);
  private readonly notices = inject(Notices);

  readonly initialState = input<SessionsVolumeState>({ shouldEnableSave: true });
  readonly displayModal = input.required<DisplayModal>();
  readonly closeVolume = output<true>();

  protected readonly volume = new EditedRecord({
    start: LOW_VOLUME,
    read: () => {
      const { load, volumePreferences } = this.initialState().volumePrefereceState ?? {};
      return load && volumePreferences ? of(volumePreferences) : this.volumes.getWeeklyVolume();
    },
    save: (rows) => this.volumes.updateWeeklyVolume(rows),
  });

  protected readonly disciplines = VOLUME_DISCIPLINES;
  protected readonly volumePreferences = this.volume.draft;
  protected readonly overallVolumePreference = computed(() => calculateOverallVolume(this.volumePreferences()));
  protected readonly volumeLanguages = Object.entries({
    default: 'preferences.sessions.defaultLang',
    low: 'preferences.sessions.lowLang',
    standard: 'preferences.sessions.standardLang',
    high: 'preferences.sessions.highLang',
  });
  protected readonly activeLanguage = signal<VolumeName | 'default'>('default');
  protected readonly saving = new Saving();

  protected slide(discipline: VolumeDiscipline, position: number): void {
    const row = levelAt(discipline, position);
    this.volumePreferences.update((rows) => ({ ...rows, [discipline]: row }));
    this.activeLanguage.set(row.volume);
  }

  protected openFixedSessions(): void {
    const { swim, bike, run } = this.volumePreferences();
    const inputs = { swimTrainingPreference: swim, bikeTrainingPreference: bike, runTrainingPreference: run };
    this.dialogs
      .open(FixedSessionsVolumeComponent, { inputs })
      .instance.fixedSessionsVolumeChanges.subscribe((counters) =>
        this.volumePreferences.update((rows) => copyFixedVolumeData(counters, rows)),
      );
  }

  protected save(): void {
    this.saving.run(() => this.volume.save().pipe(tap(() => this.relay.saved.next())), {
      done: () => {
        this.finish();
        this.notices.beingOptimized();
      },
      failed: (_, cause) => this.notices.failure(serverMessageOf(cause)),
    });
  }

  protected handBack(): void {
    this.relay.onConfirmWeeklySessionVolume(this.volumePreferences());
    this.finish();
  }

  private finish(): void {
    this.closeVolume.emit(true);
    this.displayModal().hide();
  }
}
