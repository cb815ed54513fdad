import type { DeviceConnection, DevicePermission } from '#core/profile/account.records';
import { type DeviceVendorKey, vendorNamed } from '#devices/vendors';
import type { Context } from '../kit/context.ts';

/** The permissions that a member can grant on each platform. */
export const PERMISSIONS_OF: Partial<Record<DeviceVendorKey, DevicePermission[]>> = {
  garmin: ['ACTIVITY_EXPORT', 'HEALTH_EXPORT', 'WORKOUT_IMPORT'],
  garminhealth: ['HEALTH_EXPORT'],
  garmintraining: ['WORKOUT_IMPORT'],
};

/**
 * Creates the record of a new connection. `lastSyncDate` stays the time of connecting, as this back end imports no data
 * from the platforms.
 */
export function newConnection(
  { store, now }: Context,
  key: DeviceVendorKey,
  permissions = PERMISSIONS_OF[key] ?? [],
): DeviceConnection {
  const { exchange, partner, wireName } = vendorNamed(key)!;
  return {
    vendor: { id: (exchange ?? partner)!.id, name: wireName },
    devices: [{ id: store.nextId('devices'), permissions, lastSyncDate: now().toISOString() }],
  };
}
