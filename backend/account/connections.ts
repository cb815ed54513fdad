import type { DeviceConnection, DevicePermission } from '#core/profile/account.records';
import { DeviceVendorId } from '#devices/vendors';
import type { Context } from '../kit/context.ts';

export function newConnection({ store, now }: Context, vendor: DeviceConnection['vendor']): DeviceConnection {
  const permissions: DevicePermission[] =
    vendor.id === DeviceVendorId.GARMIN ? ['ACTIVITY_EXPORT', 'HEALTH_EXPORT', 'WORKOUT_IMPORT'] : [];
  return { vendor, devices: [{ id: store.nextId('devices'), permissions, lastSyncDate: now().toISOString() }] };
}
