import type { DialogLoader } from '#core/dialogs/dialog-loader';
import './i18n/texts';

/**
 * Opens the wizard for adding a race, and resolves once it has closed. To find out whether a race was added, use
 * `RacesService.getAddRaceState`.
 */
export async function showAddARaceModal(loader: DialogLoader, { animated = true } = {}): Promise<void> {
  const code = import('./add-race-flow-wrapper.component').then((m) => m.AddRaceFlowWrapperComponent);
  await loader.ask(code, { panelClass: 'is-full', backdrop: 'static', animated }, (wizard) => wizard.close);
}
