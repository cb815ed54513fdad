import type { DeviceConnection, DevicePermission } from '#core/profile/account.records';
import { connectionTo } from './vendors';

export function garminAllows(connections: DeviceConnection[], permission: DevicePermission): boolean {
  const garmin = connectionTo(connections, 'garmin');
  return !!garmin?.devices?.[0]?.permissions?.includes(permission);
}
