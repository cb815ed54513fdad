import type { DialogLoader } from '#core/dialogs/dialog-loader';
import type { Day } from '#core/time/days';

/** Opens the season's month calendar as a dialog. Returns the chosen day, or undefined if the member chooses none. */
export function pickDayInCalendar(loader: DialogLoader, activeDay: Day): Promise<Day | undefined> {
  const code = import('./week-calendar-mobile.component').then((m) => m.WeekCalendarMobileComponent);
  const options = { panelClass: 'calendar-modal', inputs: { activeDay, isExpanded: true } };
  return loader.ask(code, options, (calendar, modalRef) => {
    modalRef.update({ modalRef });
    return calendar.modalDayChanges;
  });
}
