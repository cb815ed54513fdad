import { Component, computed, DestroyRef, inject, input, linkedSignal, output } from '@angular/core';
import { isTrue } from '#core/flag';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom, type Observable, of, switchMap, tap } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { serverMessageOf } from '#core/http/failures';
import { retriedResource } from '#core/http/retried-resource';
import { sameId } from '#core/ids';
import { TranslationService } from '#core/language/translation.service';
import { afterPaint } from '#core/platform/after-paint';
import { SegmentedControlToggleComponent } from '#library/choice/segmented-control-toggle.component';
import type { SwitchOption } from '#library/choice/switch.directive';
import type { Flag, Id, ScheduledSession } from '#schedule/schedule.records';
import { disciplineOf } from '#schedule/session-rules';
import { SessionService } from '#schedule/session.service';
import { WeeklyService } from '#schedule/weekly.service';
import type { WorkoutExportOptions } from '#schedule/workout-export.records';
import { isEnduranceSession } from '#schedule/session-display';
import { DayStore } from '../../day-store';
import { parsePrescribedProfile, type PrescribedProfile } from './prescribed-profile';
import { ProfileChartComponent } from './profile-chart.component';

const BARE_WORKOUT: WorkoutExportOptions = {
  prefIntensityMetric: 'POWER',
  prefExportFileType: 'ZWO',
  defaultPrependWUTime: 0,
  defaultAppendMSTime: 0,
  defaultWUMSInsertTime: 0,
  exportHrForLowIntensity: false,
};

/** Caches the profile of each session's record, for as long as the record exists. */
const profiles = new WeakMap<ScheduledSession, PrescribedProfile>();

const placeOf = (session: ScheduledSession): Flag => (isTrue(session.indoor) ? 'true' : 'false');

/** The choice between indoor and outdoor, and a chart of the workout's steps. */
@Component({
  selector: 'app-session-profile',
  imports: [ProfileChartComponent, SegmentedControlToggleComponent, TranslatePipe],
  template: `
    <lib-segmented-control-toggle
      class="is-centred"
      [ariaLabel]="'sessionCard.place' | translate"
      [options]="places()"
      [selectedOption]="indoor()"
      (selectedOptionChange)="onSelectIndoor($event)"
    />
    @if (hasChart()) {
      <app-profile-chart
        [attr.aria-label]="'sessionCard.profile' | translate"
        [session]="session()"
        [profile]="shown().profile"
      />
    }
  `,
  host: { class: 'stack' },
})
export class SessionProfileComponent {
  private readonly store = inject(DayStore);
  private readonly workouts = inject(SessionService);
  private readonly schedule = inject(WeeklyService);
  private readonly messages = inject(MessagesService);
  private readonly texts = inject(TranslationService);
  private readonly destroyRef = inject(DestroyRef);

  readonly session = input.required<ScheduledSession>();
  /**
   * Emits when the choice between indoor and outdoor was saved. The session must then be read again: its targets depend
   * on the weather, which is different indoors.
   */
  readonly sessionChange = output();

  protected readonly places = computed<SwitchOption<Flag>[]>(() => [
    { value: 'true', displayValue: this.texts.instant('Indoor') },
    { value: 'false', displayValue: this.texts.instant('Outdoor') },
  ]);
  /** The member's new choice of indoor or outdoor, shown until it has been saved or the save has failed. */
  private readonly picked = linkedSignal<Id, Flag | undefined>({
    source: computed(() => this.session().sessionId),
    computation: () => undefined,
  });
  protected readonly indoor = computed(() => this.picked() ?? placeOf(this.session()));

  private readonly fetched = retriedResource({
    params: () => (isEnduranceSession(this.session()) ? this.session() : undefined),
    stream: ({ params: session }) => this.getSessionPrescribedProfile(session),
  });
  /** The steps to show in the chart. While the steps of the same session reload, the former ones stay. */
  protected readonly shown = linkedSignal({
    source: () => ({ session: this.session(), isLoading: this.fetched.isLoading() }),
    computation: ({ session, isLoading }, before): { profile?: PrescribedProfile } => {
      const isReload = isLoading && sameId(session.sessionId, before?.source.session.sessionId);
      return { profile: profiles.get(session) ?? (isReload ? before?.value.profile : undefined) };
    },
  });
  /** Whether to show the chart, which is empty while it loads. A blank session has no workout, and so no chart. */
  protected readonly hasChart = computed(
    () => !!this.shown().profile || (this.fetched.isLoading() && this.session().sessionLevel !== 0),
  );

  private lastSave?: Promise<boolean>;

  protected async onSelectIndoor(indoor: Flag): Promise<void> {
    if (indoor === this.indoor()) return;
    const session = this.session();
    this.picked.set(indoor);
    const save = (this.lastSave = this.saveIndoor(session, indoor));
    const isSaved = await save;
    if (save !== this.lastSave || this.destroyRef.destroyed) return;
    if (!sameId(session.sessionId, this.session().sessionId)) return;
    this.picked.set(undefined);
    if (isSaved) this.sessionChange.emit();
  }

  private async saveIndoor(session: ScheduledSession, indoor: Flag): Promise<boolean> {
    try {
      await firstValueFrom(this.schedule.editDetails(session, { indoor }));
      this.store.updateSession(session.sessionId, { indoor });
      return true;
    } catch (failure) {
      this.messages.defaultErrorModalMessage(
        serverMessageOf(failure) ?? this.texts.instant('sessionCard.placeNotSaved'),
      );
      await this.store.reload().catch(() => false);
      return false;
    }
  }

  private getSessionPrescribedProfile(session: ScheduledSession): Observable<PrescribedProfile | undefined> {
    if (profiles.has(session)) return of(profiles.get(session));
    return afterPaint(this.workouts.isWorkoutDataAvailable(session.sessionId)).pipe(
      switchMap(({ isWorkoutDownloadAllowed }) =>
        isTrue(isWorkoutDownloadAllowed) ? this.workouts.readWorkout(session.sessionId, BARE_WORKOUT) : of(undefined),
      ),
      switchMap(async (file) => file && parsePrescribedProfile(await file.text(), disciplineOf(session))),
      tap((profile) => profile && profiles.set(session, profile)),
    );
  }
}
