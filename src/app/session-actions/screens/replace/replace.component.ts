import { TitleCasePipe } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, output, signal, viewChild } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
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

/** A coach chooses another prescription for a planned session. Like the names of the stacks, it is in English. */
@Component({
  selector: 'app-replace',
  imports: [DialogHeadComponent, IconComponent, KorvidTimepickerComponent, LoadErrorComponent, TitleCasePipe],
  templateUrl: './replace.component.html',
  styles: `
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
  /** The opener saves it, and hides the dialog once that has worked. */
  readonly sessionUpdated = output<SessionReplaceUpdate>();

  private readonly weekly = inject(WeeklyService);
  private readonly timepicker = viewChild.required(KorvidTimepickerComponent);

  protected readonly levels = LEVELS;
  protected readonly discipline = computed(() => disciplineOf(this.currentSession()));
  protected readonly icon = computed(() => disciplineIconOf(this.currentSession()));
  protected readonly isWarmupByDuration = computed(() => ['swim', 'strength'].includes(this.discipline()));
  protected readonly warmUps = computed(() => (this.discipline() === 'swim' ? WARM_UP_MINUTES : WARM_UP_IMPACTS));

  protected readonly selectedZone = signal<SessionZoneOption | undefined>(undefined);
  protected readonly sessionStackName = signal('');
  protected readonly warmUp = signal('');
  protected readonly sessionTime = linkedSignal(() => readSessionTime(this.currentSession().sessionTime));
  protected readonly sessionLevel = signal(LEVELS.lowest);
  protected readonly showFieldsError = signal(false);

  protected readonly zones = rxResource({ stream: () => this.weekly.getSessionZonesForAdd() });
  protected readonly sessionStacks = rxResource({
    params: this.selectedZone,
    stream: ({ params }) => this.weekly.getSessionStacks(params.zoneId, this.currentSession().sessionType),
  });

  /** A stack belongs to its zone, and goes with it. */
  protected setZone(zoneId: string): void {
    this.selectedZone.set(this.zones.value()?.find((zone) => String(zone.zoneId) === zoneId));
    this.sessionStackName.set('');
  }

  protected changeLevel(step: number): void {
    this.sessionLevel.update((level) => Math.min(LEVELS.highest, Math.max(LEVELS.lowest, level + step)));
  }

  protected replaceSession(): void {
    this.showFieldsError.set(!this.selectedZone() || !this.warmUp() || this.timepicker().isFaulty());
    if (this.showFieldsError()) return;

    this.sessionUpdated.emit({
      ...(this.sessionStackName() && { sessionStackName: this.sessionStackName() }),
      ...(this.isWarmupByDuration() ? { warmUpDuration: this.warmUp() } : { warmUpImpact: this.warmUp() }),
      sessionTime: writeSessionTime(this.sessionTime()),
      sessionLevel: this.sessionLevel(),
      isCoachAdjusted: true,
    });
  }

  protected closeModal(): void {
    this.displayModal()?.hide();
  }
}
