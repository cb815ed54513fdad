import { TitleCasePipe } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { form, required } from '@angular/forms/signals';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { checkForm } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { KorvidTimepickerComponent } from '#library/timepicker/korvid-timepicker.component';
import type { SessionPatch } from '#schedule/schedule-request.records';
import type { ScheduledSession, SessionZoneOption } from '#schedule/schedule.records';
import { disciplineIconOf, disciplineOf } from '#schedule/session-rules';
import { WeeklyService } from '#schedule/weekly.service';
import { readSessionTime, writeSessionTime } from '#schedule/session-time';

type SessionReplaceUpdate = Pick<
  SessionPatch,
  'sessionStackName' | 'warmUpDuration' | 'warmUpImpact' | 'sessionTime' | 'sessionLevel' | 'isCoachAdjusted'
>;

const WARM_UP_MINUTES = { label: 'Warmup Duration', values: ['0', '5', '10', '15'] };
const WARM_UP_IMPACTS = { label: 'Warmup Impact', values: ['1', '2', '3', '4', '5', '6'] };
const LEVELS = { lowest: 1, highest: 10 };

/** The dialog in which a coach chooses another prescription for a session. In English, like the workouts' names. */
@Component({
  selector: 'app-replace',
  imports: [
    DialogHeadComponent,
    FORM_PARTS,
    IconComponent,
    KorvidTimepickerComponent,
    LoadErrorComponent,
    TitleCasePipe,
  ],
  templateUrl: './replace.component.html',
  styles: `
    .discipline,
    .level {
      align-self: end;
    }
    .discipline {
      min-height: 44px;
    }
    .level {
      justify-content: space-between;
      gap: 0;
    }
    [aria-disabled='true'] {
      color: var(--control-line);
      cursor: default;
    }
  `,
  host: { lang: 'en' },
})
export class ReplaceComponent {
  readonly currentSession = input.required<ScheduledSession>();
  readonly displayModal = input<DisplayModal>();
  readonly isSaving = input(false);
  /** Emits the coach's choices. The caller saves them, and then closes the dialog. */
  readonly sessionUpdated = output<SessionReplaceUpdate>();

  private readonly weekly = inject(WeeklyService);

  protected readonly levels = LEVELS;
  protected readonly discipline = computed(() => disciplineOf(this.currentSession()));
  protected readonly icon = computed(() => disciplineIconOf(this.currentSession()));
  protected readonly isWarmupByDuration = computed(() => ['swim', 'strength'].includes(this.discipline()));
  protected readonly warmUps = computed(() => (this.discipline() === 'swim' ? WARM_UP_MINUTES : WARM_UP_IMPACTS));

  private readonly entries = linkedSignal(() => ({
    zoneId: '',
    stackName: '',
    warmUp: '',
    time: readSessionTime(this.currentSession().sessionTime),
  }));
  protected readonly form = form(this.entries, (path) => {
    required(path.zoneId);
    required(path.warmUp);
  });
  protected readonly selectedZone = computed((): SessionZoneOption | undefined => {
    const chosen = this.entries().zoneId;
    return chosen ? this.zones.value()?.find(({ zoneId }) => String(zoneId) === chosen) : undefined;
  });
  protected readonly sessionLevel = signal(LEVELS.lowest);
  private readonly hasConfirmed = signal(false);
  protected readonly showFieldsError = computed(() => this.hasConfirmed() && this.form().invalid());

  protected readonly zones = rxResource({ stream: () => this.weekly.getSessionZonesForAdd() });
  protected readonly sessionStacks = rxResource({
    params: this.selectedZone,
    stream: ({ params }) => this.weekly.getSessionStacks(params.zoneId, this.currentSession().sessionType),
  });

  protected changeLevel(step: number): void {
    this.sessionLevel.update((level) => Math.min(LEVELS.highest, Math.max(LEVELS.lowest, level + step)));
  }

  protected replaceSession(): void {
    this.hasConfirmed.set(true);
    if (!checkForm(this.form)) return;

    const { stackName, warmUp, time } = this.entries();
    this.sessionUpdated.emit({
      ...(stackName && { sessionStackName: stackName }),
      ...(this.isWarmupByDuration() ? { warmUpDuration: warmUp } : { warmUpImpact: warmUp }),
      sessionTime: writeSessionTime(time),
      sessionLevel: this.sessionLevel(),
      isCoachAdjusted: true,
    });
  }

  protected closeModal(): void {
    this.displayModal()?.hide();
  }
}
