import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { rxResource, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize, type Observable, of, switchMap, tap } from 'rxjs';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { answerOf } from '#core/http/answer-of';
import { IconComponent } from '#core/icons/icon.component';
import type { AthleteProfile } from '#core/profile/profile.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { TimeFormatMaskDirective } from '#library/time-format-mask/time-format-mask.directive';
import { KorvidTimepickerComponent } from '#library/timepicker/korvid-timepicker.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import { ActionRunner } from '#schedule/actions/action-runner';
import type { MapPoint, SessionPatch, WeatherOverrides } from '#schedule/schedule-request.records';
import type { ScheduledSession } from '#schedule/schedule.records';
import { disciplineOf, hasFiles } from '#schedule/session-rules';
import { WeeklyService } from '#schedule/weekly.service';
import type { Numeric } from '#session-data/session-data.records';
import { WeatherPanelComponent } from '../../widgets/weather-panel/weather-panel.component';
import { INTERFERENCES, MAIN_SET_COMPLETIONS, toggleInterference, WARMUP_COMPLETIONS } from './completion-codes';
import {
  type CompletionDraft,
  completionUpdate,
  draftOf,
  hasWeather,
  kindOf,
  overridesOf,
  removal,
  secondsIn,
} from './completion-draft';
import { SessionPlaceComponent } from './session-place.component';

const LISTS = [
  { name: 'wuCompletion', label: 'manuallyComplete.warmUp', options: WARMUP_COMPLETIONS },
  { name: 'msCompletion', label: 'manuallyComplete.mainSet', options: MAIN_SET_COMPLETIONS },
] as const;

/** Records a session that was done without a data file, or corrects the details of a completed one. */
@Component({
  selector: 'app-manual-completion-mobile-modal',
  imports: [
    CustomTooltipDirective,
    IconComponent,
    KorvidTimepickerComponent,
    LoadErrorComponent,
    SessionPlaceComponent,
    TimeFormatMaskDirective,
    TranslatePipe,
    WeatherPanelComponent,
  ],
  templateUrl: './manual-completion-mobile-modal.component.html',
  styleUrl: './manual-completion-mobile-modal.component.css',
  host: { class: 'is-full', '(keydown.enter)': 'commitField($event)' },
})
export class ManualCompletionMobileModalComponent {
  readonly displayModal = input.required<DisplayModal>();
  readonly session = input.required<ScheduledSession>();
  readonly profile = input.required<Partial<AthleteProfile>>();
  readonly overrideTemp = input<Numeric>();
  readonly overrideHumidity = input<Numeric>();
  readonly overrideElevation = input<Numeric>();
  /** Once, when everything has been stored. */
  readonly sessionChange = output<WeatherOverrides>();
  /** A file's weather goes in a request of its own, so a save that failed may have changed the session too. */
  hasStored = false;

  private readonly weekly = inject(WeeklyService);
  private readonly account = inject(UserProfileService);
  private readonly runner = inject(ActionRunner);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly startPicker = viewChild(KorvidTimepickerComponent);

  protected readonly lists = LISTS;
  protected readonly interferences = INTERFERENCES;
  protected readonly kind = computed(() => kindOf(this.session()));
  protected readonly bikes = computed(() => this.profile().bikes ?? []);
  protected readonly offersBikes = computed(() => disciplineOf(this.session()) === 'bike' && this.bikes().length > 0);
  protected readonly title = computed(() =>
    this.kind() === 'open' && !hasFiles(this.session()) ? 'sessionMenu.manuallyComplete' : 'sessionMenu.updateSession',
  );

  protected readonly draft = linkedSignal(() =>
    draftOf(this.session(), this.bikes(), {
      overrideTemp: this.overrideTemp(),
      overrideHumidity: this.overrideHumidity(),
      overrideElevation: this.overrideElevation(),
    }),
  );
  /** Holds no value until the stored list is known. */
  protected readonly interference = rxResource({
    params: () => this.session().sessionId,
    stream: ({ params }) => this.account.getSessionInterference(params),
  });
  protected readonly codes = answerOf(this.interference);

  protected readonly changed = signal(false);
  protected readonly submitted = signal(false);
  readonly running = signal<'save' | 'removal' | null>(null);
  protected readonly missing = computed(() => {
    const [draft, asked] = [this.draft(), this.kind() !== 'byFile'];
    return {
      start: asked && !this.startPicker()?.holdsTime(),
      duration: asked && !secondsIn(draft),
      wuCompletion: asked && !draft.wuCompletion,
      msCompletion: asked && !draft.msCompletion,
    };
  });
  protected readonly errors = computed(() => (this.submitted() ? this.missing() : undefined));

  protected edit(changes: Partial<CompletionDraft>): void {
    this.draft.update((draft) => ({ ...draft, ...changes }));
    this.changed.set(true);
  }

  protected choose(list: (typeof LISTS)[number]['name'], code: string): void {
    this.edit({ [list]: code });
  }

  protected toggle(code: number): void {
    this.interference.update((codes = []) => toggleInterference(codes, code));
    this.changed.set(true);
  }

  /** Enter never saves: leaving the field is what has its entry checked. */
  protected commitField(event: Event): void {
    if (!(event.target instanceof HTMLInputElement) || event.defaultPrevented) return;
    event.preventDefault();
    event.target.blur();
  }

  protected save(): void {
    this.submitted.set(true);
    if (Object.values(this.missing()).includes(true)) return this.focusFirstError();

    const [session, draft] = [this.session(), this.draft()];
    const reprocessing =
      this.kind() === 'byFile' && hasWeather(draft)
        ? this.weekly.updateWeatherData(session.sessionId, overridesOf(draft)).pipe(tap(() => (this.hasStored = true)))
        : undefined;
    this.store(
      'save',
      completionUpdate(session, draft, this.codes(), this.profile()),
      draft.place?.point,
      reprocessing,
    );
  }

  protected remove(): void {
    this.store('removal', removal());
  }

  private store(
    action: 'save' | 'removal',
    patch: SessionPatch,
    point?: MapPoint,
    before: Observable<unknown> = of(null),
  ): void {
    if (this.running()) return;
    this.running.set(action);
    const session = this.session();
    before
      .pipe(
        switchMap(() => this.weekly.updateDayData(patch, session.sessionId, point)),
        finalize(() => this.running.set(null)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: () => {
          this.hasStored = true;
          this.sessionChange.emit(overridesOf(this.draft()));
          this.displayModal().hide();
        },
        error: (failure: unknown) => this.runner.showFailure(failure),
      });
  }

  private focusFirstError(): void {
    const focus = () => this.host.querySelector<HTMLElement>('[aria-describedby$="-error"]')?.focus();
    afterNextRender(focus, { injector: this.injector });
  }
}
