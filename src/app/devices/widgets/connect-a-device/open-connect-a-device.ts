import type { DialogLoader } from '#core/dialogs/dialog-loader';

/** Opens the dialog; call it also when the page's query `holdsReturn`. `onChange` hears of every new connection. */
export async function openConnectADevice(dialogs: DialogLoader, onChange: () => void) {
  const code = import('./connect-a-device.component').then((m) => m.ConnectADeviceComponent);
  const dialog = await dialogs.open(code, { panelClass: 'connect-a-device-modal', animated: false });
  dialog?.instance.connectionsChanged.subscribe(onChange);
  return dialog;
}
