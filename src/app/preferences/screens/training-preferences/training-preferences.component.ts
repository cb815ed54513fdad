import {
  afterRenderEffect,
  Component,
  computed,
  type ElementRef,
  inject,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { EditCardComponent } from '#library/edit-card/edit-card.component';
import { SettingComponent } from '#library/edit-card/setting.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { brokenDayRule } from '../../day-rules';
import { dayItems, dayName, DAYS_OFF, LONG_SESSIONS, strengthChange } from '../../training-days';
import { levelNamed, VOLUME_DISCIPLINES } from '../../weekly-volume';
import type { VolumeName } from '../../weekly-volume.records';
import { DisciplineDiscComponent } from '../discipline-disc.component';
import { InfoButtonComponent } from '../info/info-button.component';
import { Notices } from '../pop-up/notices';
import { StrengthLockComponent } from '../strength-lock.component';
import { YesNoSettingComponent } from '../yes-no-setting.component';
import { TrainingChoices } from './training-choices';

/** The card with the choices from which the athlete's weeks are planned. */
@Component({
  selector: 'app-training-preferences',
  imports: [
    DisciplineDiscComponent,
    DropdownMenuComponent,
    EditCardComponent,
    IconComponent,
    InfoButtonComponent,
    LoadErrorComponent,
    SettingComponent,
    StrengthLockComponent,
    TranslatePipe,
    YesNoSettingComponent,
  ],
  providers: [TrainingChoices],
  templateUrl: './training-preferences.component.html',
  styles: `
    .well {
      min-width: 0;
    }
    .wells .input .prefix {
      color: var(--text-soft);
    }
    .wells ::ng-deep .input > .text {
      color: var(--text);
      font-weight: 650;
    }
    .field > b {
      display: none;
    }
    @media (max-width: 575px) {
      .field > b {
        display: block;
      }
    }
    .skeleton {
      height: 56px;
    }
    form > .skeleton {
      height: 519px;
      margin-block: var(--s4);
    }
    @media (max-width: 575px) {
      form > .skeleton {
        height: 700px;
      }
    }
  `,
})
export class TrainingPreferencesComponent {
  private readonly texts = inject(TranslationService);
  private readonly loader = inject(DialogLoader);
  private readonly notices = inject(Notices);
  protected readonly choices = inject(TrainingChoices);

  protected readonly editing = signal(false);
  protected readonly saving = new Saving();
  /**
   * The message if the chosen days can't be combined. Each press of Save sets a new object, so that the page scrolls to
   * the message again.
   */
  protected readonly error = signal<{ messageKey: string } | undefined>(undefined);
  private readonly errorLine = viewChild<ElementRef<HTMLElement>>('errorLine');

  /**
   * Whether to show the rows. They appear together, so that none pushes another down, and stay during later requests.
   */
  protected readonly isReady = linkedSignal<boolean, boolean>({
    source: () => {
      const { profileRead, volume, record } = this.choices;
      return profileRead.hasValue() && !volume.isLoading() && !record.isLoading();
    },
    computation: (isRead, before) => isRead || !!before?.value,
  });

  protected readonly disciplines = VOLUME_DISCIPLINES;
  protected readonly sportNames = { swim: 'Swim', bike: 'Bike', run: 'Run' };
  protected readonly dayName = dayName;
  protected readonly strengthChange = strengthChange;
  protected readonly daysOff = computed(() => dayItems(DAYS_OFF));
  protected readonly longSessions = computed(() =>
    LONG_SESSIONS.map((session) => ({ ...session, items: dayItems(session.days) })),
  );
  protected readonly weeklySessionIntensityOptions = computed(() =>
    (['low', 'standard', 'high'] as VolumeName[]).map((value) => ({
      value,
      text: this.texts.instant(levelNamed('swim', value).label),
    })),
  );
  protected readonly sessionTypes = computed(() => {
    const [swim, bike, run] = VOLUME_DISCIPLINES.map((sport) => this.texts.instant(`sessionType.${sport}`));
    return [
      { value: 'sbr', text: `${swim}, ${bike} & ${run}` },
      { value: 'br', text: `${bike} & ${run}` },
      { value: 'r', text: this.texts.instant('preferences.runOnly') },
    ] as const;
  });
  protected readonly includedSessions = computed(
    () => this.sessionTypes().find(({ value }) => value === this.choices.shape().phaseTrainingPreferences)?.text,
  );

  constructor() {
    afterRenderEffect(() => this.error() && this.errorLine()?.nativeElement.scrollIntoView?.({ block: 'nearest' }));
  }

  protected chooseDay(field: string, day: string): void {
    this.choices.change({ [field]: day });
  }

  protected openVolume(): void {
    const code = import('../sessions-volume/sessions-volume.component').then((m) => m.SessionsVolumeComponent);
    const volumePreferences = this.choices.volume.lend();
    const initialState = { shouldEnableSave: false, volumePrefereceState: { load: true, volumePreferences } };
    void this.loader.open(code, { inputs: { initialState }, panelClass: 'session-volume-modal' });
  }

  protected openSchedule(): void {
    if (this.choices.hasUnsavedLongDays())
      return this.notices.longDaysFirst('preferences.schedule.preferencesPageNote');
    const { schedule, changedSlots } = this.choices;
    const week = schedule.lend();
    // If the card hasn't loaded the week, the editor loads it itself.
    const daySessions = {
      load: !!week,
      daySessionOriginal: schedule.stored() ?? [],
      daySessionsUpdated: week ?? [],
      updatedSessions: changedSlots(),
    };
    const initialState = { shouldEnableSave: false, dayOff: this.choices.shape().dayOff, daySessions };
    const code = import('../advanced-schedule/advanced-schedule-preferences.component');
    void this.loader.open(
      code.then((m) => m.AdvancedSchedulePreferencesComponent),
      { inputs: { initialState }, panelClass: 'is-full', backdrop: 'static' },
    );
  }

  protected cancel(): void {
    this.error.set(undefined);
    this.choices.cancel();
  }

  protected save(): void {
    this.error.set(brokenDayRule(this.choices.shape()));
    if (this.error()) return;
    this.saving.run(() => this.choices.save(), {
      done: (saved) => {
        this.editing.set(saved && saved.isStillEdited);
        if (saved && saved.isToBeAnnounced) this.notices.beingOptimized('preferences.preferencesUpdateMsg');
      },
    });
  }
}
