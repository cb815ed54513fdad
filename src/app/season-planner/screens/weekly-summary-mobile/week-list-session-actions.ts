import { inject, Service } from '@angular/core';
import type { DaySessionAction } from '#day-view/widgets/day-sessions-mobile/slide-menus';
import type { ActionOptions } from '#schedule/actions/action-runner';
import { ScheduleActions } from '#schedule/actions/schedule-actions';
import { calendarDayOf } from '#schedule/session-rules';
import { SessionDialogs } from '#session-actions/session-dialogs';

/**
 * Runs the actions in the menu of a session's row. First asks the member for what the action needs, such as a day or a
 * file.
 */
@Service()
export class WeekListSessionActions {
  private readonly actions = inject(ScheduleActions);
  private readonly dialogs = inject(SessionDialogs);

  async run({ actionItem, data: session }: DaySessionAction, options: ActionOptions): Promise<unknown> {
    const { actions, dialogs } = this;
    switch (actionItem) {
      case 'move':
      case 'copy':
        return dialogs.moveOrCopy(actionItem, [session], calendarDayOf(session), () => options);
      case 'restore':
        return (await actions.confirm('menuAction.areYouSureToRestore')) && actions.restore([session], options);
      case 'delete': {
        const doomed = await actions.confirmDelete([session]);
        return doomed && actions.delete(doomed, options);
      }
      case 'upload': {
        const file = await dialogs.chooseFile();
        return file && actions.upload(session, file, options);
      }
      case 'unlink':
        return actions.unlink([session], { ...options, doneText: 'File Unlinked' });
    }
  }
}
