import { Component, computed, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import type { ActionOptions } from '#schedule/actions/action-runner';
import { ScheduleActions } from '#schedule/actions/schedule-actions';
import type { ScheduledSession, TrainingDay } from '#schedule/schedule.records';
import { hasFiles } from '#schedule/session-rules';
import { DayCopy } from '../../day-copy';
import { SessionTicksComponent } from '../session-ticks/session-ticks.component';

/** Unlinks the data files of the sessions that the member ticks. */
@Component({
  selector: 'app-unlink-file',
  imports: [DialogHeadComponent, SessionTicksComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="displayModal()?.hide()">
      <h2>{{ 'weeklyMenu.unlinkDataFile' | translate }}</h2>
    </lib-dialog-head>
    <app-session-ticks [sessions]="sessions()" [(selectedSessions)]="selectedSessions" />
    <footer>
      <button type="button" class="btn btn-primary" [disabled]="!selectedSessions().length" (click)="unlink()">
        {{ 'action.confirm' | translate }}
      </button>
    </footer>
  `,
})
export class UnlinkFileComponent {
  readonly day = input.required<TrainingDay>();
  readonly actionOptions = input<ActionOptions>();
  readonly displayModal = input<DisplayModal>();
  /** Emits once the files of all ticked sessions are unlinked. */
  readonly updateWeek = output();

  private readonly actions = inject(ScheduleActions);
  private readonly copy = new DayCopy(this.day);

  protected readonly sessions = computed(() => this.copy.value().sessions.filter(hasFiles));
  protected readonly selectedSessions = signal<ScheduledSession[]>([]);

  protected async unlink(): Promise<void> {
    const sessions = this.selectedSessions();
    const { ok, failed, isInDoubt } = await this.actions.unlink(sessions, this.actionOptions());
    if (ok) return this.updateWeek.emit();
    this.selectedSessions.set(failed);
    if (isInDoubt || failed.length < sessions.length) await this.copy.refresh();
  }
}
