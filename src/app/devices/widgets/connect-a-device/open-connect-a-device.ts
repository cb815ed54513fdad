import type { DialogLoader } from '#core/dialogs/dialog-loader';

/**
 * Opens the dialog for connecting a device. A page must also call this if `holdsReturn` is true for its query, since
 * the dialog then completes the connection. Calls `onChange` whenever the connections may have changed.
 */
export async function openConnectADevice(dialogs: DialogLoader, onChange: () => void) {
  const code = import('./connect-a-device.component').then((m) => m.ConnectADeviceComponent);
  const dialog = await dialogs.open(code, { panelClass: 'connect-a-device-modal', animated: false });
  dialog?.instance.connectionsChanged.subscribe(onChange);
  return dialog;
}
