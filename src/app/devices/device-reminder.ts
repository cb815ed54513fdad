import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { debounceTime, filter } from 'rxjs';
import { DialogService } from '#core/dialogs/dialog.service';
import { isTrue } from '#core/flag';
import { LocalstorageService } from '#core/session/localstorage.service';
import { WebStorageService } from '#core/session/web-storage.service';
import { dayInQuery, today } from '#core/time/days';
import { isDevicePromptDue, openConnectDeviceReminder } from './device-prompts';

/** The reminder's delay. It gives the profile time to be read again, and more urgent dialogs time to open. */
const DELAY_MS = 1500;
const MOST_REMINDERS = 2;
/** The storage key for the day on which no reminder may open: the day of the last one, or of the end of onboarding. */
const QUIET_DAY = 'device-reminder-day';

/** Reminds an athlete to connect a device, at most twice and on different days. Call it in a day page's constructor. */
export function remindToConnectDevice(): void {
  const session = inject(LocalstorageService);
  const flags = inject(WebStorageService);
  const dialogs = inject(DialogService);
  // If onboarding is complete but no quiet day is stored yet, onboarding has just led here: show no reminder today.
  if (session.getItem('onboardingComplete') && !flags.get(QUIET_DAY, '')) flags.set(QUIET_DAY, today());

  const shownSoFar = () => Number(session.getItem('deviceConnectReminderCounter'));
  const isDue = () =>
    isDevicePromptDue(session.athlete()) &&
    !isTrue(session.athlete().athleteDoNotHaveDevice) &&
    !session.actsAsAthlete() &&
    shownSoFar() < MOST_REMINDERS &&
    flags.get(QUIET_DAY, '') !== today();

  inject(ActivatedRoute)
    .queryParamMap.pipe(
      debounceTime(DELAY_MS),
      filter((query) => (dayInQuery(query) ?? today()) === today()),
      filter(() => isDue() && !document.querySelector('[role="dialog"]')),
      takeUntilDestroyed(),
    )
    .subscribe(() => {
      const count = shownSoFar() + 1;
      session.setItem('deviceConnectReminderCounter', String(count));
      flags.set(QUIET_DAY, today());
      void openConnectDeviceReminder(dialogs, count === 1);
    });
}
