import type { DeviceConnection, DevicePermission } from '#core/profile/account.records';
import type { DeviceVendorKey } from '#devices/vendors';
import { newConnection } from '../account/connections.ts';
import { athleteOf, athletes, updateProfile } from '../account/members.ts';
import type { Context } from '../kit/context.ts';
import type { Store } from '../kit/store.ts';

/** Connects an athlete to a vendor. The athlete must not be connected to this vendor yet. */
export function connect(
  context: Context,
  athleteId: number,
  key: DeviceVendorKey,
  permissions?: DevicePermission[],
): DeviceConnection {
  const { store } = context;
  const athlete = athleteOf(store, athleteId);
  const connection = newConnection(context, key, permissions);
  store.put(athletes, { ...athlete, connections: [...athlete.connections, connection] });
  updateProfile(store, athleteId, { athleteDoNotHaveDevice: false });
  return connection;
}

/** Removes an athlete's connection to a vendor. Returns false if there was none. */
export function disconnect(store: Store, athleteId: number, vendorId: number): boolean {
  const athlete = athleteOf(store, athleteId);
  const connections = athlete.connections.filter(({ vendor }) => vendor.id !== vendorId);
  store.put(athletes, { ...athlete, connections });
  return connections.length < athlete.connections.length;
}
