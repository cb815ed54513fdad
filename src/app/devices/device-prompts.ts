import type { DialogService } from '#core/dialogs/dialog.service';
import type { AthleteProfile } from '#core/profile/profile.records';

/** Whether to invite the athlete to connect a device. False if the profile doesn't say whether one is connected. */
export function isDevicePromptDue({ connectedDevice }: Partial<AthleteProfile>): boolean {
  return ['0', 'false'].includes(String(connectedDevice));
}

export async function openConnectDeviceReminder(dialogs: DialogService, isFirstReminder = false): Promise<void> {
  const { ConnectDeviceReminderModalComponent } =
    await import('./widgets/connect-device-reminder/connect-device-reminder-modal.component');
  dialogs.open(ConnectDeviceReminderModalComponent, {
    inputs: { isFirstReminder },
    panelClass: ['dialog-lg', 'connect-device-reminder-modal'],
    backdrop: 'static',
  });
}
