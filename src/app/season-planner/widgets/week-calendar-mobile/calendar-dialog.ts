import type { DialogService } from '../../../core/dialogs/dialog.service';
import type { Day } from '../../../core/time/days';

/** Opens the season's month calendar as a dialog. Null when it is closed without a pick. */
export async function pickDayInCalendar(dialogs: DialogService, activeDay: Day): Promise<Day | null> {
  const { WeekCalendarMobileComponent } = await import('./week-calendar-mobile.component');
  const modalRef = dialogs.open(WeekCalendarMobileComponent, {
    panelClass: 'calendar-modal',
    inputs: { activeDay, isExpanded: true },
  });
  modalRef.update({ modalRef });
  return new Promise((resolve) => {
    modalRef.instance.modalDayChanges.subscribe(resolve);
    modalRef.hidden.subscribe(() => resolve(null));
  });
}
