import type { DialogService } from '#core/dialogs/dialog.service';
import type { AthleteProfile } from '#core/profile/profile.records';

/** Whether the athlete is invited to connect a device. A profile that does not say is left alone. */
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
