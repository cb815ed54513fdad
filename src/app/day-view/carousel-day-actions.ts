import { inject, Service } from '@angular/core';
import type { ActionOptions } from '#schedule/actions/action-runner';
import { type DayTarget, ScheduleActions } from '#schedule/actions/schedule-actions';
import type { Id, TrainingDay } from '#schedule/schedule.records';
import { calendarDayOf } from '#schedule/session-rules';
import { SessionDialogs } from '#session-actions/session-dialogs';

export type DayAction = 'move' | 'copy' | 'add' | 'restore' | 'review' | 'unlink';

export interface DayOnShow {
  day: TrainingDay;
  weekData: TrainingDay[];
  /** The id of the training phase to which the week belongs. If missing, the id is taken from one of the sessions. */
  phaseId?: Id;
  reload: () => Promise<void>;
}

/** Runs the actions on a whole day, for two pages on phones: the home page, which shows one day, and the week list. */
@Service()
export class CarouselDayActions {
  private readonly actions = inject(ScheduleActions);
  private readonly dialogs = inject(SessionDialogs);

  /**
   * Runs an action, and returns whether the schedule may have changed. By default, a success isn't reported: the member
   * sees the result on the reloaded page.
   */
  async run(action: DayAction, onShow: DayOnShow, report: ActionOptions['report'] = 'none'): Promise<boolean> {
    let hasChanged = false;
    const reload = (mayHaveChanged: boolean) => {
      hasChanged ||= mayHaveChanged;
      return onShow.reload();
    };
    await this.perform(action, onShow, { reload, report });
    return hasChanged;
  }

  private async perform(action: DayAction, onShow: DayOnShow, options: ActionOptions): Promise<unknown> {
    const { day, weekData } = onShow;
    const target: DayTarget = { ...day, phaseId: onShow.phaseId ?? day.sessions[0]?.phaseId };
    switch (action) {
      case 'move':
      case 'copy':
        return this.dialogs.moveOrCopy(action, target, calendarDayOf(day), () => options);
      case 'add':
        return this.dialogs.add(target, options);
      case 'restore': {
        // The day may have no sessions left, so look for the phase's id in the whole week first, and then in the day.
        const phaseId = onShow.phaseId ?? weekData.flatMap(({ sessions }) => sessions)[0]?.phaseId ?? day.phaseId;
        const isSure = await this.actions.confirm('menuAction.areYouSureToRestore');
        return isSure && this.actions.restore({ ...day, phaseId }, options);
      }
      case 'review':
        return this.dialogs.manageFiles(day, options);
      case 'unlink':
        return this.dialogs.unlinkFiles(day, options);
    }
  }
}
