import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { disabled, form, required } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { map, type Observable, of, switchMap } from 'rxjs';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { isAlike } from '#core/edits';
import { answerOf } from '#core/http/answer-of';
import { saveEdits } from '#core/http/save-edits';
import { type SaveOutcome, Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { TranslateHolder } from '#core/language/translate-holder';
import type { AthleteProfile } from '#core/profile/profile.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { TimeFormatMaskDirective } from '#library/time-format-mask/time-format-mask.directive';
import { KorvidTimepickerComponent } from '#library/timepicker/korvid-timepicker.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import { ActionRunner, type ShowSaved } from '#schedule/actions/action-runner';
import type { WeatherOverrides } from '#schedule/schedule-request.records';
import type { ScheduledSession } from '#schedule/schedule.records';
import { disciplineOf, hasFiles } from '#schedule/session-rules';
import { weatherOf } from '#schedule/weather';
import { WeeklyService } from '#schedule/weekly.service';
import type { Numeric } from '#session-data/session-data.records';
import { WeatherPanelComponent } from '../../widgets/weather-panel/weather-panel.component';
import { injectAnnouncement } from './announcement';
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

/** The completion dialog. It records a session that was done without a data file, or corrects a completed session. */
@Component({
  selector: 'app-manual-completion-mobile-modal',
  imports: [
    CustomTooltipDirective,
    DialogHeadComponent,
    FORM_PARTS,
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
  readonly showSaved = input.required<ShowSaved>();
  /** Emits the weather that the form shows, once everything has been stored. */
  readonly sessionChange = output<WeatherOverrides>();

  private readonly weekly = inject(WeeklyService);
  private readonly account = inject(UserProfileService);
  private readonly runner = inject(ActionRunner);
  private readonly announce = injectAnnouncement();

  protected readonly lists = LISTS;
  protected readonly interferences = INTERFERENCES;
  protected readonly kind = computed(() => kindOf(this.session()));
  protected readonly bikes = computed(() => this.profile().bikes ?? []);
  protected readonly offersBikes = computed(() => disciplineOf(this.session()) === 'bike' && this.bikes().length > 0);
  protected readonly title = computed(() =>
    this.kind() === 'open' && !hasFiles(this.session()) ? 'sessionMenu.manuallyComplete' : 'sessionMenu.updateSession',
  );

  private readonly before = computed(() =>
    draftOf(this.session(), this.bikes(), {
      overrideTemp: this.overrideTemp(),
      overrideHumidity: this.overrideHumidity(),
      overrideElevation: this.overrideElevation(),
    }),
  );
  protected readonly draft = linkedSignal(this.before);
  /** The stored codes for what interfered with the session. Has no value until the back end has answered. */
  protected readonly interference = rxResource({
    params: () => this.session().sessionId,
    stream: ({ params }) => this.account.getSessionInterference(params),
  });
  private readonly storedCodes = answerOf(this.interference);
  protected readonly codes = linkedSignal(this.storedCodes);

  protected readonly form = form(this.draft, (path) => {
    // If the session was completed by a file, these fields are disabled, and therefore not validated.
    for (const field of [path.start, path.duration, path.wuCompletion, path.msCompletion]) {
      disabled<unknown>(field, { when: () => this.kind() === 'byFile' });
      required<unknown>(field);
    }
    rule(path.duration, (duration) => !secondsIn({ duration }) && 'error.requiredField');
  });
  protected readonly saving = new Saving();
  protected readonly removing = new Saving();
  readonly isHeld = computed(() => this.saving.holds() || this.removing.holds());
  readonly isBusy = computed(() => this.saving.pending() || this.removing.pending());

  protected edit(changes: Partial<CompletionDraft>): void {
    this.draft.update((draft) => ({ ...draft, ...changes }));
    this.form().markAsDirty();
  }

  protected toggle(code: number): void {
    this.codes.update((codes = []) => toggleInterference(codes, code));
    this.form().markAsDirty();
  }

  /** Makes Enter leave the field, which validates the entry, instead of saving the form. */
  protected commitField(event: Event): void {
    if (!(event.target instanceof HTMLInputElement) || event.defaultPrevented) return;
    event.preventDefault();
    event.target.blur();
  }

  protected save(): void {
    if (this.isBusy()) return;
    const news = this.kind() === 'open' ? 'manuallyComplete.completed' : undefined;
    this.saving.submit(this.form, (draft) => this.complete(draft), this.outcome(news));
  }

  protected remove(): void {
    if (!this.isBusy()) this.removing.run(() => this.removeCompletion(), this.outcome('manuallyComplete.removed'));
  }

  protected close(): void {
    if (!this.isHeld()) this.displayModal().hide();
  }

  /**
   * Closes the dialog after a success. `news` is the key of a message for screen readers, as otherwise only the look of
   * the page tells what has changed.
   */
  private outcome(news?: string): SaveOutcome<unknown> {
    return {
      done: () => {
        this.sessionChange.emit(overridesOf(this.draft()));
        this.displayModal().hide();
        if (news) this.announce(TranslateHolder.instant(news));
      },
      failed: (_, cause) => this.runner.showFailure(cause),
    };
  }

  private complete(draft: CompletionDraft): Observable<unknown> {
    const session = this.session();
    const { kind, start, duration, overrideTemp, overrideHumidity, overrideElevation } = draft;
    const weather = { overrideTemp, overrideHumidity, overrideElevation };
    const codes = this.codes();
    const isTouched = !isAlike(codes, this.storedCodes());
    const change = (stored: ScheduledSession) => {
      // If the completion was removed elsewhere meanwhile, saving restores it, with everything that the form shows.
      const now = kind === 'byHand' && kindOf(stored) === 'open' ? session : stored;
      // Before completion, the form shows the planned times and the forecast. Saving confirms them, even if unedited.
      const confirmed = { ...(kind === 'open' && { start, duration }), ...(kindOf(now) === 'open' && weather), kind };
      // Unedited interferences must not overwrite those that were changed elsewhere.
      const isAsShown = isTouched || isAlike(now.interference, session.interference);
      const updateOf = (edited: CompletionDraft) =>
        completionUpdate(now, { ...edited, ...confirmed }, isAsShown ? codes : now.interference, this.profile());
      const send = (edited: CompletionDraft) => {
        const update = this.weekly.updateDayData(updateOf(edited), session.sessionId, draft.place?.point);
        const isFromFile = kind === 'byFile' && kindOf(now) === 'byFile';
        if (!isFromFile || !hasWeather(edited)) return update;
        return this.weekly.updateWeatherData(session.sessionId, overridesOf(edited)).pipe(switchMap(() => update));
      };
      const present = draftOf(now, this.bikes(), weatherOf(now, this.profile()));
      return saveEdits(of(present), this.before(), draft, send).pipe(map(updateOf));
    };
    return this.weekly.inTurn(session, change).pipe(switchMap((update) => this.showSaved()(session.sessionId, update)));
  }

  private removeCompletion(): Observable<unknown> {
    const { sessionId } = this.session();
    return this.weekly
      .afterOthers(sessionId, () => this.weekly.updateDayData(removal(), sessionId))
      .pipe(switchMap(() => this.showSaved()(sessionId, removal())));
  }
}
