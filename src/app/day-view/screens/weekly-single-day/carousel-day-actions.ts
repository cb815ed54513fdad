import { inject, Service } from '@angular/core';
import type { ActionOptions } from '#schedule/actions/action-runner';
import { type DayTarget, ScheduleActions } from '#schedule/actions/schedule-actions';
import type { TrainingDay } from '#schedule/schedule.records';
import { calendarDayOf } from '#schedule/session-rules';
import { SessionDialogs } from '#session-actions/session-dialogs';

export type DayAction = 'move' | 'copy' | 'add' | 'restore' | 'review' | 'unlink';

export interface DayOnShow {
  day: TrainingDay;
  weekData: TrainingDay[];
  reload: () => Promise<void>;
}

const targetOf = ({ date, sessions }: TrainingDay): DayTarget => ({ date, phaseId: sessions[0]?.phaseId });

/** What the carousel can do to its day. The reloaded week is all the report that a success needs. */
@Service()
export class CarouselDayActions {
  private readonly actions = inject(ScheduleActions);
  private readonly dialogs = inject(SessionDialogs);

  /** True when the schedule has changed. */
  async run(action: DayAction, onShow: DayOnShow): Promise<boolean> {
    let hasChanged = false;
    const reload = () => {
      hasChanged = true;
      return onShow.reload();
    };
    await this.perform(action, onShow, { reload, report: 'none' });
    return hasChanged;
  }

  private async perform(action: DayAction, { day, weekData }: DayOnShow, options: ActionOptions): Promise<unknown> {
    switch (action) {
      case 'move':
      case 'copy': {
        const to = await this.dialogs.chooseDate(action, 'day', calendarDayOf(day), {
          backdrop: 'static',
          keyboard: false,
        });
        return to && this.actions[action](targetOf(day), to, options);
      }
      case 'add':
        return this.dialogs.add(targetOf(day), options);
      case 'restore': {
        // The day itself may have been emptied, and so may its whole week.
        const phaseId = weekData.flatMap(({ sessions }) => sessions)[0]?.phaseId ?? day.phaseId;
        const isSure = await this.actions.confirm('menuAction.areYouSureToRestore');
        return isSure && this.actions.restore({ date: day.date, phaseId }, options);
      }
      case 'review':
        return this.dialogs.manageFiles(day, options);
      case 'unlink':
        return this.dialogs.unlinkFiles(day, options);
    }
  }
}
