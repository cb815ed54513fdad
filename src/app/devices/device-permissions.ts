import type { DeviceConnection, DevicePermission } from '#core/profile/account.records';

export function garminAllows(connections: DeviceConnection[], permission: DevicePermission): boolean {
  const garmin = connections.find(({ vendor }) => vendor.name.toLowerCase() === 'garmin');
  return !!garmin?.devices?.[0]?.permissions?.includes(permission);
}
